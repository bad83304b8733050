// The quick harvest: several hours of the night harvest at once, for power a few times a day, or for an advert.
#include <cmath>

#include "game/data/rules/hang_up.h"
#include "game/data/rules/player_rules.h"
#include "game/data/server_clock.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/adverts.h"
#include "game/features/shop/month_cards.h"
#include "game/features/shop/show_rewards.h"
#include "game/localisation/language_manager.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/time_count_down_ctrl.h"
#include "game/protocol/hangup.pb.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/services/analytics/harvest_events.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/tables/constants.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

namespace {

using namespace SdkAnalytics;

constexpr AdsShowType Advert = AdsShowType::eQuickEarnings;
constexpr int Price = Constant::quick_idle_cost_power;
constexpr int Patience = 60;  // seconds between requests if the server's day ends late

class QuickEarningsUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<QuickEarningsUIPanelCtrl>& f) {
    f.also<UIBase>()
        .need(FIELDS(QuickEarningsUIPanelCtrl, Text_Content, Text_BuyCount, BuyTextCtrl, Button_Buy, Button_AD,
                     Button_Close, Button_Mask, RewardRoot, RewardItem, AdObj, buyObj, TimeCountDown))
        .maybe(FIELDS(QuickEarningsUIPanelCtrl, RedDotCtrl_Ad));
  }

  // RewardItem serves as the pattern for the pool, which sits on the parent of RewardRoot; Refresh
  // takes its cells from there and hangs them under RewardRoot.
  void OnInit() override {
    pool_ = &LocalSceneObjectPool::Create(*RewardRoot->parent());
    pool_->CreateCache<RewardItemCtrl>(RewardItem->object());
    BuyTextCtrl->SetCurrencyType(CurrencyType::Power);
    Button_Buy->onClick = Delegate<>::with(this, [this] { Receive(false); });
    Button_AD->onClick = Delegate<>::to<&QuickEarningsUIPanelCtrl::WatchAdvert>(this);
    Button_Close->onClick = Button_Mask->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    if (RedDotCtrl_Ad) RedDotCtrl_Ad->SetType(RedNodeType::eWarning);
  }

  void OnShow() override {
    Track_Harvest("SHOW_QUICK");
    WaitForTomorrow();
  }
  void OnLanguageChange() override {
    // The division is between whole numbers, so a remainder is dropped: 300 gives 5, and 330 also
    // gives 5.
    Text_Content->set(say("QuickEarningsPanel_Content", Constant::quick_idle_time / 60));
    Refresh();
  }
  // Compares the advert's readiness with the displayed state on each update. ShowAdvert stores the
  // new state in isReady_, so it runs once per change here and doesn't push its event again on
  // every update.
  void OnUpdate() override {
    if (isReady_ != AdsPlatformHelper::IsReady(Advert)) ShowAdvert();
  }
  void OnClose() override { pool_->CollectAll(); }

 private:
  static HangUpManager& harvest() { return HangUpManager::Instance(); }

  // Counts down to the reset, then asks the server for the new state and starts again from the
  // answer. The target is at least one second ahead, or Patience seconds once a request was sent.
  // If the server still reports a reset time of 1000 when the clock shows 1000, the first target
  // is 1001 and the next one is 60 seconds after the answer, so a late server isn't asked in a
  // tight loop.
  void WaitForTomorrow() {
    const int64_t soonest = GameUtils::TimeMgr::FakeServeUTC() + (asked_ ? Patience : 1);
    TimeCountDown->ShowTimeCountDown(std::max(harvest().QuickResetTime, soonest), [this] {
      asked_ = true;
      const auto goOn = whileOpen([this](const auto&) {
        Refresh();
        WaitForTomorrow();
      });
      // The same callback handles success and failure, so a failed request also leads to a new
      // countdown.
      harvest().RequestHangUpGetInfo(goOn, goOn);
    });
  }

  // Rebuilds the whole display from HangUpManager. The old cells go back to the pool first;
  // otherwise each refresh would add another row of the same rewards.
  void Refresh() {
    pool_->Collect<RewardItemCtrl>();
    const float bonus = MonthCardManager::Instance().GetPatrolBonus();
    // The loop works on a copy of each item, so the bonus added below stays in the display and
    // can't build up over several refreshes.
    for (DropItemData find : harvest().GetDisplayRewards()) {
      const bool grows = find.DropId == Constant::ItemGoldId || find.DropId == Constant::ItemExpId;
      // Only gold and experience grow with the month card, and the extra part is rounded up: with
      // a bonus of 0.25, a count of 10 gets ceil(2.5) = 3 more and shows 13. A count of 0 stays 0.
      if (grows) find.DropCount += int(std::ceil(bonus * float(find.DropCount)));
      RewardItemCtrl& cell = *pool_->DeQueue<RewardItemCtrl>();
      cell.object().setParent(RewardRoot.get());
      cell.SetData(find);
      // Must follow SetData, so that the question mark is the last count written to the cell.
      if (find.DropCount == 0) cell.SetCountString("？");
      cell.OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
    }
    const char* colour = MonthCardManager::Instance().GetQuickEarningsBonus() > 0 ? "6BFD00" : "FFFFFF";
    Text_BuyCount->set(say("QuickEarningsPanel_BuyCountTitle",
                           Utils::FormatString("<color=#{0}>{1}</color>", colour, harvest().GetQuickLeft())));
    buyObj->setActive(harvest().HasQuickLeft());
    BuyTextCtrl->SetValue(Price);
    // Too little power only turns the price red. The button stays usable, and Receive then shows
    // what is missing.
    BuyTextCtrl->SetTextRed(VornethOutside::Currency::GetPower() < Price);
    ShowAdvert();
  }

  // Keeps two questions apart: CanQuickByAd decides if the advert's part is visible at all,
  // readiness only decides how its button and red dot look.
  void ShowAdvert() {
    isReady_ = AdsPlatformHelper::IsReady(Advert);
    AdObj->setActive(harvest().CanQuickByAd());
    Button_AD->SetGray(!isReady_);  // it can still be pressed, and then explains why
    if (RedDotCtrl_Ad) RedDotCtrl_Ad->SetValue(isReady_);
    EventManager::Dispatcher().PushEvent(EventType::QuickEarnings_Refresh);
  }

  void WatchAdvert() {
    Track_Ad(Advert, Const_Click);
    // Receive(true) is handed over as the callback and claims the reward later. When Watch returns
    // false, the code below records the failure and tells the player.
    if (AdsPlatformHelper::Watch(Advert, Delegate<>::with(this, [this] { Receive(true); }))) return;
    Track_Ad(Advert, Const_Show, Const_Fail, Const_Ad_Not_Ready);
    GameUtils::Tips::Show(ETips::Tips_AdNotReady);
  }

  // Both ways to the reward meet here. Only the one for power checks the balance: with a price of
  // 15 and 10 power, missing is 5 and no request is sent. With an advert, missing is ignored.
  void Receive(bool isAd) {
    const std::string_view step = isAd ? "REWARD_AD" : "REWARD_QUICK";
    Track_Harvest(isAd ? "CLICK_AD" : "CLICK_QUICK");
    const int missing = Price - VornethOutside::Currency::GetPower();
    if (!isAd && missing > 0) {
      Track_Harvest(step, Const_Fail, Const_Power_Not_Enough);
      // Captures nothing and names the windows by their ids, so it doesn't depend on this panel
      // still existing when it is called.
      const auto leave = [] {
        UIManager::Instance().CloseUI(WindowID::QuickEarningsUIPanel);
        UIManager::Instance().CloseUI(WindowID::OfflineEarningsUIPanel);
      };
      return UIManager::Instance().ShowMaterialNeeded(leave, missing, {Constant::ItemVitalityId});
    }
    // The answer may come after the panel was closed. Therefore only leave, wrapped in whileOpen,
    // touches the panel; tracking, events and the reward display use copied values. The copied
    // step stays valid because it points to a string literal.
    const auto came = [=, leave = whileOpen([this] { CloseSelf(); })](const google::protobuf::Message& message) {
      // The cast isn't checked at run time, so this callback must only be used with a request
      // answered by HangUpQuickResponse. The reference points into the message and must not be
      // kept after the call.
      const auto& got = static_cast<const Proto::HangUp::HangUpQuickResponse&>(message).commondata();
      if (isAd) Track_Ad(Advert, Const_Reward, Const_Success, "", &got);
      Track_Harvest(step, Const_Success, "", isAd ? 0 : Price, &got);
      EventManager::Dispatcher().PushEvent(EventType::QuickEarnings_Refresh);
      EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh);
      showRewards(got);
      leave();
    };
    // After a failure the panel stays open, so the player can try again. Only the error code is
    // recorded.
    harvest().RequestHangUpQuickReceive(isAd, came, [=](int code) {
      if (isAd) Track_Ad(Advert, Const_Reward, Const_Fail, std::to_string(code));
      Track_Harvest(step, Const_Fail, std::to_string(code));
    });
  }

  Ref<Text> Text_Content, Text_BuyCount;
  Ref<GoldTextCtrl> BuyTextCtrl;
  Ref<ButtonCtrl> Button_Buy, Button_AD, Button_Close, Button_Mask;
  Ref<Object> RewardRoot;
  Ref<RewardItemCtrl> RewardItem;  // copied for each find
  Ref<Object> AdObj, buyObj;       // the two ways to get it
  Ref<TimeCountDownCtrl> TimeCountDown;
  Ref<RedNodeCtrl> RedDotCtrl_Ad;
  Ref<LocalSceneObjectPool> pool_;
  bool isReady_ = false;  // the displayed state of the advert
  bool asked_ = false;    // a request was sent since the end of the day
};

AT_START(registerComponent<QuickEarningsUIPanelCtrl>("QuickEarningsUIPanelCtrl"));

}  // namespace
}  // namespace game
