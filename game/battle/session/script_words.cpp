// What the scripted player can do about battles:
//
//   battle 3     # that chapter; the next line begins when the hero can move
//   resume       # the battle that was cut short
//   leave        # to the main screen
#include "engine/app/script.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/session/game_mode_data.h"
#include "game/data/battle_data.h"
#include "game/framework/vek_game.h"
#include "game/ui/framework/ui_screen_util.h"

namespace game {

namespace {

Routine reach(BattleState state) {
  const auto reached = [=] { return BattleManager::State() == state; };
  co_await until(reached);
}

Routine enter() {
  UIScreenUtil::PlayTransition(GameModeData::EnterBattle);
  return reach(BattleState::InGame);
}

Routine battle(int chapter) {
  GameModeData::SetMode(GameMode::MainMission, chapter);
  return enter();
}

Routine resume() {
  if (!VekGame::BattleData()->CanResume()) throw std::runtime_error("no battle was cut short");
  GameModeData::ResumeBattle();
  return enter();
}

Routine leave() {
  GameModeData::LeaveBattle();
  return reach(BattleState::Outside);
}

const bool known = word("battle", battle) && word("resume", resume) && word("leave", leave);

}  // namespace
}  // namespace game
