// Steers the hero with the joystick.
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/player_state.h"
#include "game/features/guide/guide_manager.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/joy.h"

namespace game {

namespace {

constexpr const char* GuideStick = "InGame_Joy";

// Outside a battle BattleManager::Current() gives null and the input is dropped, so a touch that
// comes too early or too late does nothing.
void move(vec2 way) {
  if (Battle* battle = BattleManager::Current()) battle->player->MoveInput = way;
}

class JoystickCtrl : public UIBase {
 public:
  static void describe(Fields<JoystickCtrl>& f) { f.also<UIBase>().need(FIELDS(JoystickCtrl, Joy_)); }
  void OnShow() override {
    const auto steer = [](const JoyData& stick) { move(stick.direction); };
    hearWhileOpen(Joy_->On_JoyTouchStart, steer);
    hearWhileOpen(Joy_->On_JoyTouching, steer);
    // MoveInput keeps what was last written to it, so the release has to write zero, or the last
    // direction would stay.
    hearWhileOpen(Joy_->On_JoyTouchEnd, [](auto&) { move(vec2(0)); });
    GuideManager::Instance().PointAt(GuideStick, &Joy_->object());
  }
  // Takes back the name that OnShow gave to the guide.
  void OnClose() override { GuideManager::Instance().PointAt(GuideStick, nullptr); }

 private:
  Ref<Joy> Joy_;
};

AT_START(registerComponent<JoystickCtrl>("JoystickCtrl"));

}  // namespace
}  // namespace game
