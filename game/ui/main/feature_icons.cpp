#include "game/ui/main/feature_icons.h"

#include "engine/app/frame.h"
#include "game/data/neighbours.h"
#include "game/data/server_clock.h"
#include "game/events/event_type.h"
#include "game/features/shop/first_pay.h"
#include "game/features/shop/level_invest.h"
#include "game/features/shop/limit_gifts.h"
#include "game/features/shop/login_activities.h"
#include "game/features/shop/month_cards.h"
#include "game/features/shop/spending.h"
#include "game/features/tasks/carnival_manager.h"
#include "game/net/network_global_define.h"
#include "game/net/requests.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/protocol/shop.pb.h"
#include "game/ui/main/main_page.h"
#include "game/ui/main/red_dots.h"

namespace game {

std::string SharePage() { return NetworkGlobalDefine::PageUrl("share"); }

struct IconFeature {
  std::string_view name;
  SystemType feature;  // None: always unlocked
  WindowID window;
  int changes = 0;                            // the event that may change the dot
  bool (*isOffered)() = [] { return true; };  // an additional condition besides the unlocked feature
  bool isSummed = false;                      // its dot is also shown on the folded column
  void (*open)(WindowID) = [](WindowID window) { UIManager::Instance().OpenUI(window); };
  int64_t (*endsAt)() = [] { return int64_t(0); };  // for the countdown below the name; 0: none
  const char* (*says)() = [] { return ""; };        // key of a text that replaces the countdown
  bool (*hops)() = [] { return false; };            // jumps to attract attention
  bool isHigher = false;                            // while the countdown is visible, which can take two lines
};

namespace {

void openFirstPay(WindowID window) {
  if (FirstPayManager::Instance().HasRewards()) {
    UIManager::Instance().OpenUI(window);
    return;
  }
  const auto came = [=](const Proto::Shop::ShopGetFirstChargeRewardResponse& answer) {
    FirstPayManager::Instance().SetRewards(answer.firstchargereward());
    UIManager::Instance().OpenUI(window);
  };
  NetworkManager::RequestShopGetFirstChargeReward(came, [](int) { GameUtils::Tips::Show(ETips::Tips_DataFindError); });
}

void openFirstWeek(WindowID window) {
  CarnivalManager::Instance().RequestCarnivalGetInfo([=] {
    if (CarnivalManager::Instance().IsOpen()) UIManager::Instance().OpenUI(window);
  });
}

// Opens the level fund at once if its data are known, and then updates them.
void openFund(WindowID) {
  LevelInvestManager& fund = LevelInvestManager::Instance();
  if (!fund.HasServerData()) return fund.RefreshServerData([] { LevelInvestManager::Instance().OpenPanel(); });
  fund.OpenPanel();
  fund.RefreshServerData([] { EventManager::Dispatcher().PushEvent(EventType::LevelInvest_RefreshTasks); });
}

int64_t nextCardEnd() {
  int64_t next = 0;
  for (const auto card : {MonthCardType::Card, MonthCardType::Card_Super}) {
    const int64_t end = MonthCardManager::Instance().GetCard(card).EndTime;
    if (MonthCardManager::Instance().IsUnlock(card) && (next == 0 || end < next)) next = end;
  }
  return next;
}

// Each trigger has its own icon.
template <LimitGiftTrigger Trigger>
IconFeature limitedOffer(std::string_view name) {
  return {.name = name,
          .feature = SystemType::PackPush,
          .window = WindowID::LimitGiftPackagePanel,
          .changes = EventType::MainLimitGiftIconUpdate,
          .isOffered =
              [] {
                const LimitGiftItem* gift = LimitGiftManager::Instance().TryGetShowing(Trigger);
                return gift && gift->IsActive();
              },
          .open = [](WindowID window) { UIManager::Instance().OpenUI(window, Trigger); },
          .hops = [] { return true; }};
}

template <class Activity>
IconFeature spending(std::string_view name, WindowID window) {
  return {.name = name,
          .feature = SystemType::None,
          .window = window,
          .isOffered = [] { return Activity::Instance().IsRunning(); },
          .isSummed = true,
          .open = [](WindowID) { UIManager::Instance().OpenUI(Activity::Instance().Panel()); },
          .endsAt = [] { return Activity::Instance().Data->EndTimeStamp; }};
}

const IconFeature features[] = {
    {.name = "FirstPay",
     .feature = SystemType::FirstPayReward,
     .window = WindowID::FirstPayRewardPanel,
     .changes = EventType::MainFirstPayRewardIconUpdate,
     .isOffered = [] { return FirstPayManager::Instance().IsShowEntry(); },
     .isSummed = true,
     .open = openFirstPay,
     .endsAt =
         [] {
           const int left = FirstPayManager::Instance().GetCountdown();
           return left ? GameUtils::TimeMgr::FakeServeUTC() + left : 0;
         },
     .hops = [] { return FirstPayManager::Instance().CanReceive(); },
     .isHigher = true},
    {.name = "MonthCard",
     .feature = SystemType::MonthCard,
     .window = WindowID::MonthCardPanel,
     .changes = EventType::UIMain_MonthCardButton_Update,
     .endsAt = nextCardEnd},
    {.name = "LevelInvest",
     .feature = SystemType::LevelInvest,
     .window = WindowID::LevelInvestPanel,
     .isOffered = [] { return LevelInvestManager::Instance().ShouldShowEntry(); },
     .isSummed = true,
     .open = openFund},
    {.name = "Carnival",
     .feature = SystemType::Carnival7Days,
     .window = WindowID::CarnivalPanel,
     .isOffered = [] { return CarnivalManager::Instance().IsOpen(); },
     .isSummed = true,
     .open = openFirstWeek,
     .endsAt =
         [] {
           const CarnivalManager& week = CarnivalManager::Instance();
           return week.IsTaskTimeOver() ? week.EndTimestamp : week.TaskEndTimestamp;
         },
     .says = [] { return CarnivalManager::Instance().IsTaskTimeOver() ? "Carnival_RewardRemain" : ""; },
     .isHigher = true},
    {.name = "GiftPack",
     .feature = SystemType::DailyPurchase,
     .window = WindowID::MonthGiftPackagePanel,
     .changes = EventType::RefreshMonthGiftPackageRedDto,
     .isSummed = true},
    limitedOffer<LimitGiftTrigger::eUserLevel>("LimitLevel"),
    limitedOffer<LimitGiftTrigger::eLoginTotal>("LimitDays"),
    limitedOffer<LimitGiftTrigger::eBattleLose>("LimitLose"),
    {.name = "Piggy",
     .feature = SystemType::None,
     .window = WindowID::PiggyPurchasePanel,
     .isOffered = [] { return PiggyBankManager::Instance().current.has_value(); },
     .open = [](WindowID window) { UIManager::Instance().OpenUI(window, *PiggyBankManager::Instance().current); },
     .endsAt = [] { return PiggyBankManager::Instance().current->FinishTimeStamp; },
     .says = [] { return PiggyBankManager::Instance().current->IsFull() ? "PiggyTips_Full" : ""; }},
    spending<IapRewardManager>("IapReward", WindowID::IAPRewardPanel),
    spending<AccumulateGemsManager>("AccumulateGems", WindowID::AccumulateGemsPanel),
    {.name = "Task",
     .feature = SystemType::Achievement,
     .window = WindowID::GameAchievementPanel,
     .changes = EventType::MainTaskIcon_RefreshRedDot},
    {.name = "Knapsack",
     .feature = SystemType::None,
     .window = WindowID::KnapsackPanel,
     .changes = EventType::RefreshMainUIKnapsackRedNode},
    {.name = "OfflineEarnings",
     .feature = SystemType::OfflineEarn,
     .window = WindowID::OfflineEarningsUIPanel,
     .changes = EventType::UIMain_OfflineEarnsButton_Update},
    {.name = "Share",
     .feature = SystemType::None,
     .window = WindowID::ShareLinkPanel,
     .isOffered = [] { return !SharePage().empty(); },
     .isSummed = true},
    {.name = "Profile", .feature = SystemType::None, .window = WindowID::PersonalSettingsPanel},
};

bool isOffered(const IconFeature& icon) {
  const bool isOpen = icon.feature == SystemType::None || neighbours().isUnlocked(icon.feature);
  return isOpen && icon.isOffered();
}

AT_START(registerComponent<MainUIFeatureIcon>("MainUIFeatureIcon"));

}  // namespace

bool openFeature(SystemType feature) {
  const auto icon = std::ranges::find(features, feature, &IconFeature::feature);
  if (icon == std::end(features) || !isOffered(*icon)) return false;
  icon->open(icon->window);
  return true;
}

void MainUIFeatureIcon::describe(Fields<MainUIFeatureIcon>& f) {
  f.also<MainUIButtonBase>()
      .need(FIELDS(MainUIFeatureIcon, ShowBtn))
      .maybe(FIELDS(MainUIFeatureIcon, RedCtrl, TimeCountDown, JumpAnim))
      .value(FIELDS(MainUIFeatureIcon, Icon));
}

const IconFeature& MainUIFeatureIcon::Feature() const {
  const auto found = std::ranges::find(features, Icon, &IconFeature::name);
  if (found == std::end(features)) throw std::runtime_error("there is no feature " + Icon);
  return *found;
}

void MainUIFeatureIcon::Init() {
  ShowBtn->onClick = Delegate<>::to<&MainUIFeatureIcon::Open>(this);
  if (RedCtrl) RedCtrl->SetType(RedNodeType::eWarning);
  if (Feature().changes) {
    heard_.add(Feature().changes, [this](const Event& event) {
      OnRefresh(IsShow());
      if (RedCtrl && event.narg() > 0) RedCtrl->SetValue(event.GetInt(0));
    });
  }
}

bool MainUIFeatureIcon::IsShow() { return isOffered(Feature()); }

bool MainUIFeatureIcon::IsShowRedDot() { return Feature().isSummed && waitingBehind(Icon) > 0; }

void MainUIFeatureIcon::OnRefresh(bool shown) {
  if (RedCtrl) RedCtrl->SetValue(shown && waitingBehind(Icon) > 0);
  if (JumpAnim && shown) Feature().hops() ? JumpAnim->play("MainIconJump", {}, 0.8f) : JumpAnim->play("Idle");
  if (!TimeCountDown || !shown) return;
  const auto over = [] { EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh); };
  TimeCountDown->Say(Feature().says());
  TimeCountDown->ShowTimeCountDown(Feature().endsAt(), over);
}

// Some dots appear without an event: the harvest has grown, an advert is ready.
void MainUIFeatureIcon::frame(float) {
  if (!RedCtrl || (sinceLook_ += now().realDt) < 1) return;
  sinceLook_ = 0;
  RedCtrl->SetValue(waitingBehind(Icon) > 0);
}

float MainUIFeatureIcon::GetRectHeight() {
  return Feature().isHigher && TimeCountDown && Feature().endsAt() > 0 ? 155 : 124;
}

void MainUIFeatureIcon::Open() { Feature().open(Feature().window); }

}  // namespace game
