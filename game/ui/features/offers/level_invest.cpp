// The level fund: the player buys it once, and it pays at one level after the other. Each step has a row.
#include "game/features/shop/level_invest.h"

#include "game/data/rules/player_rules.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/localisation/language_manager.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/progress_ctrl.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/tables/shop.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/features/shop/selling.h"

namespace game {

namespace {

LevelInvestManager& fund() { return LevelInvestManager::Instance(); }

// The state as a word for the analytics. All states other than Purchased, Off included, count as
// "NOT_PURCHASE".
std::string_view purchaseState() { return fund().State() == LevelInvestState::Purchased ? "PURCHASE" : "NOT_PURCHASE"; }

class LevelInvestRewardOneCtrl : public Component {
 public:
  static void describe(Fields<LevelInvestRewardOneCtrl>& f) {
    f.need(FIELDS(LevelInvestRewardOneCtrl, rewardItem, Desc, ConfirmBtn, Tick, Progress));
  }

  // A row shows one of three things: progress below the step's level, a button once the level is
  // reached, or a tick after the reward was received. For a step at level 10, a player at level 7
  // sees 7 of 10; at level 10 the button or the tick takes its place.
  void Init(const LevelInvestReward& step) {
    reward_ = step;
    const int level = VornethOutside::GetUserLevel();
    // A step counts as received only if its level is reached, which keeps the tick and the
    // progress from showing together.
    const bool isReached = level >= step.Level, isReceived = isReached && fund().IsRewardReceived(step.Id);
    // The row has room for one reward, so it shows the first of the step.
    if (!step.Rewards.empty()) rewardItem->SetData(step.Rewards.front());
    Desc->set(say("LevelInvest_Task_Desc", step.Level));
    Progress->object().setActive(!isReached);
    Progress->SetMax(step.Level);
    Progress->SetCurrent(level);
    // The button doesn't depend on the purchase. A player without the fund sees it too, and Claim
    // then tells them that they need to buy it.
    ConfirmBtn->object().setActive(isReached && !isReceived);
    Tick->setActive(isReceived);
  }

 protected:
  void created() override {
    rewardItem->OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
    ConfirmBtn->onClick = Delegate<>::to<&LevelInvestRewardOneCtrl::Claim>(this);
  }

 private:
  // Each tap is tracked as a click, then as a success or a failure. Without the purchase it ends
  // here with a tip, and no request is sent.
  void Claim() {
    using namespace SdkAnalytics;
    Track_Invest_Get(Const_Click, purchaseState(), "", &reward_);
    if (fund().State() != LevelInvestState::Purchased) {
      Track_Invest_Get(Const_Reward, Const_Fail, purchaseState(), &reward_);
      const std::string text = say("LevelInvestNotPurchasedWarning");
      return GameUtils::Tips::ShowTipsInfo(text);
    }
    // The callbacks copy the step and don't use the row, because a refresh may give the row to
    // another step before the answer comes.
    const auto got = [step = reward_] {
      Track_Invest_Get(Const_Reward, Const_Success, "", &step);
      // The row doesn't change itself: the event makes the panel rebuild its rows, and Init then
      // finds the step received.
      EventManager::Dispatcher().PushEvent(EventType::LevelInvest_RefreshTasks);
    };
    // A failure sends no event, so the button stays and the player can try again.
    fund().TryGetReward(reward_.Id, got, [step = reward_](int code) {
      Track_Invest_Get(Const_Reward, Const_Fail, std::to_string(code), &step);
    });
  }

  Ref<RewardItemCtrl> rewardItem;
  Ref<Text> Desc;
  Ref<ButtonCtrl> ConfirmBtn;
  Ref<Object> Tick;
  Ref<ProgressTextCtrl> Progress;  // progress towards the step's level
  LevelInvestReward reward_;
};

class LevelInvestPanelCtrl : public UIBase {
 public:
  static void describe(Fields<LevelInvestPanelCtrl>& f) {
    f.also<UIBase>().need(
        FIELDS(LevelInvestPanelCtrl, TaskOneCtrl, TaskRoot, PurchaseBtn, CloseBtn, PurchasedRoot, PurchaseText));
  }

  void OnInit() override {
    CloseBtn->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    PurchaseBtn->onClick = Delegate<>::with(this, [] {
      // A purchase ends in the same event as a claim, so both are shown through OnTasks. The
      // callback needs nothing from the panel.
      fund().TryPurchaseLevelInvest([] { EventManager::Dispatcher().PushEvent(EventType::LevelInvest_RefreshTasks); });
    });
    pool_ = &LocalSceneObjectPool::Create(object());
    pool_->CreateCache<LevelInvestRewardOneCtrl>(TaskOneCtrl->object());
  }
  // Showing the panel tracks it and starts listening. The rows are filled by OnLanguageChange, and
  // again by each event.
  void OnShow() override {
    SdkAnalytics::Track_Invest_Get(SdkAnalytics::Const_Show, purchaseState());
    hearWhileOpen(EventType::LevelInvest_RefreshTasks, EventDelegate::to<&LevelInvestPanelCtrl::OnTasks>(this));
  }
  void OnLanguageChange() override {
    const ShopRow* product = CsvAssistant::GetShopCsv().GetRowByKey(LevelInvestManager::Product);
    // Without a shop row the price is left as it is, but the rewards are still refreshed.
    if (product) PurchaseText->set(PriceText(*product));
    RefreshRewards();
  }

 private:
  void OnTasks(const Event&) { RefreshRewards(); }

  void RefreshRewards() {
    const LevelInvestState state = fund().State();
    // NotPurchased shows the buy button; Purchased and Off show the purchased sign instead. Any
    // other state shows neither.
    PurchaseBtn->object().setActive(state == LevelInvestState::NotPurchased);
    PurchasedRoot->setActive(state == LevelInvestState::Purchased || state == LevelInvestState::Off);
    // The rows are handed back first and then drawn again in the order of the steps, so repeated
    // refreshes don't add rows.
    pool_->Collect<LevelInvestRewardOneCtrl>();
    for (const LevelInvestReward& step : fund().RewardSteps()) {
      LevelInvestRewardOneCtrl& row = *pool_->DeQueue<LevelInvestRewardOneCtrl>();
      row.object().setParent(TaskRoot.get());
      row.Init(step);
    }
  }

  Ref<LevelInvestRewardOneCtrl> TaskOneCtrl;  // copied for each step
  Ref<Object> TaskRoot, PurchasedRoot;
  Ref<ButtonCtrl> PurchaseBtn, CloseBtn;
  Ref<Text> PurchaseText;
  Ref<LocalSceneObjectPool> pool_;
};

AT_START(registerComponent<LevelInvestRewardOneCtrl>("LevelInvestRewardOneCtrl") &&
         registerComponent<LevelInvestPanelCtrl>("LevelInvestPanelCtrl"));

}  // namespace
}  // namespace game
