// The panels that stand on the screen for as long as a battle lasts.
#pragma once

#include <memory>

#include "game/events/listener.h"
#include "game/ui/framework/ui_manager.h"

namespace game {

class JoystickCtrl;

namespace BattleUIHelper {

inline std::unique_ptr<Listener> BattleListener;  // tells these panels of each other; none outside a battle
inline float IndicatorTopRatio = 0;               // where the edge pointers end, as a share of the screen's height
inline int BattleUIFlag = 0;                      // how many panels hold the battle up for a choice

void OpenBattleUI();
void CloseBattleUI();  // and all other panels
void ShowBattleOverlays();
void HideBattleOverlays();

template <class T = JoystickCtrl>  // a template, so that only who calls it has to know the class
T* Joystick() {
  return UIManager::Instance().TryGetUI<T>(WindowID::Joystick);
}

}  // namespace BattleUIHelper
}  // namespace game
