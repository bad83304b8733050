// Steers the hero with the joystick.
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/player_state.h"
#include "game/features/guide/guide_manager.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/joy.h"

namespace game {

namespace {

constexpr const char* GuideStick = "InGame_Joy";

void move(vec2 way) {
  if (Battle* battle = BattleManager::Current()) battle->player->MoveInput = way;
}

class JoystickCtrl : public UIBase {
 public:
  static void describe(Fields<JoystickCtrl>& f) { f.also<UIBase>().need(FIELDS(JoystickCtrl, Joy_)); }
  void OnShow() override {
    Listen(true);
    GuideManager::Instance().PointAt(GuideStick, &Joy_->object());
  }
  void OnClose() override {
    Listen(false);
    GuideManager::Instance().PointAt(GuideStick, nullptr);
  }

 private:
  void Listen(bool on) {
    const auto steer = Delegate<const JoyData&>::to<&JoystickCtrl::Steer>(this);
    const auto stop = Delegate<const JoyData&>::to<&JoystickCtrl::Stop>(this);
    for (Calls<const JoyData&>* moves : {&Joy_->On_JoyTouchStart, &Joy_->On_JoyTouching}) {
      on ? * moves += steer : * moves -= steer;
    }
    on ? Joy_->On_JoyTouchEnd += stop : Joy_->On_JoyTouchEnd -= stop;
  }

  void Steer(const JoyData& stick) { move(stick.direction); }
  void Stop(const JoyData&) { move(vec2(0)); }

  Ref<Joy> Joy_;
};

AT_START(registerComponent<JoystickCtrl>("JoystickCtrl"));

}  // namespace
}  // namespace game
