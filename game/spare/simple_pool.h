// Pools of battle items, one for each kind, which call their items' functions. The game's pickups are rows that Pickups
// draws instead (game/arena/shots.h).
//
// After its creation, an item alternates between use (Reset) and rest (Recyclable) until the pool disposes of it.
#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <vector>

#include "engine/scene/object.h"
#include "game/engine.h"
#include "game/framework/singleton.h"

namespace game {

enum class EntityType { BulletItem, DropItem };

class ItemBase {
 public:
  virtual ~ItemBase() = default;
  virtual void Reset() = 0;
  virtual void Recyclable() = 0;
  virtual void CreateInstance(Object& parent) = 0;
  virtual void Dispose() = 0;
};

template <class T>
class SimplePool {
 public:
  explicit SimplePool(EntityType entityType) : entityType_(entityType) {}

  void SetParent(Object* parent) {  // where items are created; null: below a new object
    if (!parent) parent = &create(entityType_ == EntityType::DropItem ? "DropItemParent" : "BulletItemParent");
    poolParent_ = parent;
  }
  T* GetObj() {
    std::unique_ptr<T> item = idle_.empty() ? make() : std::move(idle_.back());
    if (!idle_.empty()) idle_.pop_back();
    item->Reset();
    return active_.emplace_back(std::move(item)).get();
  }
  bool RecycleObj(const T* item) {  // false if it isn't in use
    const auto found = std::find_if(active_.begin(), active_.end(), [=](const auto& one) { return one.get() == item; });
    if (found == active_.end()) return false;
    (*found)->Recyclable();
    idle_.push_back(std::move(*found));
    active_.erase(found);
    return true;
  }
  void PreCreateObj(int count) {
    for (; count > 0; --count) {
      idle_.push_back(make());
      idle_.back()->Recyclable();
    }
  }
  void RecycleAllObj() {
    while (!active_.empty()) RecycleObj(active_.back().get());
  }
  void ClearAllObj() {
    for (auto* list : {&active_, &idle_}) {
      for (const auto& item : *list) item->Dispose();
      list->clear();
    }
  }

 private:
  std::unique_ptr<T> make() {
    if (!poolParent_) SetParent(nullptr);
    auto item = std::make_unique<T>();
    item->CreateInstance(*poolParent_);
    return item;
  }
  std::vector<std::unique_ptr<T>> active_, idle_;
  Ref<Object> poolParent_;
  EntityType entityType_;
};

template <class T>
class SimplePoolManager : public CInstance<SimplePoolManager<T>> {
 public:
  SimplePool<T>& GetPool(EntityType type) { return pools_.try_emplace(type, type).first->second; }
  void RemovePool(EntityType type) {
    GetPool(type).ClearAllObj();
    pools_.erase(type);
  }
  void RemoveAllPool() {
    while (!pools_.empty()) RemovePool(pools_.begin()->first);
  }

 private:
  std::map<EntityType, SimplePool<T>> pools_;
};

}  // namespace game
