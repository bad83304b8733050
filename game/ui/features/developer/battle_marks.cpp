// Marks in the arena for debugging battles, switched on in the developers' panel: where the hero aims, obstacles, and
// monsters that are stuck.
#include <deque>

#include "engine/app/routine.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/battle/util/math_vek.h"
#include "game/data/player_prefs.h"
#include "game/framework/app_build_config.h"
#include "game/framework/services.h"
#include "game/ui/features/developer/debug_rows.h"

namespace game {

namespace {

constexpr float Look = 0.25f;  // seconds between updates

class Marks {
 public:
  void Show(Battle& battle) {
    view_ = &battle.view;
    if (PlayerPrefsMgr::ShowAimDebug.Get()) ShowAim(battle);
    // Trimmed after ShowAim has added the newest box, so by default at most 10 stay, about 2.5
    // seconds of aiming. With the setting off the limit is 0, which clears them. A negative window
    // would turn into a huge size_t here, so it must not fall below 0.
    End(aims_, PlayerPrefsMgr::ShowAimDebug.Get() ? size_t(AimSampleWindow()) : 0);
    End(obstacles_, 0);
    if (PlayerPrefsMgr::ShowBlockDebug.Get()) ShowObstacles(battle), ShowStuck(battle);
  }

 private:
  void End(std::deque<FxHandle>& marks, size_t butLast) {
    for (; marks.size() > butLast; marks.pop_front()) view_->EndFx(marks.front());
  }
  FxHandle Box(vec2 from, vec2 size, float angle = 0) {
    return view_->ShowWarningBox({.at = from, .start = size, .finish = size, .angle = angle, .seconds = Look});
  }

  void ShowAim(const Battle& battle) {
    const vec2 from = battle.player->Position, way = battle.go->NearestEnemyPos.value_or(from) - from;
    // Without an enemy, way is zero and no box is added. An enemy 1 unit away still gets a box 3
    // long; one 8 units away gets a box 8 long.
    if (way != vec2(0)) aims_.push_back(Box(from, {0.1f, std::max(glm::length(way), 3.f)}, MathVek::GetAngle(way)));
  }
  void ShowObstacles(const Battle& battle) {  // the outlines that monsters walk around
    for (const auto& [at, half, radius] : battle.map->ground.blocks) {
      if (radius > 0) view_->ShowWarningCircle(at, radius, Look);
      // The box is placed by the middle of an edge, not by its centre: a block at (4, 6) with half
      // (1, 2) gives a box at (4, 4) with size (2, 4).
      if (radius == 0) obstacles_.push_back(Box(at - vec2(0, half.y), 2.f * half));
    }
  }
  void ShowStuck(const Battle& battle) {
    constexpr int Patience = 4;  // number of updates
    battle.go->EachAlive([&](const EntityGoData& one) {
      Stand& last = stands_[size_t(one.Index)];
      const vec2 at = one.Position();
      // The entity is compared too, so a newcomer in the same slot starts again at 0. The distance
      // is taken from the previous update, so a creep of less than 0.05 per update counts as
      // standing; four such updates, one second, bring the circle.
      const bool stays = last.who == one.Entity && glm::distance(last.at, at) < 0.05f;
      last = {one.Entity, at, stays ? last.looks + 1 : 0};
      if (one.Index != battle.player->PlayerGoIndex && last.looks >= Patience) view_->ShowWarningCircle(at, 1, Look);
    });
  }

  struct Stand {
    ecs::Entity who;
    vec2 at{0};
    int looks = 0;  // updates without movement
  };
  std::vector<Stand> stands_ = std::vector<Stand>(GoManager::MAX);
  std::deque<FxHandle> aims_, obstacles_;
  BattleView* view_ = nullptr;
};

Routine keepMarking() {
  Marks marks;
  for (;; co_await seconds(Look)) {
    if (BattleManager::State() == BattleState::InGame) marks.Show(*BattleManager::Current());
  }
}

void beginMarking() {
  static Run marking;
  marking.stop();  // this is called again when the player's data are reloaded
  if (AppBuildConfig::IsDebugBuild()) marking = start(keepMarking());
}
AT_START(services().dataRead += Delegate<>::to<&beginMarking>());

}  // namespace

int& AimSampleWindow() {
  // Handed out by reference, so a change from the panel applies at the next update. It is not
  // stored: a new run starts at 10 again.
  static int looks = 10;
  return looks;
}

}  // namespace game
