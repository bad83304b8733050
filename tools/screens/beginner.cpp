// Lets a simulated beginner fight in front of the camera, so that pictures show typical battles:
//
//   beginner 4.5   from now on it steers and chooses in all battles, with 4.5 times a new player's strength
#include "tools/beginner/beginner.h"

#include <map>

#include "engine/app/script.h"
#include "game/battle/core/player_state.h"
#include "game/battle/stats/stats_registry.h"
#include "game/features/battles/battle_stage.h"
#include "game/features/battles/game_mode_data.h"
#include "game/tables/entity.h"

namespace game {

namespace {

class Watched : public BattleStage {
 public:
  explicit Watched(float strength) : strength_(strength) {}

  void Enter(Battle& battle) override {
    BattleStage::Enter(battle);
    beginner_.Sit(battle);
    const EntityRow& wick = *battle.player->Row;
    battle.stats->AddPlayerModifier(StatsGroup::Ap, wick.Ap * (strength_ - 1));
    battle.stats->AddPlayerModifier(StatsGroup::MaxHp, wick.MaxHp * (strength_ - 1));
  }
  void Step(float dt) override {
    BattleStage::Step(dt);
    if (dt > 0) beginner_.Play();
  }

  FxHandle ShowWarningCircle(vec2 at, float size, float seconds) override {
    return both(BattleStage::ShowWarningCircle(at, size, seconds), eyes().ShowWarningCircle(at, size, seconds));
  }
  FxHandle ShowWarningBox(const WarningBox& box) override {
    return both(BattleStage::ShowWarningBox(box), eyes().ShowWarningBox(box));
  }
  void TurnWarningBox(FxHandle box, vec2 at, float angle) override {
    BattleStage::TurnWarningBox(box, at, angle);
    eyes().TurnWarningBox(seen_[box], at, angle);
  }
  void EndFx(FxHandle fx) override {
    BattleStage::EndFx(fx);
    if (const auto known = seen_.extract(fx)) eyes().EndFx(known.mapped());
  }
  void OpenSkillChoice() override { eyes().OpenSkillChoice(); }
  void OpenLottery(const LotteryPanelData& present) override { eyes().OpenLottery(present); }

 private:
  BattleView& eyes() { return beginner_; }
  FxHandle both(FxHandle shown, FxHandle seen) {
    seen_[shown] = seen;
    return shown;
  }

  const float strength_;
  Beginner beginner_;
  std::map<FxHandle, FxHandle> seen_;  // the beginner's handles, by those of the stage
};

Routine beginner(float strength) {
  battleNeighbours().openBuyRebornDialog = {};  // declines to revive
  battleNeighbours().view = [strength] { return std::make_unique<Watched>(strength); };
  co_return;
}

AT_START(word("beginner", beginner));

}  // namespace
}  // namespace game
