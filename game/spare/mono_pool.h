// Two more pools for components. The game's pages take their rows from a LocalSceneObjectPool instead, and battles
// their effects from FxManager.
#pragma once

#include "engine/scene/object.h"
#include "game/engine.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/resources/pool.h"

namespace game {

// Components that your function creates. Idle ones are inactive, below an object of the pool.
template <class T>
class MonoPool {
 public:
  using Action = std::function<void(T&)>;
  explicit MonoPool(std::function<T&()> make, Action recycle = {}, Action clear = {}, std::string name = "MonoPool")
      : Parent(&create(std::move(name))), idle_([=] { return Ref<T>(&make()); }, told(recycle), told(clear)) {}

  T& Get() {
    Ref<T> item;
    while (!item) item = idle_.Get();  // an idle one may have been destroyed
    item->object().setActive(true);
    return *item;
  }
  void Recycle(T& item) {
    item.object().setParent(Parent.get());
    item.object().setActive(false);
    idle_.Recycle(&item);
  }
  void Clear() {  // destroys the idle ones
    idle_.Clear();
    if (Parent) destroyChildren(*Parent);
  }

 private:
  static auto told(Action action) {
    return [=](const Ref<T>& item) {
      if (item && action) action(*item);
    };
  }
  Ref<Object> Parent;
  Pool<Ref<T>> idle_;
};

// Copies of a template that stay active while idle, far outside the screen. For large numbers, where activating them
// would take longer than skipping them in drawing.
template <class T>
class MutiCachePool {
 public:
  MutiCachePool(Object& root, Object& copyItem) : mPool(&LocalSceneObjectPool::Create(root)) {
    mPool->CreateCache<T>(copyItem);
  }

  T& get() {
    if (mCached.empty()) return *mUsed.emplace_back(mPool->DeQueue<T>());
    const Ref<T> item = mCached.front();
    mCached.erase(mCached.begin());
    item->object().setActive(true);
    return *mUsed.emplace_back(item);
  }
  void cache(T& item) {  // deactivates this one
    std::erase(mUsed, Ref<T>(&item));
    item.object().setActive(false);
    mCached.push_back(&item);
  }
  void clear() {  // makes all of them idle
    for (const Ref<T>& item : std::exchange(mUsed, {})) {
      item->object().setPosition({-10000, 0, 0});
      mCached.push_back(item);
    }
  }
  void hold(size_t count) {  // destroys idle ones above this number
    for (; mCached.size() > count; mCached.pop_back()) destroy(mCached.back()->object());
  }

 private:
  Ref<LocalSceneObjectPool> mPool;
  std::vector<Ref<T>> mUsed, mCached;
};

}  // namespace game
