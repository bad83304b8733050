// Assets by path, by their number in the Resources table, and sprites by atlas and name.
//
//   ResourceManager::Load<Template>("UI/Common/pop_mask")
//   icon->setSprite(ResourceManager::GetSprite("mainui", "Icon_Mail"));
//
// Anything missing is returned as null.
#pragma once

#include "engine/scene/object.h"
#include "engine/ui/atlas.h"
#include "game/engine.h"

namespace game::ResourceManager {

template <class T>
Asset<T> Load(std::string_view path) {
  return engine::load<T>(path);
}
template <class T>
bool TryLoad(std::string_view path, Asset<T>& t) {
  t = Load<T>(path);
  return t != nullptr;
}

Object* LoadResource(int id);  // creates an object from the template
template <class T>
T* LoadResource(int id) {
  Object* made = LoadResource(id);
  return made ? made->get<T>() : nullptr;
}

Asset<Atlas> LoadAtlas(std::string_view atlasName);  // ignores upper and lower case; stays loaded
Picture GetSprite(std::string_view atlasName, std::string_view spriteName);

void ClearPool();     // clears SceneObjectPool
void UnloadUnused();  // also unloads all assets that nobody uses

}  // namespace game::ResourceManager
