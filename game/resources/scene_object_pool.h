// Nothing takes its objects from here yet: rows of a page come from a LocalSceneObjectPool.
//
// Objects for whoever needs one for a while: copies of a layout by its path, or of an object that is filed under a
// name.
//
//   Object* ring = SceneObjectPool::Instantiate("Game/UI/Ring");      stands active at the root of the scene
//   SceneObjectPool::Release(*ring);                                  waits below "SceneObjectPool"
#pragma once

#include <any>

#include "engine/scene/object.h"
#include "game/engine.h"

namespace game {

enum class PoolInflationType { Increment, Double };  // when none is idle: one more, or as many as are out

struct PoolObject : Component {  // on each of them
  std::string poolName;
  std::any data;  // free for whoever has it
  static void describe(Fields<PoolObject>& f) { f.keep(&PoolObject::poolName); }
};

namespace SceneObjectPool {

bool HasPool(const std::string& key);
// With so many ready; nothing without such a layout.
void CreatePool(const std::string& path, int count = 0, PoolInflationType growth = PoolInflationType::Increment);
void CreatePool(const std::string& key, const Object& origin, PoolInflationType growth = PoolInflationType::Increment);
Object* Instantiate(const std::string& path);  // makes the pool at the first call
Object* Get(const std::string& key);           // none without a pool
bool Release(Object& object);                  // false when its pool has gone, or it comes from none
void DeletePool(const std::string& key);       // with all that is idle
void Clear();

}  // namespace SceneObjectPool
}  // namespace game
