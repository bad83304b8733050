#include "game/resources/scene_object_pool.h"

#include "engine/scene/template.h"
#include "game/resources/pool.h"
#include "game/resources/resource_manager.h"

namespace game {

namespace {

struct PoolCache {
  Ref<Object> origin;  // what is copied
  bool ownsOrigin;
  Pool<Ref<Object>> objects;
};
std::map<std::string, PoolCache> cacheDict;

Object& cacheParent() {
  static Ref<Object> parent;
  if (!parent) parent = &create("SceneObjectPool");
  return *parent;
}

void add(const std::string& key, Object& origin, bool owned) {
  const Ref<Object> source = &origin;
  const auto rest = [](const Ref<Object>& object) {
    object->setActive(false);
    object->setParent(&cacheParent());
  };
  const auto remove = [](const Ref<Object>& object) {
    if (object) destroy(*object);
  };
  cacheDict.insert({key, {source, owned, Pool<Ref<Object>>([=] { return Ref(&copy(*source)); }, rest, remove)}});
}

}  // namespace

bool SceneObjectPool::HasPool(const std::string& key) { return cacheDict.contains(key); }

void SceneObjectPool::CreatePool(const std::string& path) {
  const Asset<Template> layout = HasPool(path) ? nullptr : ResourceManager::Load<Template>(path);
  if (!layout) return;
  Object& origin = instantiate(*layout, &cacheParent());
  origin.setActive(false);
  add(path, origin, true);
}

void SceneObjectPool::CreatePool(const std::string& key, Object& origin) {
  if (!HasPool(key)) add(key, origin, false);
}

Object* SceneObjectPool::Instantiate(const std::string& path) {
  CreatePool(path);
  return Get(path);
}

Object* SceneObjectPool::Get(const std::string& key) {
  const auto pool = cacheDict.find(key);
  if (pool == cacheDict.end() || !pool->second.origin) return nullptr;
  Ref<Object> object;
  while (!object) object = pool->second.objects.Get();  // idle ones may have been destroyed
  object->setParent(nullptr);
  object->setActive(true);
  return object.get();
}

bool SceneObjectPool::Release(const std::string& key, Object& object) {
  const auto pool = cacheDict.find(key);
  if (pool == cacheDict.end()) return false;
  pool->second.objects.Recycle(&object);
  return true;
}

void SceneObjectPool::DeletePool(const std::string& key) {
  const auto pool = cacheDict.find(key);
  if (pool == cacheDict.end()) return;
  pool->second.objects.Clear();
  if (pool->second.ownsOrigin && pool->second.origin) destroy(*pool->second.origin);
  cacheDict.erase(pool);
}

void SceneObjectPool::Clear() {
  while (!cacheDict.empty()) DeletePool(std::string(cacheDict.begin()->first));
}

}  // namespace game
