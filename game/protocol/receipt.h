// What stands in for a store's receipt where there is no store. It never counts outside a developer's server.
#pragma once

#include <cstdint>
#include <string>

namespace game {

inline std::string testReceipt(const std::string& productId, uint64_t preOrderId) {
  return "test receipt: " + productId + ", order " + std::to_string(preOrderId);
}

}  // namespace game
