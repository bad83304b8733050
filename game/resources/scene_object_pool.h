// Objects to borrow: copies of a layout, by its path, or of an object that is registered under a name. The game's pages
// take their rows from a LocalSceneObjectPool instead.
//
//   Object* ring = SceneObjectPool::Instantiate("Game/UI/Ring");      active, at the root of the scene
//   SceneObjectPool::Release(*ring);                                  waits below "SceneObjectPool"
#pragma once

#include <any>

#include "engine/scene/object.h"
#include "game/engine.h"

namespace game {

enum class PoolInflationType { Increment, Double };  // if none is idle: create one, or double the number

struct PoolObject : Component {  // part of each pooled object
  std::string poolName;
  std::any data;  // free for the borrower
  static void describe(Fields<PoolObject>& f) { f.keep(&PoolObject::poolName); }
};

namespace SceneObjectPool {

bool HasPool(const std::string& key);
// Creates `count` idle objects. Does nothing if there is no such layout.
void CreatePool(const std::string& path, int count = 0, PoolInflationType growth = PoolInflationType::Increment);
void CreatePool(const std::string& key, const Object& origin, PoolInflationType growth = PoolInflationType::Increment);
Object* Instantiate(const std::string& path);  // creates the pool at the first call
Object* Get(const std::string& key);           // null without a pool
bool Release(Object& object);                  // false if its pool is gone, or it has none
void DeletePool(const std::string& key);       // including idle objects
void Clear();

}  // namespace SceneObjectPool
}  // namespace game
