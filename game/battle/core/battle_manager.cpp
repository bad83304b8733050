#include "game/battle/core/battle_manager.h"

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "game/framework/glog.h"

namespace game::BattleManager {

static std::unique_ptr<BattleView> shown;
static std::unique_ptr<Battle> current;

static void step(float dt) { current->Update(dt); }
static void drop() {  // also when the game is left in the middle of one
  unhang(Stage::Update, Delegate<float>::to<&step>());
  onQuit -= Delegate<>::to<&drop>();
  current.reset();
  shown.reset();
}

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
  onQuit += Delegate<>::to<&drop>();
}

void FinishBattle() {
  if (State() != BattleState::GameOver) {
    GLog::LogError("GameState Change Error:Game Finish");
    return;
  }
  drop();
}

}  // namespace game::BattleManager
