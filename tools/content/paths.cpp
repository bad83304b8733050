// Pictures, sounds and layouts that table rows refer to.
#include "game/tables/resources.h"
#include "tools/content/check.h"

namespace content {

namespace {

// "{}" stands for the cell, "{Column}" for another cell of the row.
struct PathLink {
  const char *table, *columns, *path;
};

// Talent.IconPath is here twice because both the picture and its "_gray" twin must exist. Where
// the path is only "{}", the cell holds the full path itself.
const PathLink pathLinks[] = {
    {"Weapon", "Icon", "Game/UI/WeaponIcon/{}"},
    {"Supply", "Icon", "Game/UI/SupplyIcon/{}"},
    {"Supply", "EvoIcon", "Game/UI/WeaponIcon/{}"},
    {"Mission", "Icon", "{}"},
    {"Item", "iconId", "Atlas/{atlasId}/{}"},
    {"EquipCfg", "icon", "Atlas/equipicon/{}"},
    {"ColorQuality", "equipBgName equipPartBgName equipGradeName equipTitleBgName", "Atlas/equipui/{}"},
    {"ColorQuality", "itemBgName", "Atlas/{itemBgAtlas}/{}"},
    {"Talent", "IconPath", "Atlas/talentui/{}"},
    {"Talent", "IconPath", "Atlas/talentui/{}_gray"},
    {"FunctionCfg", "resrouceName", "Atlas/{atlasName}/{}"},
    {"challengeType", "Icon", "Atlas/uicommon/{}"},
    {"DailyConfig", "Background Icon LockBg", "Atlas/dailymissionui/{}"},
    {"Resources", "Path", "{}"},
    {"Sound", "Path", "{}"},
};

// Works on its own copy of the path. With "item" in atlasId and "12" in the cell,
// "Atlas/{atlasId}/{}" becomes "Atlas/item/{}" and then "Atlas/item/12".
std::string fill(std::string name, const game::BasicCsv& table, const void* row, const std::string& cell) {
  for (size_t at = 0; (at = name.find('{', at)) != std::string::npos;) {
    const size_t end = name.find('}', at);
    const std::string column = name.substr(at + 1, end - at - 1);
    // Empty braces mean the cell that is being checked. Another column gives only its first value,
    // even if it is a list.
    const std::string value = column.empty() ? cell : valuesIn(row, columnNamed(table, column))[0];
    name.replace(at, end + 1 - at, value);
    // Goes on behind the inserted value, so a brace within it is never filled in turn.
    at += value.size();
  }
  return name;
}

// The arena of "Game/Map/Ground_1" also shows "Game/Map/Things_1" and, in the margins of a wide window, "Around_1".
void checkGrounds(Check& check) {
  constexpr std::string_view Ground = "Game/Map/Ground_";
  for (const game::ResourcesRow& row : game::CsvAssistant::GetResourcesCsv().GetTable()) {
    if (!row.Path.starts_with(Ground)) continue;
    for (const char* kind : {"Things_", "Around_"}) {
      // "Game/Map/Ground_1" leaves "1", which gives "Things_1" and "Around_1". The brackets
      // matter: without them two plain C strings would be added, which doesn't compile.
      const std::string path = "Game/Map/" + (kind + row.Path.substr(Ground.size()));
      if (!check.has("Path", path)) check.wrong(&row, "Path", "there is no " + path);
    }
  }
}

}  // namespace

void checkPaths(Check& check) {
  checkGrounds(check);
  for (const PathLink& link : pathLinks) {
    const game::BasicCsv& table = tableNamed(link.table);
    for (std::string_view name : game::split(link.columns, ' ')) {
      const game::Column& column = columnNamed(table, name);
      for (size_t i = 0; i < table.size(); ++i) {
        for (const std::string& cell : valuesIn(table.row(i), column)) {
          const std::string path = fill(link.path, table, table.row(i), cell);
          // An empty cell means no picture. Unlike in checkLinks(), "0" isn't "none" here and must
          // lead to a path that exists.
          if (!cell.empty() && !check.has("Path", path)) check.wrong(table.row(i), column.name, "there is no " + path);
        }
      }
    }
  }
}

}  // namespace content
