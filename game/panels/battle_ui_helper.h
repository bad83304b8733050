// The panels that stand on the screen for as long as a battle lasts.
#pragma once

#include <memory>

#include "game/events/listener.h"
#include "game/panels/ui_manager.h"

namespace game {

namespace BattleUIHelper {

inline std::unique_ptr<Listener> BattleListener;  // tells these panels of each other; none outside a battle
inline int BattleUIFlag = 0;                      // how many panels hold the battle up for a choice

void OpenBattleUI();
void CloseBattleUI();  // and all other panels
void ShowBattleOverlays();
void HideBattleOverlays();
inline void Tell(Listener::Key message) {
  if (BattleListener) BattleListener->Broadcast(message);
}

inline UIBase* Joystick() { return UIManager::Instance().TryGetUI(WindowID::Joystick); }

}  // namespace BattleUIHelper
}  // namespace game
