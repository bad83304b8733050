// Where the player's money goes: the store of his device.
//
// It takes the money and gives a receipt; the game server checks that and pays out. Until the game says that the server
// has done so, or never will, the store keeps the order and hands it over again at each start.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <tuple>
#include <vector>

#include "game/storage/record.h"

namespace game {

struct ShopRow;

const ShopRow* productOf(std::string_view id);  // by the name that the store has for it

struct StoreOrder {
  std::string productId, extraInfo;
  uint64_t preOrderId = 0;
  std::string receipt;  // once it is paid for

  static constexpr auto members = std::tuple(FIELDS(StoreOrder, productId, extraInfo, preOrderId, receipt));
};

class Store {
 public:
  virtual ~Store() = default;
  virtual std::string price(const std::string& productId) const = 0;  // as the player reads it; empty: not on sale
  virtual void buy(StoreOrder order, std::function<void(const StoreOrder* paid)> ended) = 0;  // none: he did not pay
  virtual std::vector<StoreOrder> unfinished() const = 0;
  virtual void finish(uint64_t preOrderId) = 0;
};

// Whether there is one. Otherwise whatever only money buys stays away as a whole: features of that kind aren't unlocked
// (system_unlock.cpp), and the shop leaves out its packs of diamonds.
bool hasStore();

// Its page of the game, where players rate it and what they share; empty where there is none.
std::string storePage();

std::unique_ptr<Store> openStore();  // none where there is none

}  // namespace game
