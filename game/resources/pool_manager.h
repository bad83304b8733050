// The pools that the whole game shares: scene objects by pool and number, and other objects by class.
#pragma once

#include <deque>
#include <memory>

#include "game/framework/singleton.h"
#include "game/resources/lru_object_pool.h"

namespace game {

namespace PoolId {
constexpr int POOLID = 0, Effect = 20;
}

class PoolManager : public CInstance<PoolManager> {
 public:
  void RegisterLRUObjectPool(int id, LRUObjectPool::CreateFunc create, int maxCount, int singleCount);  // replaces it
  Object* PullLRUObject(int poolId, int objId);  // null without a pool
  void PushLRUObject(int poolId, int objId, Object* object);
  void ReadyLRUObject(int poolId, int objId, int readyCount);
  void ClearPool();  // empties the pools above; they stay registered

  template <class T>
  void PushNormalObject(std::unique_ptr<T> object) {  // keeps at most 20 of each class
    if (object && idle<T>().size() < 20) idle<T>().push_back(std::move(object));
  }
  template <class T>
  std::unique_ptr<T> PullNormalObject() {  // the oldest, or null
    if (idle<T>().empty()) return nullptr;
    std::unique_ptr<T> object = std::move(idle<T>().front());
    idle<T>().pop_front();
    return object;
  }

 private:
  template <class T>
  static std::deque<std::unique_ptr<T>>& idle() {
    static std::deque<std::unique_ptr<T>> all;
    return all;
  }
  LRUObjectPool* find(int poolId);
  std::unordered_map<int, LRUObjectPool> lruPoolDic_;
};

}  // namespace game
