#include "game/ui/battle/joystick_ctrl.h"

#include "game/battle/core/battle_manager.h"
#include "game/battle/core/player_state.h"
#include "game/ui/framework/ui_neighbours.h"

namespace game {

namespace {

constexpr const char* GuideStick = "InGame_Joy";

void move(vec2 way) {
  if (Battle* battle = BattleManager::Current()) battle->player->MoveInput = way;
}

const bool known = registerComponent<JoystickCtrl>("JoystickCtrl");

}  // namespace

void JoystickCtrl::OnShow() {
  Listen(true);
  uiNeighbours().guideTarget(GuideStick, &Joy_->object());
}

void JoystickCtrl::OnClose() {
  Listen(false);
  uiNeighbours().guideTarget(GuideStick, nullptr);
}

void JoystickCtrl::Listen(bool on) {
  const auto steer = Delegate<const JoyData&>::to<&JoystickCtrl::Steer>(this);
  const auto stop = Delegate<const JoyData&>::to<&JoystickCtrl::Stop>(this);
  for (Calls<const JoyData&>* moves : {&Joy_->On_JoyTouchStart, &Joy_->On_JoyTouching}) {
    on ? * moves += steer : * moves -= steer;
  }
  on ? Joy_->On_JoyTouchEnd += stop : Joy_->On_JoyTouchEnd -= stop;
}

void JoystickCtrl::Steer(const JoyData& stick) { move(stick.direction); }
void JoystickCtrl::Stop(const JoyData&) { move(vec2(0)); }

}  // namespace game
