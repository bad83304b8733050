// Object pools: objects are reused instead of being created again.
#pragma once

#include <algorithm>
#include <functional>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

namespace game {

// Hands out the object that was returned last. T is a pointer or another small handle.
template <class T>
class Pool {
 public:
  using Action = std::function<void(const T&)>;
  explicit Pool(std::function<T()> create = {}, Action recycle = {}, Action clear = {})
      : create_(std::move(create)), recycle_(std::move(recycle)), clear_(std::move(clear)) {}

  T Get() {  // T() if none is idle and none can be created
    if (pool_.empty()) {
      if (!create_) return T();
      T made = create_();
      ++countAll_;
      return made;
    }
    T item = std::move(pool_.back());
    pool_.pop_back();
    return item;
  }
  void Recycle(T item) {  // does nothing if the item is idle already
    if (std::find(pool_.rbegin(), pool_.rend(), item) != pool_.rend()) return;
    if (recycle_) recycle_(item);
    pool_.push_back(std::move(item));
  }
  void Add(T item) {  // adds another idle item
    ++countAll_;
    Recycle(std::move(item));
  }
  void Clear() {
    countAll_ = CountActive();
    while (!pool_.empty()) {
      const T item = std::move(pool_.back());
      pool_.pop_back();
      if (clear_) clear_(item);
    }
  }

  int CountAll() const { return countAll_; }
  int CountInactive() const { return int(pool_.size()); }
  int CountActive() const { return CountAll() - CountInactive(); }  // including those that were never returned

 private:
  int countAll_ = 0;
  std::vector<T> pool_;
  std::function<T()> create_;
  Action recycle_, clear_;
};

// Lends collections that keep their memory. They are always empty.
//
//   auto list = ListPool<Vertex>::Get();
//   …
//   ListPool<Vertex>::Release(std::move(list));
template <class Collection>
class CollectionPool {
 public:
  static Collection Get() {
    if (idle().empty()) return ++made(), Collection();
    Collection collection = std::move(idle().back());
    idle().pop_back();
    return collection;
  }
  static void Release(Collection&& collection) {
    collection.clear();
    idle().push_back(std::move(collection));
  }
  static int CountAll() { return made(); }
  static int CountInactive() { return int(idle().size()); }
  static int CountActive() { return CountAll() - CountInactive(); }

 private:
  static std::vector<Collection>& idle() {
    static std::vector<Collection> only;
    return only;
  }
  static int& made() {
    static int only = 0;
    return only;
  }
};
template <class T>
using ListPool = CollectionPool<std::vector<T>>;
template <class K, class V>
using DictionaryPool = CollectionPool<std::unordered_map<K, V>>;
template <class T>
using HashSetPool = CollectionPool<std::unordered_set<T>>;

}  // namespace game
