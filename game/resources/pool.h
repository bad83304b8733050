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
      : _createFoo(std::move(create)), _recycleFoo(std::move(recycle)), _clearFoo(std::move(clear)) {}

  T Get() {  // T() if none is idle and none can be created
    if (_pool.empty()) {
      if (!_createFoo) return T();
      T made = _createFoo();
      ++_countAll;
      return made;
    }
    T item = std::move(_pool.back());
    _pool.pop_back();
    return item;
  }
  void Recycle(T item) {  // does nothing if the item is idle already
    if (std::find(_pool.rbegin(), _pool.rend(), item) != _pool.rend()) return;
    if (_recycleFoo) _recycleFoo(item);
    _pool.push_back(std::move(item));
  }
  void Add(T item) {  // adds another idle item
    ++_countAll;
    Recycle(std::move(item));
  }
  void Clear() {
    _countAll = countActive();
    while (!_pool.empty()) {
      const T item = std::move(_pool.back());
      _pool.pop_back();
      if (_clearFoo) _clearFoo(item);
    }
  }

  int countAll() const { return _countAll; }
  int countInactive() const { return int(_pool.size()); }
  int countActive() const { return countAll() - countInactive(); }  // including those that were never returned

 private:
  int _countAll = 0;
  std::vector<T> _pool;
  std::function<T()> _createFoo;
  Action _recycleFoo, _clearFoo;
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
  static int countAll() { return made(); }
  static int countInactive() { return int(idle().size()); }
  static int countActive() { return countAll() - countInactive(); }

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
