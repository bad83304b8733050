// The upper edge of a battle: gold, grumblers beaten, time and the pause button. Also what goes over the whole screen
// for a moment: the flash of a firecracker and the warning of a wave. And the rim that reddens when the hero has little
// health left.
#pragma once

#include "engine/anim/clips.h"
#include "game/battle/core/player_state.h"
#include "game/events/event_dispatcher.h"
#include "game/ui/framework/ui_base.h"
#include "game/ui/widgets/button_ctrl.h"

namespace game {

enum class DamageSource;

class BattleUICtrl : public UIBase {
 public:
  static void describe(Fields<BattleUICtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnUpdate() override;
  void OnClose() override;

  void UpdateTime(float seconds);

 private:
  void Listen(bool on);
  void OnGoldChange(const EventArgs&);
  void OnScreenBomb(const EventArgs&) { FlashBombAnimator->play("FlashBomb"); }
  void OnFlushNotice(const EventArgs& args);
  void OnShowGamePause(const Event&);
  void StepGold(float dt);
  void OnDamaged(DamageSource, float damage);
  void ShowDanger(float dt);
  void ShowGold(int gold);

  Ref<Clips> Animator, GoldAnimator, FlashBombAnimator, WarningAnimator;
  Ref<Text> Text_Gold, Text_Time, Text_EnemyKill, Text_Warning;
  Ref<ButtonCtrl> ButtonPause;
  Ref<Image> Rim;
  float MaxChangeTime = 0.5f;  // seconds that the gold takes to count up
  int MaxChangeValue = 600;    // what is less is shown at once

  int gold_ = 0, kills_ = 0, second_ = -1;  // as shown
  struct Count {
    int from, to;
    float time, seconds;
  };
  std::optional<Count> count_;
  float jolt_ = 0;  // of the rim, by the last heavy hit
};

}  // namespace game
