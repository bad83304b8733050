// The store of the player's device, which takes real money.
//
// It takes the money and gives a receipt; the game server checks the receipt and pays out. The store keeps the order,
// and passes it on again at each start, until the game reports that the server has paid out or never will.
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

const ShopRow* productOf(std::string_view id);  // by the product's name in the store

struct StoreOrder {
  std::string productId, extraInfo;
  uint64_t preOrderId = 0;
  std::string receipt;  // set once the order is paid for

  static constexpr auto members = std::tuple(FIELDS(StoreOrder, productId, extraInfo, preOrderId, receipt));
};

class Store {
 public:
  virtual ~Store() = default;
  virtual std::string price(const std::string& productId) const = 0;  // as shown to the player; empty: not on sale
  virtual void buy(StoreOrder order, std::function<void(const StoreOrder* paid)> ended) = 0;  // null: not paid
  virtual std::vector<StoreOrder> unfinished() const = 0;
  virtual void finish(uint64_t preOrderId) = 0;
};

// Whether there is a store. Without one, everything that needs real money is hidden: such features aren't unlocked
// (system_unlock.cpp), and the shop leaves out its packs of diamonds.
bool hasStore();

// Address of the game's page in the store, for ratings and sharing; empty if there is none.
std::string storePage();

std::unique_ptr<Store> openStore();  // null if there is no store

}  // namespace game
