// Reuses the rows of a list: a page creates each row as a copy of a template, and collects all rows before it fills the
// list again.
//
//   pool = &LocalSceneObjectPool::Create(*Content);      once
//   pool->CreateCache<MailRow>(*RowTemplate);
//
//   pool->Collect<MailRow>();                            at each refresh
//   for (const Mail& mail : mails) {
//     MailRow& row = *pool->DeQueue<MailRow>();
//     row.object().setParent(Content.get());
//     row.Show(mail);
//   }
//
// Each cache has a name; for a class, that is the class's name. Objects in use are active; idle ones wait in the pool
// or below a parent of your choice.
#pragma once

#include <deque>
#include <map>

#include "engine/scene/object.h"
#include "game/engine.h"
#include "game/framework/class_name.h"

namespace game {

class LocalSceneObjectPool : public Component {
 public:
  static LocalSceneObjectPool& Create(Object& parent);

  void CreateCache(const std::string& cacheName, Object& copyItem,
                   Object* rootParent = nullptr);  // throws if the cache exists
  bool IsHavePool(const std::string& cacheName) const { return cache_.contains(cacheName); }
  Object& DeQueue(const std::string& cacheName, const std::string& name = {});  // throws if there is no such cache
  void EnQueue(const std::string& cacheName, Object& item);
  void Collect(const std::string& cacheName);  // takes back all objects in use
  void CollectAll();
  void ClearCache(const std::string& cacheName);  // also destroys its objects
  void ClearAllCache();                           // also removes the caches

  template <class T>
  void CreateCache(Object& copyItem, Object* rootParent = nullptr) {
    CreateCache(className<T>(), copyItem, rootParent);
  }
  template <class T>
  bool IsHavePool() const {
    return IsHavePool(className<T>());
  }
  template <class T>
  T* DeQueue(const std::string& cacheName = className<T>(), const std::string& name = {}) {
    return DeQueue(cacheName, name).template get<T>();
  }
  template <class T>
  void EnQueue(Object& item) {
    EnQueue(className<T>(), item);
  }
  template <class T>
  void Collect() {
    Collect(className<T>());
  }
  template <class T>
  void ClearCache() {
    ClearCache(className<T>());
  }

 private:
  struct Cache {
    Ref<Object> copyItem, rootParent;
    std::vector<Ref<Object>> collection;  // in use
    std::deque<Ref<Object>> cache;        // idle, the oldest first

    void EnQueue(Object& item);
    void Collect();
    void Destroy();
  };
  std::map<std::string, Cache> cache_;
};

}  // namespace game
