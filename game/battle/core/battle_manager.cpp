/*
 * Holds the single battle being played and ties it to the frame loop. EnterGame creates it and
 * registers step and cutShort; drop undoes both, after FinishBattle or when the program quits.
 */
#include "game/battle/core/battle_manager.h"

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "game/battle/core/cheat_flags.h"
#include "game/framework/app_build_config.h"
#include "game/framework/glog.h"

namespace game::BattleManager {

static std::unique_ptr<BattleView> shown;
static std::unique_ptr<Battle> current;
static BattleCheatFlags cheats;

static void step(float dt) { current->Update(dt); }

static void cutShort();

static void drop() {
  // The order matters: the view must leave while the battle is still valid, and the battle must go
  // before the view, because it keeps a reference to it.
  shown->Leave();
  unhang(Phase::Update, Delegate<float>::to<&step>());
  onQuit -= Delegate<>::to<&cutShort>();
  current.reset();
  shown.reset();
}

static void cutShort() {
  current->CutShort();
  drop();
}

Battle* Current() { return current.get(); }
BattleCheatFlags* Cheats() { return current && AppBuildConfig::IsDebugBuild() ? &cheats : nullptr; }
BattleState State() { return current ? current->state() : BattleState::Outside; }

void EnterGame(GameStartData startData, std::unique_ptr<BattleView> view) {
  if (current) {
    constexpr const char* names[] = {"Outside", "EnterGame", "InGame", "GameOver"};
    GLog::LogError("GameState Change Error:EnterGame {0}", names[int(State())]);
    return;
  }
  cheats = {};
  // If the constructor throws, current stays null and nothing has been registered, so another
  // battle can still be entered.
  current = std::make_unique<Battle>(std::move(startData), *view);
  shown = std::move(view);
  hang(Phase::Update, Delegate<float>::to<&step>());
  onQuit += Delegate<>::to<&cutShort>();
}

void FinishBattle() {
  if (State() != BattleState::GameOver) {
    GLog::LogError("GameState Change Error:Game Finish");
    return;
  }
  drop();
}

}  // namespace game::BattleManager
