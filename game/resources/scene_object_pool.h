// Objects for whoever needs one for a while, filed under a text: copies of a layout by its path, or of an object that
// is given. What is handed out stands active at the root of the scene; what is idle waits inactive below
// "SceneObjectPool".
#pragma once

#include "engine/scene/object.h"
#include "game/engine.h"

namespace game::SceneObjectPool {

bool HasPool(const std::string& key);
void CreatePool(const std::string& path);  // nothing when there is one, or no such layout
void CreatePool(const std::string& key, Object& origin);
Object* Instantiate(const std::string& path);  // makes the pool at the first call
Object* Get(const std::string& key);           // none without a pool
bool Release(const std::string& key, Object& object);
void DeletePool(const std::string& key);  // with all that is idle
void Clear();

}  // namespace game::SceneObjectPool
