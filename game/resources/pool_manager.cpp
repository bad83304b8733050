/*
 * Passes each call to the pool registered under the given id and does nothing for an unknown id,
 * so a pool must be registered before it is used. The object's number then selects the template
 * within that pool.
 */
#include "game/resources/pool_manager.h"

namespace game {

void PoolManager::RegisterLRUObjectPool(int id, LRUObjectPool::CreateFunc create, int maxCount, int singleCount) {
  // Cleared by hand, since LRUObjectPool has no destructor of its own that destroys its objects.
  if (LRUObjectPool* old = find(id)) old->Clear();
  lruPoolDic_.insert_or_assign(id, LRUObjectPool(std::move(create), maxCount, singleCount));
}

LRUObjectPool* PoolManager::find(int poolId) {
  const auto found = lruPoolDic_.find(poolId);
  return found == lruPoolDic_.end() ? nullptr : &found->second;
}

Object* PoolManager::PullLRUObject(int poolId, int objId) {
  LRUObjectPool* pool = find(poolId);
  return pool ? pool->PullObject(objId) : nullptr;
}
void PoolManager::PushLRUObject(int poolId, int objId, Object* object) {
  if (LRUObjectPool* pool = find(poolId)) pool->PushObject(objId, object);
}
void PoolManager::ReadyLRUObject(int poolId, int objId, int readyCount) {
  if (LRUObjectPool* pool = find(poolId)) pool->ReadyObject(objId, readyCount);
}
void PoolManager::ClearPool() {
  for (auto& [id, pool] : lruPoolDic_) pool.Clear();
}

}  // namespace game
