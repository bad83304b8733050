// Stream compaction: a list that takes values from eight lanes at once, but only from lanes where a mask holds.
//
// When a loop branches on random data, each wrong guess of the processor costs more than the test of eight candidates.
// So such loops don't branch: they pour everything into a sieve and process what stays in it.
//
//   Sieve<int, float> late;
//   late.begin(count);
//   for (…) late.pour(time > 1.0f, laneNumbers + i, time);
//   for (size_t i = 0; i < late.size(); ++i) … late.column<0>()[i] …
#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <memory>
#include <tuple>

#include "engine/bulk/lanes.h"

namespace engine::bulk {

template <class... Columns>  // each int or float
class Sieve {
 public:
  size_t size() const { return size_; }
  template <size_t i>
  const auto* column() const {  // readable up to the next multiple of eight
    return reinterpret_cast<const std::tuple_element_t<i, std::tuple<Columns...>>*>(memory_.get() + i * room_);
  }

  // Empties the list and makes room for `most` entries. Never add more than that: pour() doesn't check it, since the
  // check would cost as much as the rest.
  void begin(size_t most) {
    size_ = 0;
    if (most + lanes <= room_) return;
    room_ = most + most / 2 + lanes;
    memory_ = std::make_unique_for_overwrite<int[]>(sizeof...(Columns) * room_);
  }

  // For each column, pass eight values or one that all lanes share.
  template <class... Values>
  void pour(Ints mask, Values... values) {
    pour(bits(mask), values...);
  }
  template <class... Values>
  void pour(unsigned held, Values... values) {  // the lanes as bits
    static_assert(sizeof...(Values) == sizeof...(Columns));
    const Ints order = widened(orders[held]);
    int* to = memory_.get() + size_;
    ((put(to, values, order), to += room_), ...);
    size_ += size_t(std::popcount(held));
  }

  void add(Columns... values) {
    int* to = memory_.get() + size_++;
    ((*reinterpret_cast<Columns*>(to) = values, to += room_), ...);
  }

 private:
  // All eight are written; the next ones overwrite those that don't belong to the list.
  static void put(int* to, int value, Ints) { store(to, all(value)); }
  static void put(int* to, Ints values, Ints order) { store(to, arranged(values, order)); }
  static void put(int* to, Floats values, Ints order) { store(reinterpret_cast<float*>(to), arranged(values, order)); }

  // For each mask, the order that moves the lanes in which it holds to the front.
  static constexpr std::array<uint64_t, 256> orders = [] {
    std::array<uint64_t, 256> made{};
    for (unsigned mask = 0; mask < 256; ++mask) {
      for (unsigned lane = 0, at = 0; lane < 8; ++lane) {
        if (mask >> lane & 1) made[mask] |= uint64_t(lane) << 8 * at++;
      }
    }
    return made;
  }();

  std::unique_ptr<int[]> memory_;  // one column after the other
  size_t size_ = 0, room_ = 0;
};

}  // namespace engine::bulk
