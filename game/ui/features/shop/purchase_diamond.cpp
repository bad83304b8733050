// Diamonds for money, in six packs. Some contain more the first few times.
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/protocol/pay.pb.h"
#include "game/resources/sprite_manager.h"
#include "game/tables/shop.h"
#include "game/ui/features/shop/selling.h"
#include "game/ui/features/shop/shop_stack.h"

namespace game {

namespace {

// Builds one card for each pack found in the Shop table and sells it through BuyForMoney. OnInit
// copies the template and gives each copy its row; after that, Refresh fills in texts, price and
// bonus whenever the language changes or purchases become ready. A finished purchase shows the
// gains and pushes events for the rest of the interface.
constexpr int FirstPack = 101, Packs = 6;  // rows of the Shop table

class PurchaseDiamondOneCtrl : public Component {
 public:
  static void describe(Fields<PurchaseDiamondOneCtrl>& f) {
    f.need(FIELDS(PurchaseDiamondOneCtrl, ExchangeBtn, TextDesc, CountText, CostText, IconImage, FirstBG,
                  Text_ExtraDiamondCount, Text_ExtraDesc));
  }

  // Has to run before Refresh or a press, which both read pack_. The card keeps a pointer to the
  // row, so the table must outlive it.
  void Init(const ShopRow& row) {
    pack_ = &row;
    // Pictures count from 1: row 101 has index 0 and takes MainUI_Shop_Gem_1.
    IconImage->setSprite(SpriteManager::GetMain(Utils::FormatString("MainUI_Shop_Gem_{0}", Index() + 1)));
    ExchangeBtn->onClick = Delegate<>::to<&PurchaseDiamondOneCtrl::OnExchangeClick>(this);
  }
  void Refresh() {
    // OnInit leaves out rows without a reward, so there is a first entry.
    const int diamonds = pack_->Reward.front()[1];
    const int rate = ShopManager::Instance().GetDiamondRate(pack_->ID);
    const int times = ShopManager::Instance().GetDiamondDiscountCount(pack_->ID);
    TextDesc->set(say(pack_->NameLanguageId));
    CountText->set(std::to_string(diamonds));
    CostText->set(PriceText(*pack_));
    const bool hasBonus = rate > 1 && times > 0;
    FirstBG->setActive(hasBonus);
    Text_ExtraDesc->object().setActive(hasBonus);
    // Only the extra part: 500 diamonds at rate 3 give +1000, beside the 500 in CountText.
    Text_ExtraDiamondCount->set(Utils::FormatString("+{0}", int64_t(rate - 1) * diamonds));
    // The number of remaining times is named only from 2 upwards.
    Text_ExtraDesc->set(times > 1 ? say("ShopPurchaseDiamond_DoubleRewardDesc", times)
                                  : say("ShopPurchaseDiamond_DoubleReward"));
  }

 private:
  int Index() const { return pack_->ID - FirstPack; }
  void OnExchangeClick() {
    // Captures the amount and a Ref to the icon instead of this, as the card may be gone when the
    // payment completes.
    BuyForMoney(pack_->IapId, [amount = ItemFlyAmount(Index()), card = Ref(&IconImage->object())](const auto& answer) {
      ShowGains(answer.commondata(), amount, card);
      EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateShopUI);
      EventManager::Dispatcher().PushEvent(EventType::PurchaseSuccess);
    });
  }

  Ref<ButtonCtrl> ExchangeBtn;  // the whole card
  Ref<Text> TextDesc, CountText, CostText;
  Ref<Image> IconImage;
  Ref<Object> FirstBG;  // a badge with the bonus
  Ref<Text> Text_ExtraDiamondCount, Text_ExtraDesc;
  const ShopRow* pack_ = nullptr;
};

class ShopPurchaseDiamondCtrl : public ShopItemCtrl {
 public:
  static void describe(Fields<ShopPurchaseDiamondCtrl>& f) {
    f.need(FIELDS(ShopPurchaseDiamondCtrl, ItemOne, ItemRoot));
  }

  void OnInit() override {
    for (int id = FirstPack; id < FirstPack + Packs; ++id) {
      const ShopRow* row = CsvAssistant::GetShopCsv().GetRowByKey(id);
      // A pack that cannot be shown is logged and left out, so ctrlList_ may be shorter than
      // Packs.
      if (!row || row->Reward.empty()) {
        GLog::LogError("There is no pack of diamonds {0}.", id);
        continue;
      }
      ctrlList_.emplace_back(copy(ItemOne->object(), ItemRoot.get()).get<PurchaseDiamondOneCtrl>());
      ctrlList_.back()->object().setActive(true);
      ctrlList_.back()->Init(*row);
    }
  }
  void OnLanguageRefresh() override {
    for (const auto& pack : ctrlList_) pack->Refresh();
  }
  // CostText takes its price from PriceText, so the cards are filled in again.
  void OnPurchaseReady() override { OnLanguageRefresh(); }

 private:
  Ref<PurchaseDiamondOneCtrl> ItemOne;  // copied for each
  Ref<Object> ItemRoot;
  std::vector<Ref<PurchaseDiamondOneCtrl>> ctrlList_;
};

AT_START(registerComponent<ShopPurchaseDiamondCtrl>("ShopPurchaseDiamondCtrl") &&
         registerComponent<PurchaseDiamondOneCtrl>("PurchaseDiamondOneCtrl"));

}  // namespace
}  // namespace game
