/*
 * Numbers the kinds of components from 0 upwards and remembers their sizes, so that untyped code
 * can copy components as bytes.
 */
#include "engine/ecs/kinds.h"

#include <array>
#include <stdexcept>

namespace engine::ecs {

static std::array<uint32_t, mostKinds> sizes;
static int used = 0;

int newKind(uint32_t size) {
  if (used == mostKinds) throw std::length_error("more kinds of components than a world can tell apart");
  sizes[size_t(used)] = size;
  return used++;
}

uint32_t sizeOf(int kind) { return sizes[size_t(kind)]; }

}  // namespace engine::ecs
