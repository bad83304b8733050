#include "game/battle/core/battle_manager.h"

#include "engine/app/frame.h"
#include "game/framework/glog.h"

namespace game::BattleManager {

static std::unique_ptr<BattleView> shown;
static std::unique_ptr<Battle> current;

static void step(float dt) { current->Update(dt); }

Battle* Current() { return current.get(); }
BattleState State() { return current ? current->state() : BattleState::Outside; }

void EnterGame(GameStartData startData, std::unique_ptr<BattleView> view) {
  if (current) {
    GLog::LogError("GameState Change Error:EnterGame {0}", int(State()));
    return;
  }
  shown = std::move(view);
  current = std::make_unique<Battle>(std::move(startData), *shown);
  hang(Stage::Update, Delegate<float>::to<&step>());
}

void FinishBattle() {
  if (State() != BattleState::GameOver) {
    GLog::LogError("GameState Change Error:Game Finish");
    return;
  }
  unhang(Stage::Update, Delegate<float>::to<&step>());
  current.reset();
  shown.reset();
}

}  // namespace game::BattleManager
