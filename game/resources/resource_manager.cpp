/*
 * Creates objects from templates listed in the Resources table, and finds sprites in atlases.
 * LoadAtlas and GetSprite share one cache, keyed by the path that pathOf builds, so an atlas
 * prepared early is found again later.
 */
#include "game/resources/resource_manager.h"

#include "engine/app/run.h"
#include "engine/base/at_start.h"
#include "engine/scene/template.h"
#include "game/framework/glog.h"
#include "game/resources/scene_object_pool.h"
#include "game/tables/resources.h"

namespace game {

namespace {

std::string pathOf(std::string_view atlasName) {
  std::string path = "Atlas/";
  // "MainUI" becomes "Atlas/mainui". The cast matters because tolower is undefined for negative
  // char values.
  for (const char letter : atlasName) path += char(std::tolower(uint8_t(letter)));
  return path;
}

std::unordered_map<std::string, Asset<Atlas>> kept;  // for the rest of the run
AT_START(atEnd([] { kept.clear(); }));

Asset<Atlas> GetAtlas(const std::string& path) {
  Asset<Atlas>& atlas = kept[path];
  // A failed load leaves a null entry, so the next request tries again.
  if (!atlas) atlas = load<Atlas>(path);
  return atlas;
}

}  // namespace

Object* ResourceManager::LoadResource(int id) {
  const ResourcesRow* row = CsvAssistant::GetResourcesCsv().GetRowByKey(id);
  const Asset<Template> found = row ? Load<Template>(row->Path) : nullptr;
  return found ? &instantiate(*found) : nullptr;
}

Asset<Atlas> ResourceManager::LoadAtlas(std::string_view atlasName) { return GetAtlas(pathOf(atlasName)); }

Picture ResourceManager::GetSprite(std::string_view atlasName, std::string_view spriteName) {
  const std::string path = pathOf(atlasName);
  const Asset<Atlas> atlas = GetAtlas(path);
  if (!atlas) {
    GLog::LogError("ResourceManager.GetSprite GetAtlas[{0}] is not found!", path);
    GLog::LogError("ResourceManager.GetSprite GetAtlas[{0}] try sprite:{1} is not found!", path, spriteName);
    return {};
  }
  const auto found = atlas->sprites.find(std::string(spriteName));
  // The sprite pointer leads into the atlas's own map, so the Picture carries the atlas with it.
  return found == atlas->sprites.end() ? Picture() : Picture{atlas, &found->second, nullptr};
}

void ResourceManager::ClearPool() { SceneObjectPool::Clear(); }

void ResourceManager::UnloadUnused() {
  // The pool goes first, as its objects may still be using assets that could otherwise be
  // unloaded.
  ClearPool();
  unloadUnused();
}

}  // namespace game
