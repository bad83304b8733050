// Bundles for money that unlock with the chapters, one page for each.
#include "game/features/shop/show_rewards.h"
#include "game/framework/glog.h"
#include "game/framework/price.h"
#include "game/localisation/language_manager.h"
#include "game/panels/widgets/scroll_page_move_ctrl.h"
#include "game/protocol/pay.pb.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/resources/sprite_manager.h"
#include "game/tables/shop.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/features/shop/selling.h"
#include "game/ui/features/shop/shop_stack.h"

namespace game {

namespace {

// Shows the chapter bundles of the shop as pages side by side. Each time the section is shown, it
// takes the bundles from the ShopManager, pairs each with its row of the shop table and fills a
// pooled page. Texts and prices are written separately in Refresh, so a new language or the
// arrival of the store's prices doesn't rebuild the pages. A purchase shows the rewards and then
// requests the shop data again.
constexpr int Styles = 5;

// The price before the discount, in the store's format.
std::string OriginPriceText(const ShopRow& row) {
  std::string price;
  const bool isKnown = PurchaseManager::Instance().GetProductLocalPriceString(row.IapId, price);
  // Discount is a percentage of the present price: 250 gives the factor 2.5. The cast comes before
  // the division, which would otherwise drop the fraction and give 2. As long as the store's price
  // is unknown, the table's own price is shown in dollars.
  return isKnown ? Utils::GetMultiPrice(price, float(row.Discount) / 100) : "$" + row.OriginPrice;
}

class ShopChapterBoxOneCtrl : public Component {
 public:
  static void describe(Fields<ShopChapterBoxOneCtrl>& f) {
    f.need(FIELDS(ShopChapterBoxOneCtrl, ContentText, DiscountText, OriginCostText, RealCostText, PurchaseBtn, TitleBG,
                  ChapterBoxBG, RewardRoot, RewardCopy));
  }

  // Has to run before Refresh, which reads the offer without a check.
  void SetData(const ChapterBoxData& box, const ShopRow& row) {
    offer_ = &row;
    product_ = box.ProductId;
    // The last three digits of the id choose one of the five styles in turn: 3005 gives 5, 3006
    // starts again with 1, and 3007 gives 2. They are expected to count from 1, since 000 would
    // give style 0.
    const int style = (box.UnlockTableId % 1000 - 1) % Styles + 1;
    TitleBG->setSprite(SpriteManager::GetUICommon(Utils::FormatString("UICommon_TitleSub_{0}", style)));
    ChapterBoxBG->setSprite(SpriteManager::GetMain(Utils::FormatString("MainUI_Shop_ChapterBoxBG_{0}", style)));
    PurchaseBtn->onClick = Delegate<>::to<&ShopChapterBoxOneCtrl::OnPurchaseBtnClick>(this);
    ShowContents(*RewardRoot, *RewardCopy, box.RewardList);
  }
  void Refresh() {
    const LanguageManager& language = LanguageManager::Instance();
    // A bundle without a name of its own gets the general text with its id filled in.
    ContentText->set(offer_->NameLanguageId.empty() ? say("ShopChapterBox_Content", offer_->ID)
                                                    : say(offer_->NameLanguageId));
    DiscountText->set(language.FormatShare(offer_->Discount));
    OriginCostText->set(OriginPriceText(*offer_));
    RealCostText->set(PriceText(*offer_));
  }

 private:
  void OnPurchaseBtnClick() {
    // The answer is handled without reference to this page, which may show another bundle by then.
    BuyForMoney(product_, [](const PurchaseResponse& answer) {
      showRewards(answer.commondata());
      ShopManager::Instance().RequestShopGetInfo(true);  // the new data no longer contain the bundle
    });
  }

  Ref<Text> ContentText, DiscountText, OriginCostText, RealCostText;
  Ref<ButtonCtrl> PurchaseBtn;
  Ref<Image> TitleBG, ChapterBoxBG;
  Ref<Object> RewardRoot;
  Ref<RewardItemCtrl> RewardCopy;
  // Belongs to the shop table; null until SetData.
  const ShopRow* offer_ = nullptr;
  std::string product_;
};

class ShopChapterBoxCtrl : public ShopItemCtrl {
 public:
  static void describe(Fields<ShopChapterBoxCtrl>& f) {
    f.need(FIELDS(ShopChapterBoxCtrl, ScrollMoveCtrl, ChapterBoxItemCtrl));
  }

  void OnInit() override {
    pool_ = &LocalSceneObjectPool::Create(object());
    // The template has to be registered before OnShowView asks the pool for pages.
    pool_->CreateCache<ShopChapterBoxOneCtrl>(ChapterBoxItemCtrl->object());
  }
  void OnShowView() override {
    // The old pages go back to the pool before new ones are taken, so that they can be used again.
    pool_->Collect<ShopChapterBoxOneCtrl>();
    boxes_.clear();
    for (const ChapterBoxData& box : ShopManager::Instance().ChapterBoxes()) {
      const ShopRow* row = CsvAssistant::GetShopCsv().GetRowByKey(box.UnlockTableId);
      // A bundle without a table row has no prices or texts to show, so it is logged and left out.
      // The page count below comes from the pages that were built: of three bundles with one
      // unknown, two pages remain.
      if (!row) {
        GLog::LogError("ChapterBoxPurchaseData Cannot find {0} in shopTable", box.UnlockTableId);
        continue;
      }
      boxes_.emplace_back(pool_->DeQueue<ShopChapterBoxOneCtrl>());
      boxes_.back()->object().setParent(&ScrollMoveCtrl->content->object());
      boxes_.back()->SetData(box, *row);
    }
    ScrollMoveCtrl->SetPageCount(int(boxes_.size()));
  }
  void OnLanguageRefresh() override {
    for (const auto& box : boxes_) box->Refresh();
  }
  // The prices may have been written from the table before the store was ready, so all texts are
  // written once more.
  void OnPurchaseReady() override { OnLanguageRefresh(); }

 private:
  Ref<ScrollPageMoveCtrl> ScrollMoveCtrl;
  Ref<ShopChapterBoxOneCtrl> ChapterBoxItemCtrl;  // copied for each
  Ref<LocalSceneObjectPool> pool_;
  std::vector<Ref<ShopChapterBoxOneCtrl>> boxes_;
};

AT_START(registerComponent<ShopChapterBoxCtrl>("ShopChapterBoxCtrl") &&
         registerComponent<ShopChapterBoxOneCtrl>("ShopChapterBoxOneCtrl"));

}  // namespace
}  // namespace game
