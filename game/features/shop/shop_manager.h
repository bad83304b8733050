// What the shop offers the player at the moment, as last reported by the game server.
//
// Pages read this and keep no copy. It is stored between runs, so the shop can be drawn before the server answers;
// UIMain_UpdateShopUI is sent when it has.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "game/data/shop_records.h"
#include "game/framework/singleton.h"
#include "game/protocol/values.h"

namespace Proto {
namespace Shop {
class ShopGetInfoResponse;
class ShopOpenBoxResponse;
}  // namespace Shop
namespace SuperEquip {
class SuperEquipDto;
}
}  // namespace Proto

namespace game {

enum class ShopPopKind {
  eDefault,
  eDailyStore,
  eDiamondBox,
  ePurchaseDiamond,
  eDiamondToCoin,
  eChapterBox,
  eEquipUp,
  ePetBox,
  ePetUpBox,
  eTimeLimitDiamondBox
};

struct ShopPopItem {  // a section of the shop page
  ShopPopKind Kind;
  const char* ResourceName;
  bool (*IsShow)();
  std::string ResourcePath() const { return std::string("UI/MainUI/StoreUI/") + ResourceName; }
};

class ShopManager : public PlayersOwn<ShopManager> {
 public:
  ShopManager();  // restores the stored state

  void RequestShopGetInfo(bool ifForce, std::function<void()> onSuccess = {},
                          std::function<void(int code)> onError = {});
  void UpdateByResponse(const Proto::Shop::ShopGetInfoResponse& answer);
  void UpdateBoxes(const Proto::Shop::ShopOpenBoxResponse& answer);
  void UpdateRechargeDiamondConfig(const Repeated<Proto::Shop::DiamondsConfigDto>& configs);
  void UpdateSuperEquipData(const Repeated<Proto::SuperEquip::SuperEquipDto>& activities);
  void SetBuyCoinFree(bool isFree);

  // Sections in the order of the page. The small window only has chapter offers and diamonds.
  static std::vector<const ShopPopItem*> GetShopPageItems();
  static std::vector<const ShopPopItem*> GetShopPopItems();
  static bool IsPopItemShown(ShopPopKind kind);

  // The daily store. Position 1 has the free diamonds.
  const ShopDailyStoreInfo& DailyStore() const { return dailyStore_; }
  bool IsDailyStoreExpired() const;
  bool IsDailyStoreValid() const;
  bool IsDailyDiamondAdReady() const;
  bool HasDailyStoreFreeReward() const;

  const std::vector<ChapterBoxData>& ChapterBoxes() const { return chapterBoxes_.ChapterBoxDataList; }
  int GetDiamondDiscountCount(int shopId) const { return rechargeDiamonds_.GetLeftCount(shopId); }  // with a bonus
  int GetDiamondRate(int shopId) const { return rechargeDiamonds_.GetRate(shopId); }                // the multiplier
  bool IsBuyCoinFree() const { return diamondToCoin_.m_isBuyCoinFree; }

  // Equipment boxes.
  const ShopDiamondBoxInfo& LargeBox() const { return largeBox_; }
  const ShopDiamondBoxInfo& SmallBox() const { return smallBox_; }
  static bool HasSmallBoxKey();
  static bool HasLargeBoxKey();
  bool IsBoxAdReady(ShopBoxType box) const;
  struct Cost {
    ShopCostType first, second;  // the usual way to pay, and the alternative
    bool isAdOffered;
  };
  static Cost GetShopBoxCostType(ShopBoxType box);

  struct SuperEquip {  // boxes with an heirloom, for a few days
    uint32_t activityId = UINT32_MAX;
    int configId = 0, purpleCount = 0, superCount = 0;
    int64_t endTimestamp = 0;
  };
  const SuperEquip& GetSuperEquip() const { return superEquip_; }

  bool HasShopRedDot() const;

 private:
  void updateChapterBoxes(const Repeated<Proto::Shop::ShopChapterGift>& gifts);
  void storeBoxes();

  struct LocalShopDiamondToCoinData {
    bool m_isBuyCoinFree = false;
    static constexpr auto members = std::tuple(FIELDS(LocalShopDiamondToCoinData, m_isBuyCoinFree));
  };

  ShopDailyStoreInfo dailyStore_;
  ShopRechargeDiamondData rechargeDiamonds_;
  LocalShopDiamondToCoinData diamondToCoin_;
  ShopChapterData chapterBoxes_;
  ShopDiamondBoxInfo largeBox_, smallBox_;
  SuperEquip superEquip_;
};

}  // namespace game
