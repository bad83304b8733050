#include "game/ui/main/app_link.h"

#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/shop/store.h"
#include "game/framework/app_link_monitor.h"
#include "game/panels/show_tips.h"
#include "game/ui/main/feature_icons.h"
#include "game/ui/main/main_entry_flow.h"
#include "game/ui/main/main_page.h"

namespace game::AppLinkManager {

namespace {

struct AppLinkTarget {
  std::string_view path;
  std::optional<MainPageIndex> page;
  SystemType feature = SystemType::None;  // for features with an icon instead of a page
  bool isNewestChapter = false;
};

constexpr AppLinkTarget targets[] = {
    {"/link/home", MainPageIndex::eBattle},
    {"/link/maxChapter", MainPageIndex::eBattle, SystemType::None, true},
    {"/link/equipPanel", MainPageIndex::eEquip},
    {"/link/challengePanel", MainPageIndex::eChallenge},
    {"/link/talentPanel", MainPageIndex::eTalent},
    {"/link/shopPanel", MainPageIndex::eShop},
    {"/link/fesCarnivalPanel", {}, SystemType::Carnival7Days},
    {"/link/firstPayPanel", {}, SystemType::FirstPayReward},
    {"/link/levelInvestPanel", {}, SystemType::LevelInvest},
};

const AppLinkTarget* pending = nullptr;

void onTarget(const AppLinkResult& link) { SetLinkTarget(link.path); }

}  // namespace

void Init() {
  ClearLinkTarget();
  for (const AppLinkTarget& target : targets) {
    AppLinkMonitor::AddListener(std::string(target.path), AppLinkMonitor::Action::to<&onTarget>());
  }
  AppLinkMonitor::Init();
}

void SetLinkTarget(std::string_view path) {
  const auto* found = std::ranges::find(targets, path, &AppLinkTarget::path);
  if (found != std::end(targets)) pending = found;
}
std::string_view GetLinkTarget() { return pending ? pending->path : ""; }
void ClearLinkTarget() { pending = nullptr; }

void DispatchDeepLink() {
  const AppLinkTarget* target = std::exchange(pending, nullptr);
  if (!target) return;
  if (!target->page) {
    const bool isSold = target->feature != SystemType::Carnival7Days;  // hidden where there is no store
    if (!openFeature(target->feature) && (!isSold || hasStore())) MainEntryFlow::CheckUnlockWithTip(target->feature);
    return;
  }
  const MainTab& tab = mainTabs[int(*target->page)];
  if (!tab.IsOpen()) return GameUtils::Tips::ShowTipsInfo(tab.LockText());
  const int chapter = target->isNewestChapter ? VekGame::User()->MissionInfo.GetCurChapter() : 0;
  EventManager::Dispatcher().PushEvent(EventType::UIMain_DeepLinkJumpToIndex, int(*target->page), chapter);
}

}  // namespace game::AppLinkManager
