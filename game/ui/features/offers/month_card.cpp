// The two month cards: their benefits, and a button to buy or renew a card, or to collect today's diamonds.
#include "game/data/server_clock.h"
#include "game/data/shop_records.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/month_cards.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_assistant.h"
#include "game/panels/ui_manager.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/tables/constants.h"
#include "game/tables/gift.h"
#include "game/tables/shop.h"
#include "game/ui/features/offers/asking.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/features/shop/selling.h"

namespace game {

namespace {

constexpr int64_t Day = 86400;
constexpr int DaysToRenew = 4;  // days before the end from which it can be renewed

MonthCardManager& cards() { return MonthCardManager::Instance(); }

// A Patrol benefit is stored as a share and shown as a percentage: 0.15 becomes 15 before
// FormatShare adds the form of the language. Other benefits show their value unchanged, so 3
// becomes "+3". The colour tags wrap the amount only, within the row's own sentence.
std::string Describe(const MonthCardRow& row) {
  const bool isShare = row.EquityType == int(MonthCardPrivilege::Patrol);
  const std::string amount = Utils::FormatString("{0:0.####}", isShare ? row.EquityPara * 100 : row.EquityPara);
  const std::string more = "+" + (isShare ? LanguageManager::Instance().FormatShare(amount) : amount);
  return say(row.EquityDesc, "<color=#6BFD00>" + more + "</color>");
}

// One card on the page. RefreshUI redraws everything, while RefreshState covers just what depends
// on time and on the player's card, so that the panel can repeat it cheaply while it is open.
class MonthCardItem : public Component {
 public:
  static void describe(Fields<MonthCardItem>& f) {
    f.need(FIELDS(MonthCardItem, unlockTex, countDownTex, descList, buy_rewardItem, everyDay_rewardItem, buyBtnParent,
                  buyBtn, buyBtnText, renewBtn, getBtn, getBtnText2, alreadyReceivedHint))
        .value(FIELDS(MonthCardItem, CardType));
  }

  void RefreshUI() {
    ShowPrivileges();
    RefreshState();
  }

  void RefreshState() {
    const int waiting = cards().GetCard(type()).RewardDays;
    // Seconds until the end, negative once the card has ended. The text clamps it to 0 and counts
    // whole days, so 300000 seconds show as 3.
    const int64_t left = cards().GetCard(type()).EndTime - GameUtils::TimeMgr::FakeServeUTC();
    const bool isMine = cards().IsUnlock(type());
    unlockTex->object().setActive(!isMine);
    buyBtnParent->setActive(!isMine);
    countDownTex->object().setActive(isMine);
    countDownTex->set(say("Common_TimeOut") + say("Time_Days", std::max<int64_t>(left, 0) / Day));
    // With no day waiting, the owner sees the hint that today's reward was received. One day shows
    // the collect button, and two or more also show their number.
    getBtn->object().setActive(isMine && waiting > 0);
    getBtnText2->object().setActive(isMine && waiting > 1);
    getBtnText2->set(say("MonthCard_getReward_times", waiting));
    alreadyReceivedHint->setActive(isMine && waiting < 1);
    // Whole days are compared, so the button appears below four full days: 345600 seconds give 4
    // and hide it, 345599 give 3 and show it.
    renewBtn->object().setActive(isMine && left / Day < DaysToRenew);
  }

 protected:
  void created() override {
    buyBtn->onClick = renewBtn->onClick = Delegate<>::with(this, [this] { cards().RequestPurchase(type()); });
    getBtn->onClick = Delegate<>::with(this, [this] {
      // Called before the request, while RewardDays still holds the number of days about to be
      // collected.
      SdkAnalytics::BeginMonthCard(type(), cards().GetCard(type()).RewardDays);
      cards().RequestGetReward(type(), &SdkAnalytics::Track_Month_Card);
    });
    for (const auto& item : {buy_rewardItem, everyDay_rewardItem}) {
      item->OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
    }
  }

 private:
  MonthCardType type() const { return MonthCardType(CardType); }

