/*
 * Lends out copies of a prepared object and takes them back for reuse. Each key in cacheDict has
 * one inactive origin, which is copied but not lent itself, and a Pool that calls back into this
 * code to make, put away and destroy objects. CreatePool fills the entry, Get takes an object out,
 * and Release finds the way back through the key that the object's PoolObject carries.
 */
#include "game/resources/scene_object_pool.h"

#include "engine/scene/template.h"
#include "game/resources/pool.h"
#include "game/resources/resource_manager.h"

namespace game {

namespace {

struct PoolCache {
  Ref<Object> origin;
  Pool<Ref<Object>> objects;
  PoolInflationType growth{};
};
// The make callback of each pool refers to its entry here. That works because a std::map leaves
// entries in place while others come and go.
std::map<std::string, PoolCache> cacheDict;

Object& cacheParent() {
  static Ref<Object> parent;
  if (!parent) parent = &create("SceneObjectPool");
  return *parent;
}

void rest(const Ref<Object>& object) {
  object->setActive(false);
  object->setParent(&cacheParent());
}

void remove(const Ref<Object>& object) {
  if (object) destroy(*object);
}

void add(const std::string& key, Object& origin, PoolInflationType growth) {
  origin.setActive(false);
  // Set before the first copy is made, so that the copies carry the key which Release looks up.
  origin.add<PoolObject>().poolName = key;
  PoolCache& cache = cacheDict[key];
  const auto make = [&cache] {
    const bool isDoubled = cache.growth == PoolInflationType::Double;
    // With Double and 4 active objects, 3 idle copies are added and one is returned, 4 new ones in
    // all. With 0 or 1 active, only the returned one is made.
    for (int more = isDoubled ? cache.objects.CountActive() - 1 : 0; more > 0; --more) {
      cache.objects.Add(&copy(*cache.origin));
    }
    return Ref<Object>(&copy(*cache.origin));
  };
  cache = {&origin, Pool<Ref<Object>>(make, rest, remove), growth};
}

}  // namespace

bool SceneObjectPool::HasPool(const std::string& key) { return cacheDict.contains(key); }

void SceneObjectPool::CreatePool(const std::string& path, int count, PoolInflationType growth) {
  // An existing pool stays as it is: the layout isn't loaded again, and count has no effect.
  const Asset<Template> layout = HasPool(path) ? nullptr : ResourceManager::Load<Template>(path);
  if (!layout) return;
  add(path, instantiate(*layout, &cacheParent()), growth);
  for (PoolCache& cache = cacheDict.at(path); count > 0; --count) cache.objects.Add(&copy(*cache.origin));
}

void SceneObjectPool::CreatePool(const std::string& key, const Object& origin, PoolInflationType growth) {
  if (!HasPool(key)) add(key, copy(origin, &cacheParent()), growth);
}

Object* SceneObjectPool::Instantiate(const std::string& path) {
  CreatePool(path);
  return Get(path);
}

Object* SceneObjectPool::Get(const std::string& key) {
  const auto pool = cacheDict.find(key);
  if (pool == cacheDict.end()) return nullptr;
  Ref<Object> object;
  while (!object) object = pool->second.objects.Get();  // idle ones may have been destroyed
  object->setParent(nullptr);
  object->setActive(true);
  return object.get();
}

bool SceneObjectPool::Release(Object& object) {
  const auto* from = object.get<PoolObject>();
  const auto pool = from ? cacheDict.find(from->poolName) : cacheDict.end();
  if (pool == cacheDict.end()) return false;
  pool->second.objects.Recycle(&object);
  return true;
}

void SceneObjectPool::DeletePool(const std::string& key) {
  const auto pool = cacheDict.find(key);
  if (pool == cacheDict.end()) return;
  // The entry is erased last, as the pool and the origin live in it. Objects still on loan remain,
  // and Release returns false for them.
  pool->second.objects.Clear();
  remove(pool->second.origin);
  cacheDict.erase(pool);
}

void SceneObjectPool::Clear() {
  while (!cacheDict.empty()) DeletePool(std::string(cacheDict.begin()->first));
}

}  // namespace game
