/*
 * Lends copies of template objects from named caches. DeQueue moves an object from the idle queue
 * to the list of those in use, copying the template when none is idle; EnQueue and Collect move it
 * back. CreateCache must come before DeQueue for the same name, while the other calls accept an
 * unknown one.
 */
#include "game/resources/local_scene_object_pool.h"

#include <stdexcept>

#include "game/framework/glog.h"

namespace game {

LocalSceneObjectPool& LocalSceneObjectPool::Create(Object& parent) {
  Object& holder = create("LocalPool", &parent);
  holder.setActive(false);
  return holder.add<LocalSceneObjectPool>();
}

void LocalSceneObjectPool::CreateCache(const std::string& cacheName, Object& copyItem, Object* rootParent) {
  // insert leaves an existing entry untouched, so the objects of a cache survive the exception.
  const bool isNew = cache_.insert({cacheName, {&copyItem, rootParent ? rootParent : &object(), {}, {}}}).second;
  if (!isNew) throw std::invalid_argument("there is a cache " + cacheName);
}

Object& LocalSceneObjectPool::DeQueue(const std::string& cacheName, const std::string& name) {
  Cache& cache = cache_.at(cacheName);
  Ref<Object> item;
  while (!item && !cache.cache.empty()) {  // one may have been destroyed
    item = cache.cache.front();
    cache.cache.pop_front();
  }
  if (!item) item = &copy(*cache.copyItem);
  cache.collection.push_back(item);
  if (!name.empty()) item->name = name;
  item->setActive(true);
  return *item;
}

void LocalSceneObjectPool::Cache::EnQueue(Object& item) {
  // Queued twice, one object would be lent to two users at once.
  if (std::find(cache.begin(), cache.end(), Ref(&item)) != cache.end()) return;
  item.setActive(false);
  item.setParent(rootParent.get());
  cache.push_back(&item);
  std::erase(collection, Ref(&item));
}

void LocalSceneObjectPool::Cache::Collect() {
  // Takes the list away first, because EnQueue erases from collection and would shift the elements
  // under this loop.
  const auto out = std::exchange(collection, {});
  // Rows lent as A, B, C are queued as C, B, A, so C is the first to be lent again.
  for (size_t i = out.size(); i-- > 0;) {  // last one first
    if (out[i]) EnQueue(*out[i]);
  }
}

void LocalSceneObjectPool::Cache::Destroy() {
  // Brings back the objects in use first, so they are destroyed as well.
  Collect();
  for (const Ref<Object>& item : std::exchange(cache, {})) {
    if (item) destroy(*item);
  }
}

void LocalSceneObjectPool::EnQueue(const std::string& cacheName, Object& item) {
  const auto found = cache_.find(cacheName);
  if (found == cache_.end()) return GLog::Log("{0}", "enqueue " + cacheName + ": there is no such object");
  found->second.EnQueue(item);
}

void LocalSceneObjectPool::Collect(const std::string& cacheName) {
  if (const auto found = cache_.find(cacheName); found != cache_.end()) found->second.Collect();
}
void LocalSceneObjectPool::CollectAll() {
  for (auto& [name, cache] : cache_) cache.Collect();
}
void LocalSceneObjectPool::ClearCache(const std::string& cacheName) {
  if (const auto found = cache_.find(cacheName); found != cache_.end()) found->second.Destroy();
}
void LocalSceneObjectPool::ClearAllCache() {
  for (auto& [name, cache] : cache_) cache.Destroy();
  cache_.clear();
}

}  // namespace game
