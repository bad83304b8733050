// An archetype: all entities that have the same set of components. Each component has a packed array, and so do the
// entities' handles. The arrays share one block of memory, and each begins on a cache line.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/ecs/blueprint.h"

namespace engine::ecs {

struct Entity {
  uint32_t index = 0, generation = 0;  // generation 0: the null entity
  bool operator==(const Entity&) const = default;
};

class Table {
 public:
  explicit Table(Kinds kinds);

  Kinds kinds() const { return kinds_; }
  int rows() const { return rows_; }
  std::span<Entity> entities() const { return {entities_, size_t(rows_)}; }
  template <class C>
  C* column() const {  // nullptr without C; tags have no column
    const int at = columnOf_[size_t(kindOf<std::remove_const_t<C>>())];
    return at < 0 ? nullptr : reinterpret_cast<C*>(columns_[size_t(at)].data);
  }

  int append(int count);                             // returns the first new row; their contents are unset
  void set(int row, const Blueprint& values);        // the table must have all components of the blueprint
  void take(int row, const Table& other, int from);  // copies the components that both tables have
  void drop(int row);                                // moves the last row into its place

 private:
  struct Column {
    int kind;
    uint32_t size;
    std::byte* data;
  };
  struct alignas(64) Line {
    std::byte bytes[64];
  };
  void grow(int room);

  Kinds kinds_;
  int rows_ = 0, room_ = 0;
  Entity* entities_ = nullptr;
  std::vector<Column> columns_;  // in order of kind
  std::array<int8_t, mostKinds> columnOf_;
  std::unique_ptr<Line[]> memory_;
};

}  // namespace engine::ecs