  // Fills the texts in table order with this card's benefits. The daily diamonds go to their own
  // item and take no text. With three rows, one of them for diamonds, and four texts, two texts
  // are filled and two are hidden. Rows beyond the last text are left out.
  void ShowPrivileges() {
    size_t line = 0;
    for (const MonthCardRow& row : CsvAssistant::GetMonthCardCsv().GetTable()) {
      if (row.CardType != CardType) continue;
      if (row.EquityType == int(MonthCardPrivilege::EveryDayRewardDim)) {
        everyDay_rewardItem->SetData({Constant::ItemDiamondId, int(row.EquityPara)});
      } else if (line < descList.size()) {
        descList[line++]->set(Describe(row));
      }
    }
    for (size_t i = 0; i < descList.size(); ++i) descList[i]->object().setActive(i < line);

    // The card's number is also the key of its product in the shop table. Without that row, the
    // price and the purchase reward stay as they are.
    const ShopRow* product = CsvAssistant::GetShopCsv().GetRowByKey(CardType);
    if (!product) return;
    buyBtnText->set(PriceText(*product));
    if (!product->Reward.empty()) buy_rewardItem->SetData({product->Reward[0][0], product->Reward[0][1]});
  }

  // Set on the object, not in code. It has to match MonthCardType, the CardType column of the card
  // table and the key of the shop row.
  int CardType = 0;
  Ref<Text> unlockTex, countDownTex;  // the duration of a new card, and the remaining time
  std::vector<Ref<Text>> descList;
  Ref<RewardItemCtrl> buy_rewardItem, everyDay_rewardItem;
  Ref<Object> buyBtnParent, alreadyReceivedHint;
  Ref<ButtonCtrl> buyBtn, renewBtn, getBtn;
  Ref<Text> buyBtnText, getBtnText2;  // getBtnText2: the number of days to collect
};

// The views are hidden until the card data arrive, then filled and shown. Later changes come in
// through Panel_MonthCard_Update, and the passing of time through OnUpdate.
class MonthCardUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<MonthCardUIPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(MonthCardUIPanelCtrl, closeBtn, Views, m_netNode));
  }

  void OnInit() override { closeBtn->onClick = Delegate<>::to<&UIBase::CloseSelf>(this); }
  void OnShow() override {
    UIManager::Instance().ShowCurrency();
    hearWhileOpen(EventType::Panel_MonthCard_Update, EventDelegate::to<&MonthCardUIPanelCtrl::OnCards>(this));
    ShowViews(false);
    m_netNode->Ask([](auto done, auto failed) { cards().RequestMonthCardData(done, failed); },
                   [this] { ShowViews(true); });
  }
  void OnLanguageChange() override {
    for (const auto& view : Views) view->RefreshUI();
  }
  void OnUpdate() override {  // a card may end while the page is open
    // The exchange stores the current second and returns the one before, so the views are
    // refreshed at most once a second, however often this runs. If shownAt_ is 100, further
    // updates in second 100 return here, and the first one in 101 refreshes.
    if (const int64_t second = GameUtils::TimeMgr::FakeServeUTC(); std::exchange(shownAt_, second) == second) return;
    for (const auto& view : Views) view->RefreshState();
  }
  void OnClose() override { UIManager::Instance().HideCurrency(); }

 private:
  void OnCards(const Event&) { OnLanguageChange(); }
  void ShowViews(bool visible) {
    UIAssistant::SetActiveAll(Views, visible);
    // The views are filled again when they appear, because the answer may have changed the cards
    // since the last refresh.
    if (visible) OnLanguageChange();
  }

  Ref<ButtonCtrl> closeBtn;
  std::vector<Ref<MonthCardItem>> Views;
  Ref<AskingCtrl> m_netNode;
  int64_t shownAt_ = 0;
};

AT_START(registerComponent<MonthCardItem>("MonthCardItem") &&
         registerComponent<MonthCardUIPanelCtrl>("MonthCardUIPanelCtrl"));

}  // namespace
}  // namespace game
