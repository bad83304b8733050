// Screens that players can't see yet, since no server provides their data, filled with sample data. The developers'
// panel opens them, and so do scripts:
//
//   sample piggy     # `samples` below lists them
#include <stdexcept>

#include "engine/app/script.h"
#include "engine/scene/object.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/spending.h"
#include "game/features/shop/up_boxes.h"
#include "game/framework/app_build_config.h"
#include "game/panels/ui_manager.h"
#include "game/tables/constants.h"
#include "game/ui/features/notices/billboard.h"
#include "game/ui/features/shop/shop_stack.h"

namespace game {

namespace {

constexpr int Heirloom = 2101;  // a mail from which one heirloom can be chosen
constexpr int LuckyDays = Const::ActivityID::UpBoxID;

// Turns a refused opening into an exception, so a script or the panel reports it instead of
// finishing with "Done".
void open(WindowID window, PanelData data = {}) {
  if (!UIManager::Instance().OpenUI(window, std::move(data))) throw std::runtime_error("it does not open");
}

// Sections that the shop doesn't show yet.
std::vector<const ShopPopItem*> shopSections() {
  static constexpr auto shown = [] { return true; };
  static const ShopPopItem samples[] = {{ShopPopKind::eDefault, "ShopStageDiscount", shown},
                                        {ShopPopKind::eDefault, "ShopOneDiamondBox", shown},
                                        {ShopPopKind::eDefault, "ShopOneGold", shown},
                                        {ShopPopKind::eDefault, "ShopOneDiamond", shown}};
  // The pointers stay valid after the return because the samples are static.
  return {&samples[0], &samples[1], &samples[2], &samples[3]};
}

void openShop() {
  open(WindowID::ShopPop);
  // The panel must be open before its stack can be found, and it needs at least one ShopStack
  // below it, since front is taken without a check. Show is given the function, not a finished
  // list.
  UIManager::Instance().TryGetUI(WindowID::ShopPop)->object().allBelow<ShopStack>().front()->Show(shopSections);
}

void openPiggy(WindowID window) {
  // One set of data serves all three panels. The count of 840 lies between the initial 300 and the
  // maximum of 1200, so the pot is neither new nor full.
  open(window, PiggyBankItemData{.Id = 1,
                                 .CurrentRewardCount = 840,
                                 .IapId = "com.quorvel.kestrune_d3",
                                 .RewardId = 1,
                                 .BaseRewardCount = 300,
                                 .InitRewardCount = 300,
                                 .MaxRewardCount = 1200});
}

void openSpending(SpendingActivity& activity, WindowID window) {
  const int64_t today = GameUtils::TimeMgr::FakeServeUTC();
  using enum IapRewardItemState;
  // Written into the manager's own data before the window opens, and left there after it closes.
  // The activity began a day ago and ends in three days. The states are set by hand to match
  // CurrentIap: 12 has passed the steps 5 and 10, one received and one unlocked, while 20 and 50
  // stay locked. Change them together.
  activity.Data = {.ActivityID = 1,
                   .StartTimeStamp = today - 86400,
                   .EndTimeStamp = today + 3 * 86400,
                   .CurrentIap = 12,
                   .PriceSignal = window == WindowID::AccumulateGemsPanel ? "" : "$",
                   .ItemList = {{1, "5", "", {{1, 60}, {2, 5000}}, eReceived},
                                {2, "10", "", {{1, 120}, {7, 1}}, eUnlocked},
                                {3, "20", "8", {{1, 300}, {7, 2}, {3, 20}}, eLocked},
                                {4, "50", "38", {{1, 800}, {3010404, 1}}, eLocked}}};
  open(window);
}

void beginLuckyDays() {
  const int64_t today = GameUtils::TimeMgr::FakeServeUTC();
  // Replaces the entry for this activity, so repeated calls leave one entry with a fresh period:
  // from a day ago until three days from now. The callers below do this before they open a window
  // or send an event.
  UpBoxDataManager::Instance().UpBoxDataDic[LuckyDays] = {10, 50, today - 86400, today + 3 * 86400, {3010104, 3020104}};
}

void openChargeDays() {
  UIManager& panels = UIManager::Instance();
  // An open panel is used as it is; otherwise it is opened first, because the page is looked up by
  // its path inside the panel.
  if (!panels.TryGetUI(WindowID::MonthGiftPackagePanel)) open(WindowID::MonthGiftPackagePanel);
  panels.TryGetUI(WindowID::MonthGiftPackagePanel)->object().find("Root/View/Page/Days")->setActive(true);
}

// The keys are the words that follow "sample" in a script, and the rows of the developers' panel
// use them too, so a renamed key must be changed in both places. The values are plain function
// pointers, so the lambdas can't capture anything.
const std::map<std::string, void (*)()> samples{
    {"shop", openShop},
    {"piggy", [] { openPiggy(WindowID::PiggyUnlockPanel); }},
    {"piggy-price", [] { openPiggy(WindowID::PiggyPurchasePanel); }},
    {"piggy-breaks", [] { openPiggy(WindowID::PiggyBombPanel); }},
    {"spending", [] { openSpending(IapRewardManager::Instance(), WindowID::IAPRewardPanel); }},
    {"spending-news", [] { openSpending(IapRewardManager::Instance(), WindowID::IapRewardAdPanel); }},
    {"gems", [] { openSpending(AccumulateGemsManager::Instance(), WindowID::AccumulateGemsPanel); }},
    {"gems-news", [] { openSpending(AccumulateGemsManager::Instance(), WindowID::AccumulateGemsAdPanel); }},
    {"lucky",
     [] {
       // The order matters: the data must exist before the shop is told to update, and the update
       // is sent before the jump to the section, so that there is something to jump to.
       beginLuckyDays();
       EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateShopUI);
       EventManager::Dispatcher().PushEvent(EventType::GotoShop, GetUpBoxKind(UpBoxType::eUpBox).section);
     }},
    {"lucky-news", [] { beginLuckyDays(), open(WindowID::ChristmasUpBoxAdsPanel, LuckyDays); }},
    {"lucky-rates", [] { beginLuckyDays(), open(WindowID::BoxRateDetailPanel_New, LuckyDays); }},
    {"days", openChargeDays},
    {"letter",
     [] {
       // The panel's button gives the item with this id first and then runs this sample; a script
       // that runs the sample alone skips that step.
       open(WindowID::GiftPackSelectRewardUIPanel, ItemData{Heirloom, 1, Heirloom});
     }},
    {"news",
     [] {
       open(WindowID::BillboardPanel,
            BillboardData{"https://kestrune.example", "The bandstand plays again on Sunday."});
     }},
};

Routine sample(std::string name) {
  // The word is registered in all builds, so the check has to be made here, when it runs.
  if (!AppBuildConfig::IsDebugBuild()) throw std::runtime_error("this is for developers");
  const auto known = samples.find(name);
  // An unknown name fails with a message, which the panel shows as a tip when the script was
  // started there.
  if (known == samples.end()) throw std::runtime_error("there is no sample " + name);
  known->second();
  co_return;
}

AT_START(word("sample", sample));

}  // namespace
}  // namespace game
