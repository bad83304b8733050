// The panels that stay open for the whole battle.
#pragma once

#include "game/events/listener.h"
#include "game/panels/ui_manager.h"

namespace game {

namespace BattleUIHelper {

inline Listener BattleListener;  // passes messages between these panels
inline int BattleUIFlag = 0;     // number of panels that stop the battle until a choice is made

void OpenBattleUI();
void ShowBattleOverlays();
void HideBattleOverlays();
inline void Tell(Listener::Key message) { BattleListener.Broadcast(message); }

inline UIBase* Joystick() { return UIManager::Instance().TryGetUI(WindowID::Joystick); }

}  // namespace BattleUIHelper
}  // namespace game
