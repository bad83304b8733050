// Gold for diamonds, in three amounts that grow with the chapters. The first one is free once a day, and once more for
// watching an advert.
#include "game/data/kept_offers.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/adverts.h"
#include "game/features/shop/month_cards.h"
#include "game/localisation/language_manager.h"
#include "game/net/requests.h"
#include "game/panels/show_tips.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/red_node_ctrl.h"
#include "game/protocol/shop.pb.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/tables/constants.h"
#include "game/tables/shop.h"
#include "game/ui/features/shop/selling.h"
#include "game/ui/features/shop/shop_stack.h"

namespace game {

namespace {

// Shows the cards that sell gold and turns a press into one of three requests: free, for an advert
// or for diamonds. ShopDiamondToCoinCtrl finds the table row for the player's chapter and hands
// each card its position and amount through Init, which has to run before anything else on a card.
// A press tries the three ways in that order, and Request sends the chosen one. A successful
// answer leads back to Init, as the free turn may be used up by then.
constexpr AdsShowType GoldAdvert = AdsShowType::eDiamondToCoin;
// Indexed by a card's position, counted from 0, so CtrlList may hold no more cards than there are
// prices here.
constexpr int costs[] = {Constant::DiamondCoinCost1, Constant::DiamondCoinCost2, Constant::DiamondCoinCost3};

class DiamondToCoinOneCtrl : public Component {
 public:
  static void describe(Fields<DiamondToCoinOneCtrl>& f) {
    f.need(FIELDS(DiamondToCoinOneCtrl, ExchangeBtn, TextDesc, CountText, DiamondRoot, CostText, monthNode,
                  Text_MonthExtra))
        .maybe(FIELDS(DiamondToCoinOneCtrl, FreeRoot, Film, RedDotCtrl_Ad));
  }
  void Init(int index, int coins);
  void UpdateAds() {  // the advert's state may have changed
    // Compares with what Init last displayed, so the card is drawn again only after a change. Free
    // and advert both count as a gift, so a step from one to the other does not show here; Request
    // calls Init itself after a successful answer.
    if (isGift_ != IsGift()) Init(index_, coins_);
  }

 protected:
  void created() override {
    ExchangeBtn->onClick = Delegate<>::to<&DiamondToCoinOneCtrl::OnClick>(this);
    if (RedDotCtrl_Ad) RedDotCtrl_Ad->SetType(RedNodeType::eWarning);
  }

 private:
  bool IsFree() const { return index_ == 0 && ShopManager::Instance().IsBuyCoinFree(); }
  // Excludes IsFree(), so the free turn is used before an advert is offered.
  bool IsForAdvert() const { return index_ == 0 && !IsFree() && AdsPlatformHelper::IsReady(GoldAdvert); }
  bool IsGift() const { return IsFree() || IsForAdvert(); }
  void OnClick();
  void Request(bool isFree, bool isAd);

