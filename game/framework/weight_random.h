// Weighted random choice: the probability of an entry is its share of the total weight.
//
// All pickers search their entries in the order in which they were added, so the same random number always gives the
// same entry. Entries with a weight of 0 are never drawn. WeightRandom and WeightRandomCount use the game's common
// random generator; RandomWeight has its own.
#pragma once

#include <algorithm>
#include <limits>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/random.h"
#include "game/engine.h"
#include "game/framework/class_name.h"
#include "game/framework/xrandom.h"

namespace game {

struct WeightRandomDataBase {
  int id = 0, weight = 0;
};

// The first entry at which the sum of weights exceeds `drawn`; the size of the list if there is none.
template <class Entry>
size_t entryAt(const std::vector<Entry>& list, int drawn) {
  size_t i = 0;
  while (i < list.size() && drawn >= list[i].weight) drawn -= list[i++].weight;
  return i;
}

[[noreturn]] void failToDraw(const std::string& kind = {});

// For entries of your own type, derived from WeightRandomDataBase. WeightRandom<> picks plain ids.
template <class T = WeightRandomDataBase>
class WeightRandom {
  static constexpr bool PlainIds = std::is_same_v<T, WeightRandomDataBase>;

 public:
  void Add(T t, int weight) {
    t.weight = weight;
    totalWeight_ += weight;
    list_.push_back(std::move(t));
  }
  void Add(int id, int weight) requires PlainIds { Add(T{id}, weight); }

  std::conditional_t<PlainIds, int, const T&> GetRandom() const {  // throws if there is nothing to draw
    const size_t at = entryAt(list_, chance().pick(0, totalWeight_));
    if (at == list_.size()) failToDraw(PlainIds ? "" : "<" + className<T>() + ">");
    if constexpr (PlainIds) {
      return list_[at].id;
    } else {
      return list_[at];
    }
  }
  bool IfEmpty() const { return totalWeight_ == 0; }
  int GetAllWeight() const { return totalWeight_; }
  std::string ToString() const {  // "3:10 5:20 "
    std::string text;
    for (const T& entry : list_) text += std::to_string(entry.id) + ":" + std::to_string(entry.weight) + " ";
    return text;
  }

 private:
  std::vector<T> list_;
  int totalWeight_ = 0;
};

// Also picks ids, but none more than `maxContinueCount` times in a row, as long as there is another one to draw.
class WeightRandomCount {
 public:
  static constexpr int AnyCount = std::numeric_limits<int>::max();
  explicit WeightRandomCount(int maxContinueCount) : maxContinueCount_(maxContinueCount) {}
  WeightRandomCount(int maxContinueCount, int maxCount) : WeightRandomCount(maxContinueCount) {
    for (int id = 0; id < maxCount; ++id) Add(id, 1);
  }
  void Add(int id, int weight) {
    list_.push_back({id, weight});
    totalWeight_ += weight;
  }
  int GetRandom();  // throws if there is nothing to draw

 private:
  std::vector<WeightRandomDataBase> list_;
  int totalWeight_ = 0, maxContinueCount_;
  size_t last_ = size_t(-1);  // the entry of the last draw …
  int run_ = 0;               // … and how often it was drawn in a row
};

// Picks values of any comparable type; Dequeue also removes what it draws.
template <class T>
class RandomWeight {
 public:
  explicit RandomWeight(int64_t seed) : random_(seed == 0 ? XRandom() : XRandom(seed)) {}

  int Count() const { return int(all_.size()); }
  void Add(int weight, T value) {
    all_.push_back({weight, std::move(value)});
    totalWeight_ += weight;
  }
  void Remove(const T& value) {
    const auto found = std::find_if(all_.begin(), all_.end(), [&](const Entry& entry) { return entry.value == value; });
    if (found != all_.end()) take(size_t(found - all_.begin()));
  }
  T Peek() {  // a default value if there is nothing to draw
    const size_t at = draw();
    return at < all_.size() ? all_[at].value : T();
  }
  T Dequeue() {
    const size_t at = draw();
    return at < all_.size() ? take(at) : T();
  }
  std::vector<T> Peek(int count) {
    std::vector<T> values;
    for (int i = 0; i < count; ++i) values.push_back(Peek());
    return values;
  }
  std::vector<T> Dequeue(int count) {
    std::vector<T> values;
    for (int i = 0; i < count; ++i) values.push_back(Dequeue());
    return values;
  }
  void Clear() {
    all_.clear();
    totalWeight_ = 0;
  }

 private:
  struct Entry {
    int weight;
    T value;
  };
  size_t draw() { return entryAt(all_, random_.nextInt(0, totalWeight_)); }
  T take(size_t at) {
    T value = std::move(all_[at].value);
    totalWeight_ -= all_[at].weight;
    all_.erase(all_.begin() + std::ptrdiff_t(at));
    return value;
  }

  XRandom random_;
  int totalWeight_ = 0;
  std::vector<Entry> all_;
};

namespace Utils {

// Shuffles the list `mixTimes` times: each entry swaps places with a random one.
template <class List>
void MixList(List& list, int mixTimes) {
  for (; mixTimes > 0; --mixTimes) {
    for (auto& entry : list) std::swap(entry, list[size_t(chance().pick(0, int(std::size(list))))]);
  }
}

}  // namespace Utils
}  // namespace game
