/*
 * Looks up an action by its name and runs it, to open or refresh the battle guide panel or to
 * scroll the shop.
 */
#include "game/features/guide/guide_actions.h"

#include <string_view>

#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/guide/guide_manager.h"
#include "game/framework/glog.h"
#include "game/panels/ui_manager.h"

namespace game {

namespace {

void openBattleGuide() {
  if (!UIManager::Instance().TryGetUI(WindowID::GuideFirstBattleUIPanel)) {
    UIManager::Instance().OpenUI(WindowID::GuideFirstBattleUIPanel);
  }
}

// Only a panel that is already open gets the refresh event; otherwise opening it is enough.
void showInBattleGuide() {
  if (!UIManager::Instance().TryGetUI(WindowID::GuideFirstBattleUIPanel)) return openBattleGuide();
  EventManager::Dispatcher().PushEvent(EventType::Guide_RefreshUI);
}

void scrollToDiamondBoxes() {
  EventManager::Dispatcher().PushEvent(EventType::GotoShop, "ShopDiamondBoxPanel");
  GuideManager::Instance().ShowGuidePanel();
}

// Names are compared exactly, so they must match the guide table letter for letter, including its
// spelling.
const struct {
  std::string_view name;
  void (*run)();
} actions[] = {{"GameIn_JoyGuide", openBattleGuide},
               {"GameIn_SkillGuide", showInBattleGuide},
               {"MainUI_Shop_ScrollToDiamon", scrollToDiamondBoxes}};

}  // namespace

void DoGuideAction(const std::string& name) {
  for (const auto& action : actions) {
    if (action.name == name) return action.run();
  }
  // An unknown name is logged and the step's action does nothing.
  GLog::LogError("[Guide] there is no action {0}", name);
}

}  // namespace game
