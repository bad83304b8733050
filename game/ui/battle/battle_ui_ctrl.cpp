// The top of the screen in a battle: gold, defeated grumblers, time and the pause button. Also effects for the whole
// screen: the flash of a firecracker, and the warning before a wave.
#include "engine/anim/clips.h"
#include "engine/anim/sequence.h"
#include "engine/app/frame.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/data/game_data_hub.h"
#include "game/events/event_type.h"
#include "game/framework/times.h"
#include "game/panels/ui_base.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/sound/sound_manager.h"
#include "game/ui/battle/running_battle.h"

namespace game {

namespace {

constexpr const char* NoticeTweens = "BattlePanelTween";
constexpr int WarningSound = 27;

// The values are used as they are: OnFlushNotice compares its argument with them and appends it to
// a text key.
enum Notice { Crowd = 1, Boss = 2 };  // announced waves; texts use the same numbers

class BattleUICtrl : public UIBase {
 public:
  static void describe(Fields<BattleUICtrl>& f) {
    f.also<UIBase>()
        .need(FIELDS(BattleUICtrl, Animator, GoldAnimator, FlashBombAnimator, WarningAnimator, Text_Gold, Text_Time,
                     Text_EnemyKill, Text_Warning, ButtonPause))
        .value(FIELDS(BattleUICtrl, MaxChangeTime, MaxChangeValue));
  }
  void OnInit() override { ButtonPause->onClick = Delegate<>::to<&BattleUICtrl::OnShowGamePause>(this); }
  void OnShow() override {
    const Battle& battle = runningBattle();
    // Drops a count left from an earlier showing, which would otherwise overwrite the new total at
    // the next update.
    count_.reset();
    ShowGold(battle.rewards->GetGoldTotal());
    kills_ = battle.killCount;
    Text_EnemyKill->set(std::to_string(kills_));
    UpdateTime(0);
    Animator->play("Show");
    WarningAnimator->play("Enter");
    // A "Finish" still waiting from an earlier notice would otherwise play in this showing.
    killTweens(NoticeTweens);
    Listen();
  }
  void OnUpdate() override {
    const Battle& battle = runningBattle();
    StepGold(now().dt);
    UpdateTime(battle.waves->CurrentTime);
    // Skips building the text in frames without a new kill. Steps that must run each frame belong
    // above this line.
    if (battle.killCount == kills_) return;
    kills_ = battle.killCount;
    Text_EnemyKill->set(std::to_string(kills_));
  }
  void OnClose() override { killTweens(NoticeTweens); }

 private:
  // A running change of the displayed gold. time is the part of seconds that has passed; with
  // seconds at 0, the next update shows the final total.
  struct Count {
    int from, to;
    float time, seconds;
  };

  void Listen() {
    Battle& battle = runningBattle();
    hearWhileOpen(battle.listener, "InGame_Event_GoldChange", [this](auto&) { OnGoldChange(); });
    hearWhileOpen(battle.listener, "InGame_Event_ScreenBombExplosion",
                  [this](auto&) { FlashBombAnimator->play("FlashBomb"); });
    hearWhileOpen(battle.listener, "InGame_Event_FlushNotice", [this](auto& args) { OnFlushNotice(args.GetInt(0)); });
    hearWhileOpen(EventType::ShowGamePause, [this](auto&) { OnShowGamePause(); });
  }

  void UpdateTime(float seconds) {
    // Sets the text only when the whole second changes: 59.2 and 59.9 both count as 59. As second_
    // starts at -1, the first call always gets through.
    if (int(seconds) == second_) return;
    second_ = int(seconds);
    Text_Time->set(Utils::GetSecond2String(second_));
  }

  // ---- gold

  void ShowGold(int gold) {
    gold_ = gold;
    Text_Gold->set(std::to_string(gold));
  }

  void OnGoldChange() {
    const int gold = runningBattle().rewards->GetGoldTotal();
    const bool isMuch = gold - gold_ >= MaxChangeValue;
    if (gold > gold_) GoldAnimator->play("Change");
    // Starts from the displayed number, not from the last total, so a change during a count goes
    // on without a jump. A loss is never "much" and appears at the next update.
    count_ = {gold_, gold, 0, isMuch ? MaxChangeTime : 0};
  }

  void StepGold(float dt) {
    if (!count_) return;
    count_->time += dt;
    if (count_->time < count_->seconds) {
      // From 100 to 900 in 0.5 seconds, 0.125 seconds show 100 + 800 * 0.125 / 0.5 = 300. The
      // condition above also keeps seconds = 0 out of this division.
      return ShowGold(count_->from + int(float(count_->to - count_->from) * count_->time / count_->seconds));
    }
    ShowGold(count_->to);
    count_.reset();
  }

  // ---- announcements

  void OnFlushNotice(int notice) {
    if (notice != Crowd && notice != Boss) return;
    SoundManager::Instance().PlayUI(WarningSound);
    // Cancels the "Finish" of the previous notice, which would cut this one short.
    killTweens(NoticeTweens);
    Text_Warning->setKey("Warning" + std::to_string(notice));
    WarningAnimator->play("Warning");
    const auto leave = Delegate<>::with(this, [this] { WarningAnimator->play("Finish"); });
    // The id lets the next notice, OnShow and OnClose cancel the waiting call. A Boss warning
    // leaves after 3, a Crowd warning after 5.
    sequence().wait(notice == Boss ? 3 : 5).call(leave).id(NoticeTweens);
  }

  // ---- pause

  // Once the battle is decided, the player can't leave it any more: its result is on the way.
  void OnShowGamePause() {
    // Both the button and the ShowGamePause event lead here. While the game is paused already,
    // neither opens the panel again.
    if (!GameDataHub::IsPaused() && runningBattle().isInGame()) {
      UIManager::Instance().OpenUI(WindowID::InGamePause);
    }
  }

  Ref<Clips> Animator, GoldAnimator, FlashBombAnimator, WarningAnimator;
  Ref<Text> Text_Gold, Text_Time, Text_EnemyKill, Text_Warning;
  Ref<ButtonCtrl> ButtonPause;
  float MaxChangeTime = 0.5f;  // seconds in which the gold counts up
  int MaxChangeValue = 600;    // smaller changes are shown at once

  int gold_ = 0, kills_ = 0, second_ = -1;  // the displayed values
  std::optional<Count> count_;
};

// The class is in an unnamed namespace, so other files can't refer to it by type; it is registered
// under this text instead.
AT_START(registerComponent<BattleUICtrl>("BattleUICtrl"));

}  // namespace
}  // namespace game
