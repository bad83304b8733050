// Two more pools for components. The game's pages take their rows from a LocalSceneObjectPool instead, and battles
// their effects from FxManager.
#pragma once

#include "engine/scene/object.h"
#include "game/engine.h"
#include "game/framework/vek_math.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/resources/pool.h"

namespace game {

// Components that your function creates. Idle ones are inactive, below an object of the pool.
template <class T>
class MonoPool {
 public:
  using Action = std::function<void(T&)>;
  explicit MonoPool(std::function<T&()> make, Action recycle = {}, Action clear = {}, std::string name = "MonoPool")
      : parent_(&create(std::move(name))), idle_([=] { return Ref<T>(&make()); }, told(recycle), told(clear)) {}

  T& Get() {
    Ref<T> item;
    while (!item) item = idle_.Get();  // an idle one may have been destroyed
    item->object().setActive(true);
    return *item;
  }
  void Recycle(T& item) {
    item.object().setParent(parent_.get());
    item.object().setActive(false);
    idle_.Recycle(&item);
  }
  void Clear() {  // destroys the idle ones
    idle_.Clear();
    if (parent_) destroyChildren(*parent_);
  }

 private:
  static auto told(Action action) {
    return [=](const Ref<T>& item) {
      if (item && action) action(*item);
    };
  }
  Ref<Object> parent_;
  Pool<Ref<T>> idle_;
};

// Copies of a template that stay active while idle, far outside the screen. For large numbers, where activating them
// would take longer than skipping them in drawing.
template <class T>
class MultiCachePool {
 public:
  MultiCachePool(Object& root, Object& copyItem) : pool_(&LocalSceneObjectPool::Create(root)) {
    pool_->CreateCache<T>(copyItem);
  }

  T& get() {
    if (cached_.empty()) return *used_.emplace_back(pool_->DeQueue<T>());
    const Ref<T> item = cached_.front();
    cached_.erase(cached_.begin());
    item->object().setActive(true);
    return *used_.emplace_back(item);
  }
  void cache(T& item) {  // deactivates this one
    std::erase(used_, Ref<T>(&item));
    item.object().setActive(false);
    cached_.push_back(&item);
  }
  void clear() {  // makes all of them idle
    for (const Ref<T>& item : std::exchange(used_, {})) {
      item->object().setPosition(vec3(VekMath::Random(-10000, -5000), VekMath::Random(-50000, 50000), 0));
      cached_.push_back(item);
    }
  }
  void hold(size_t count) {  // destroys idle ones above this number
    for (; cached_.size() > count; cached_.pop_back()) destroy(cached_.back()->object());
  }

 private:
  Ref<LocalSceneObjectPool> pool_;
  std::vector<Ref<T>> used_, cached_;
};

}  // namespace game
