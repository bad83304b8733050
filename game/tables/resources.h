// Maps numbers to paths of assets.
#pragma once

#include "game/tables/table.h"

namespace game {

// Declares three tables that give a path for a number, with a getter for each. Sounds add a volume
// and a priority; nothing here opens the paths.
struct ResourcesRow {
  int ID;
  std::string Path;

  static constexpr auto columns = table("Resources", FIELDS(ResourcesRow, ID, Path));
};
class ResourcesCsv : public Table<ResourcesRow> {};

// Has the same shape as ResourcesRow but is its own table, so an ID is only meaningful together
// with the table it belongs to.
struct SpriteResourcesRow {
  int ID;
  std::string Path;

  static constexpr auto columns = table("SpriteResources", FIELDS(SpriteResourcesRow, ID, Path));
};
class SpriteResourcesCsv : public Table<SpriteResourcesRow> {};

struct SoundRow {
  int id;
  std::string Path;
  float Volumn;  // 0 to 1
  int Priority;

  static constexpr auto columns = table("Sound", FIELDS(SoundRow, id, Path, Volumn, Priority));
};
class SoundCsv : public Table<SoundRow> {};

namespace CsvAssistant {
const ResourcesCsv& GetResourcesCsv();
const SpriteResourcesCsv& GetSpriteResourcesCsv();
const SoundCsv& GetSoundCsv();
}  // namespace CsvAssistant

}  // namespace game
