/*
 * Keeps the values packed in order of kind, whatever the order of the puts, because Table::set()
 * walks them in step with its columns.
 */
#include "engine/ecs/blueprint.h"

#include <algorithm>

namespace engine::ecs {

void Blueprint::put(int kind, const void* value) {
  size_t at = 0;
  for (int before = 0; before < kind; ++before) {
    if (kinds_.contain(before)) at += sizeOf(before);
  }
  const auto place = values_.begin() + std::ptrdiff_t(at);
  const auto* bytes = static_cast<const std::byte*>(value);
  if (kinds_.contain(kind)) {
    // The size depends only on the kind, so later values stay in place.
    std::copy_n(bytes, sizeOf(kind), place);
  } else {
    values_.insert(place, bytes, bytes + sizeOf(kind));
    kinds_ = kinds_ | only(kind);
  }
}

}  // namespace engine::ecs
