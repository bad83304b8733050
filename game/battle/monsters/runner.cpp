// Elites that walk like the others, but now and then break into a run: Old Spike, Grand Wobble, Bosun Pearl and
// Overtime.
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/monsters/monster_controller.h"
#include "game/tables/entity.h"

namespace game {

namespace {

// Switches between two states, Move and Charge, which OnInit builds together with the actions that
// run on entering, updating and leaving them. Both walk with the same step function and differ in
// speed ratio, animation speed and dust. Each state's timer is reset on entry and, once past its
// limit, changes to the other state. Without a Duration parameter the monster stays in Move.
class Runner : public MonsterController {
  enum { Move = 2, Charge = 3 };

  int GetDefaultStateID() const override { return Move; }

  void OnInit() override {
    const bool follows = behaviourType_ == EntityBehaviourType::EnemyFollow;
    const vec2 heading = HeadingOf(behaviourType_, position(), battle().player->Position);
    // Moves, then faces the way it moved. The heading was fixed in OnInit, so a monster that does
    // not follow keeps its first direction. Captured by value, because it runs long after OnInit
    // has returned.
    const auto step = [=, this](float deltaTime, float ratio) {
      Face(follows ? DOMoveFollowPlayer(deltaTime, ratio) : DOMoveDirection(heading, deltaTime, ratio));
    };
    const bool charges = row().ControllerParam.has("Duration");
    const float interval = charges ? float(GetParam("Interval")) : 0;
    const float duration = charges ? float(GetParam("Duration")) : 0;
    // Caps the run at SpeedMax: with SpeedRatio 3, SpeedMax 8 and MoveSpeed 4 the ratio is min(3,
    // 8 / 4) = 2.
    const float ratio =
        charges ? std::min(float(GetParam("SpeedRatio")), float(GetParam("SpeedMax")) / row().MoveSpeed) : 1;

    State& move = CreateState(Move);
    move.AddEnterAction([this, &move] {
      move.Timer = 0;
      SetAnimationSpeed(1);
      PlayAnimation("Move", true);
    });
    move.AddUpdateAction([=, this, &move](float deltaTime) {
      step(deltaTime, 1);
      if (charges && (move.Timer += deltaTime) > interval) ChangeState(Charge);
    });
    State& charge = CreateState(Charge);
    charge.AddEnterAction([=, this, &charge] {
      charge.Timer = 0;
      SetAnimationSpeed(ratio);
      showDust();
    });
    charge.AddUpdateAction([=, this, &charge](float deltaTime) {
      step(deltaTime, ratio);
      if ((charge.Timer += deltaTime) > duration) ChangeState(Move);
    });
    // The handle is cleared as it is handed over, so an old one is not ended again after a later
    // run. It is 0 if showDust showed nothing.
    charge.AddExitAction([this] { battle().view.EndFx(std::exchange(dust_, 0)); });
  }

  void showDust() {
    constexpr int ChargeFxId = 1064;
    const JsonObject& params = row().ControllerParam;
    if (params.whole("ShowFx") <= 0) return;
    const FxPlace place = CsvAssistant::GetFxOffsetPosAndScale(row());
    dust_ = battle().view.ShowFx({.id = ChargeFxId,
                                  .at = {place.position.x, place.position.z},
                                  .scale = place.scale.x * float(params.number("Scale", 1)),
                                  .on = data().Index});
  }

  FxHandle dust_ = 0;
};
AT_START(registerController<Runner>(10001, "Death Move"));

}  // namespace

}  // namespace game
