#include "game/ui/main/feature_icons.h"

#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
#include "game/data/rules/hang_up.h"
#include "game/events/event_type.h"
#include "game/net/requests.h"
#include "game/protocol/shop.pb.h"
#include "game/shop/first_pay.h"
#include "game/shop/level_invest.h"
#include "game/shop/month_cards.h"
#include "game/tasks/carnival_manager.h"
#include "game/ui/framework/show_tips.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/ui_neighbours.h"
#include "game/ui/main/feature_places.h"
#include "game/ui/main/main_page.h"

namespace game {

struct IconFeature {
  std::string_view name;
  SystemType feature;  // None: open to everybody
  WindowID window;
  int changes = 0;                            // the event that tells of a new dot
  bool (*isOffered)() = [] { return true; };  // besides the feature being open
  bool (*isMarked)() = [] { return false; };  // with a dot
  bool isSummed = false;                      // that also shows while the column is folded
  void (*open)(WindowID) = [](WindowID window) { UIManager::Instance().OpenUI(window); };
  int64_t (*endsAt)() = [] { return int64_t(0); };  // for the count-down below its name; 0: it has none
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

// What is known of the fund is shown at once, and then brought up to date.
void openFund(WindowID) {
  LevelInvestManager& fund = LevelInvestManager::Instance();
  if (!fund.HasServerData()) return fund.RefreshServerData([] { LevelInvestManager::Instance().OpenPanel(); });
  fund.OpenPanel();
  fund.RefreshServerData([] { EventManager::Dispatcher().PushEvent(EventType::LevelInvest_RefreshTasks); });
}

bool hasCardReward() {
  const MonthCardManager& cards = MonthCardManager::Instance();
  return cards.CanGetReward(MonthCardType::Card) || cards.CanGetReward(MonthCardType::Card_Super);
}

const IconFeature features[] = {
    {.name = "FirstPay",
     .feature = SystemType::FirstPayReward,
     .window = WindowID::FirstPayRewardPanel,
     .changes = EventType::MainFirstPayRewardIconUpdate,
     .isOffered = [] { return FirstPayManager::Instance().IsShowEntry(); },
     .isMarked = [] { return FirstPayManager::Instance().CanReceive(); },
     .isSummed = true,
     .open = openFirstPay},
    {.name = "MonthCard",
     .feature = SystemType::MonthCard,
     .window = WindowID::MonthCardPanel,
     .changes = EventType::UIMain_MonthCardButton_Update,
     .isMarked = hasCardReward},
    {.name = "LevelInvest",
     .feature = SystemType::LevelInvest,
     .window = WindowID::LevelInvestPanel,
     .isOffered = [] { return LevelInvestManager::Instance().ShouldShowEntry(); },
     .isMarked = [] { return PlayerPrefsMgr::LevelInvestRedDot.Get(); },
     .isSummed = true,
     .open = openFund},
    {.name = "Carnival",
     .feature = SystemType::Carnival7Days,
     .window = WindowID::CarnivalPanel,
     .isOffered = [] { return CarnivalManager::Instance().IsOpen(); },
     .isMarked = [] { return CarnivalManager::Instance().HasRedDot(); },
     .isSummed = true,
     .endsAt = [] { return CarnivalManager::Instance().EndTimestamp; }},
    {.name = "Task",
     .feature = SystemType::Achievement,
     .window = WindowID::GameAchievementPanel,
     .changes = EventType::MainTaskIcon_RefreshRedDot,
     .isMarked = [] { return PlayerPrefsMgr::TaskRedDot.Get(); }},
    {.name = "Knapsack", .feature = SystemType::None, .window = WindowID::KnapsackPanel},
    {.name = "OfflineEarnings",
     .feature = SystemType::OfflineEarn,
     .window = WindowID::OfflineEarningsUIPanel,
     .changes = EventType::UIMain_OfflineEarnsButton_Update,
     .isMarked = [] { return HangUpManager::Instance().IsOverTwoHours(); }},
    {.name = "Profile", .feature = SystemType::None, .window = WindowID::PersonalSettingsPanel},
};

constexpr std::pair<SystemType, WindowID> withoutIcon[] = {{SystemType::PackPush, WindowID::LimitGiftPackagePanel},
                                                           {SystemType::MissionBox, WindowID::MissionBoxPanel},
                                                           {SystemType::DailyPurchase, WindowID::MonthGiftPackagePanel},
                                                           {SystemType::DailyMission, WindowID::DailyMissionPanel}};

bool isFeatureBuilt(SystemType feature) {
  feature = GameUtils::UI::GetFeatureHost(feature);
  const auto tab = std::ranges::find(mainTabs, feature, &MainTab::feature);
  if (tab != std::end(mainTabs)) return tab->IsBuilt();
  const auto icon = std::ranges::find(features, feature, &IconFeature::feature);
  if (icon != std::end(features)) return UIManager::IsBuilt(icon->window);
  const auto other = std::ranges::find(withoutIcon, feature, &std::pair<SystemType, WindowID>::first);
  return other == std::end(withoutIcon) || UIManager::IsBuilt(other->second);
}

const bool known = registerComponent<MainUIFeatureIcon>("MainUIFeatureIcon");
const bool served = (uiNeighbours().isFeatureBuilt = isFeatureBuilt, true);

}  // namespace

void MainUIFeatureIcon::describe(Fields<MainUIFeatureIcon>& f) {
  f.also<MainUIButtonBase>()
      .need(FIELDS(MainUIFeatureIcon, ShowBtn))
      .maybe(FIELDS(MainUIFeatureIcon, RedCtrl, TimeCountDown))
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
  if (!Feature().changes) return;
  EventManager::Dispatcher().AddReceiver(Feature().changes, EventDelegate::to<&MainUIFeatureIcon::OnChange>(this));
}

void MainUIFeatureIcon::DeInit() {
  if (!Feature().changes) return;
  EventManager::Dispatcher().RemoveReceiver(Feature().changes, EventDelegate::to<&MainUIFeatureIcon::OnChange>(this));
}

bool MainUIFeatureIcon::IsShow() {
  const IconFeature& mine = Feature();
  const bool isOpen = mine.feature == SystemType::None || neighbours().isUnlocked(mine.feature);
  return isOpen && mine.isOffered() && UIManager::IsBuilt(mine.window);
}

bool MainUIFeatureIcon::IsShowRedDot() { return Feature().isSummed && Feature().isMarked(); }

void MainUIFeatureIcon::OnRefresh(bool shown) {
  if (RedCtrl) RedCtrl->SetValue(shown && Feature().isMarked());
  if (!TimeCountDown || !shown) return;
  const auto over = [] { EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh); };
  TimeCountDown->ShowTimeCountDown(Feature().endsAt(), over);
}

float MainUIFeatureIcon::GetRectHeight() { return TimeCountDown && Feature().endsAt() > 0 ? 155 : 124; }

void MainUIFeatureIcon::Open() { Feature().open(Feature().window); }

}  // namespace game