  Ref<ButtonCtrl> ExchangeBtn;  // the whole card
  Ref<Text> TextDesc, CountText;
  Ref<Object> DiamondRoot, FreeRoot;  // one of them is visible: the price, or "free" …
  Ref<Object> Film;                   // … beside it: an advert is needed
  Ref<GoldTextCtrl> CostText;
  Ref<Object> monthNode;  // the bonus of a month card
  Ref<Text> Text_MonthExtra;
  Ref<RedNodeCtrl> RedDotCtrl_Ad;
  int index_ = 0, coins_ = 0;
  bool isGift_ = false;  // the displayed state
};

void DiamondToCoinOneCtrl::Init(int index, int coins) {
  index_ = index;
  coins_ = coins;
  CountText->set(std::to_string(coins));
  CostText->SetCurrencyType(CurrencyType::Diamond);
  CostText->SetValue(std::string_view(std::to_string(costs[index])));
  // UpdateAds compares against this value, so it has to be stored whenever the card is drawn.
  isGift_ = IsGift();
  DiamondRoot->setActive(!isGift_);
  if (FreeRoot) FreeRoot->setActive(isGift_);
  if (Film) Film->setActive(IsForAdvert());
  if (RedDotCtrl_Ad) RedDotCtrl_Ad->SetValue(isGift_);
  // The bonus is a fraction: 0.5 becomes 50. One that rounds to 0 hides the node.
  const long percent = std::lround(MonthCardManager::Instance().GetPatrolBonus() * 100);
  monthNode->setActive(percent > 0);
  Text_MonthExtra->set("+" + LanguageManager::Instance().FormatShare(percent));
}

void DiamondToCoinOneCtrl::OnClick() {
  using namespace SdkAnalytics;
  if (IsFree()) return Request(true, false);
  if (IsForAdvert()) {
    Track_Ad(GoldAdvert, Const_Click);
    // The request is sent from the delegate, not from here. If Watch returns false, the code goes
    // on to record the failure and show the tip.
    if (AdsPlatformHelper::Watch(GoldAdvert, Delegate<>::with(this, [this] { Request(false, true); }))) return;
    Track_Ad(GoldAdvert, Const_Show, Const_Fail, Const_Ad_Not_Ready);
    return GameUtils::Tips::Show(ETips::Tips_AdNotReady);
  }
  // CountText shows the plain amount, but the question includes the month card's bonus: 1000 coins
  // with a bonus of 0.5 make lround(1.5 * 1000) = 1500. Request does not send this number.
  const int gold = int(std::lround((1 + MonthCardManager::Instance().GetPatrolBonus()) * float(coins_)));
  AskToBuy({TextDesc->get(), {Constant::ItemGoldId, gold}, CurrencyType::Diamond, costs[index_]},
           Delegate<>::with(this, [this] {
             // Checked in the callback and not before the question, as the diamonds may have
             // changed in between.
             if (CanPay(CurrencyType::Diamond, costs[index_])) Request(false, false);
           }));
}

void DiamondToCoinOneCtrl::Request(bool isFree, bool isAd) {
  using namespace SdkAnalytics;
  // The card may be gone when the answer comes, so its Ref is tested before any member is used.
  // The advert's reward is recorded before that test and counts either way.
  const auto came = [=, this, card = Ref(this)](const Proto::Shop::ShopBuyCoinsResponse& answer) {
    if (isAd) Track_Ad(GoldAdvert, Const_Reward, Const_Success, "", &answer.commondata());
    if (!card) return;
    ShowGains(answer.commondata(), ItemFlyAmount(index_ + 1), &CountText->object());
    Init(index_, coins_);
    EventManager::Dispatcher().PushEvent(EventType::UIMain_PageUpdate_Shop);
  };
  // The request counts the cards from 1, so card 0 asks for 1. The failure callback captures only
  // isAd and does not need the card.
  NetworkManager::RequestShopBuyCoins(index_ + 1, isFree, isAd, came, [isAd](int code) {
    if (isAd) Track_Ad(GoldAdvert, Const_Reward, Const_Fail, std::to_string(code));
  });
}

class ShopDiamondToCoinCtrl : public ShopItemCtrl {
 public:
  static void describe(Fields<ShopDiamondToCoinCtrl>& f) { f.need(FIELDS(ShopDiamondToCoinCtrl, CtrlList)); }

  void OnShowView() override {
    const auto& rows = CsvAssistant::GetShopDiamondToCoinCsv().GetTable();  // one row for each chapter
    // Chapters start at 1, rows at 0. With 30 rows, chapter 35 becomes 30 and reads rows[29];
    // chapter 0 becomes 1 and reads rows[0].
    const int chapter = std::clamp(VekGame::User()->MissionInfo.GetCurChapter(), 1, int(rows.size()));
    // Every row needs an amount in ConvertCoins for each card, in the order of CtrlList.
    for (size_t i = 0; i < CtrlList.size(); ++i) CtrlList[i]->Init(int(i), rows[size_t(chapter - 1)].ConvertCoins[i]);
  }
  void UpdateUI() override {
    for (const auto& card : CtrlList) card->UpdateAds();
  }

 private:
  std::vector<Ref<DiamondToCoinOneCtrl>> CtrlList;
};

AT_START(registerComponent<ShopDiamondToCoinCtrl>("ShopDiamondToCoinCtrl") &&
         registerComponent<DiamondToCoinOneCtrl>("DiamondToCoinOneCtrl"));

}  // namespace
}  // namespace game
