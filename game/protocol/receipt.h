// Replaces a store's receipt where there is no store. Only a developer's server accepts it.
#pragma once

#include <cstdint>
#include <string>

namespace game {

inline std::string testReceipt(const std::string& productId, uint64_t preOrderId) {
  return "test receipt: " + productId + ", order " + std::to_string(preOrderId);
}

}  // namespace game
