// No real money is involved. Developers get a store whose receipts only a developer's server accepts; players get none.
// The setting Debug_NoStore shows developers what players see; with Debug_NoMoney, every purchase is cancelled.
#include "game/features/shop/store.h"

#include "engine/base/settings.h"
#include "game/data/player_prefs.h"
#include "game/engine.h"
#include "game/framework/app_build_config.h"
#include "game/protocol/receipt.h"
#include "game/storage/json_text.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/shop.h"

namespace game {

namespace {

class TestStore : public Store {
 public:
  std::string price(const std::string& productId) const override {
    const ShopRow* product = productOf(productId);
    return product ? "$" + product->Price : "";
  }

  // The paid order is stored before the callback runs, so if the game stops during the payout,
  // unfinished() still returns it at the next start. The callback runs before buy() returns, and
  // its pointer leads to this function's own copy of the order, so it must not be kept.
  void buy(StoreOrder order, std::function<void(const StoreOrder*)> ended) override {
    if (settings().get<bool>("Debug_NoMoney")) return ended(nullptr);
    order.receipt = testReceipt(order.productId, order.preOrderId);
    orders_.list.push_back(order);
    keep();
    ended(&order);
  }

  std::vector<StoreOrder> unfinished() const override { return orders_.list; }

  void finish(uint64_t preOrderId) override {
    // An id that matches no order removes nothing, so finishing an order twice does no harm.
    std::erase_if(orders_.list, [=](const StoreOrder& order) { return order.preOrderId == preOrderId; });
    keep();
  }

 private:
  struct Orders {
    std::vector<StoreOrder> list;
    static constexpr auto members = std::tuple(FIELDS(Orders, list));
  };
  static constexpr const char* Key = "TestStore";

  void keep() const {
    protectedSettings().set(Key, ToJson(orders_));
    protectedSettings().hurry();
  }

  Orders orders_ = FromJson<Orders>(protectedSettings().get<std::string>(Key));
};

}  // namespace

const ShopRow* productOf(std::string_view id) {
  const auto& products = CsvAssistant::GetShopCsv().GetTable();
  const auto found = std::ranges::find(products, id, &ShopRow::IapId);
  // An empty id would match the first row that has no IapId, so it counts as not found.
  return found == products.end() || id.empty() ? nullptr : &*found;
}

// The setting is read again at each call, so storePage() and openStore() follow a change at once,
// while a store that is already open stays in use.
bool hasStore() { return AppBuildConfig::IsDebugBuild() && !settings().get<bool>("Debug_NoStore"); }
std::string storePage() { return hasStore() ? PlayerPrefsMgr::AndroidScoreAddr.Get() : ""; }
std::unique_ptr<Store> openStore() { return hasStore() ? std::make_unique<TestStore>() : nullptr; }

}  // namespace game
