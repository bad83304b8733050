// Kinds of components, numbered in order of first use, and sets of them.
//
// A component is plain data: it is moved and copied as bytes. A component without members is a tag: it counts in an
// entity's set, but takes no memory.
#pragma once

#include <cstdint>
#include <span>
#include <type_traits>

namespace engine::ecs {

constexpr int mostKinds = 128;

struct Kinds {
  uint64_t low = 0, high = 0;

  bool contain(int kind) const { return ((kind < 64 ? low : high) >> (kind & 63) & 1) != 0; }
  bool contain(Kinds all) const { return (low & all.low) == all.low && (high & all.high) == all.high; }
  bool meet(Kinds any) const { return ((low & any.low) | (high & any.high)) != 0; }
  Kinds operator|(Kinds more) const { return {low | more.low, high | more.high}; }
  Kinds operator-(Kinds less) const { return {low & ~less.low, high & ~less.high}; }
  bool operator==(const Kinds&) const = default;
};

int newKind(uint32_t size);  // size 0: a tag
uint32_t sizeOf(int kind);

template <class C>
int kindOf() {
  static_assert(std::is_trivially_copyable_v<C> && alignof(C) <= 64, "a component is plain data");
  static const int kind = newKind(std::is_empty_v<C> ? 0 : sizeof(C));
  return kind;
}

inline Kinds only(int kind) { return kind < 64 ? Kinds{uint64_t(1) << kind, 0} : Kinds{0, uint64_t(1) << (kind - 64)}; }

template <class... C>
Kinds kindsOf() {
  return (Kinds{} | ... | only(kindOf<std::remove_const_t<C>>()));
}

// Components that wrap a single value, as an array of these values: bare<float>(radii).
template <class Value, class C>
std::span<Value> bare(std::span<C> components) {
  static_assert(sizeof(Value) == sizeof(C));
  return {reinterpret_cast<Value*>(components.data()), components.size()};
}

}  // namespace engine::ecs
