// Assets that stay loaded for the whole run. Blanks around a path are ignored.
#pragma once

#include "engine/base/strings.h"
#include "engine/scene/template.h"
#include "game/resources/resource_manager.h"

namespace game::Res {

template <class T>
Asset<T> Load(std::string_view path) {
  static std::unordered_map<std::string, Asset<T>> kept;
  Asset<T>& asset = kept[std::string(trim(path))];
  if (!asset) asset = ResourceManager::Load<T>(trim(path));
  return asset;
}

inline Object* Get(std::string_view path, Object* parent = nullptr) {  // a new object, at the layout's position
  const Asset<Template> layout = Load<Template>(path);
  return layout ? &instantiate(*layout, parent) : nullptr;
}

Picture LoadSprite(std::string_view path);  // "atlas/name", or a whole picture
Picture LoadSprite(int id);                 // from the SpriteResources table

}  // namespace game::Res
