// What the scripted player can do about battles:
//
//   battle 3     # that chapter, from the main screen; the next line begins when the hero can move
//   resume       # the battle that was cut short
//   leave        # back to the main screen
#include "engine/app/script.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/session/game_mode_data.h"
#include "game/data/battle_data.h"
#include "game/flow/game_logic_manager.h"
#include "game/framework/vek_game.h"
#include "game/ui/framework/ui_screen_util.h"

namespace game {

namespace {

bool isHome() { return GameLogicManager::Instance().GetCurrentState() == GameLogicState::Outside; }
bool isInGame() { return BattleManager::State() == BattleState::InGame; }

Routine battle(int chapter) {
  co_await until(&isHome);
  GameModeData::SetMode(GameMode::MainMission, chapter);
  UIScreenUtil::PlayTransition(GameModeData::EnterBattle);
  co_await until(&isInGame);
}

Routine resume() {
  co_await until(&isHome);
  if (!VekGame::BattleData()->CanResume()) throw std::runtime_error("no battle was cut short");
  GameModeData::ResumeBattle();
  UIScreenUtil::PlayTransition(GameModeData::EnterBattle);
  co_await until(&isInGame);
}

Routine leave() {
  GameModeData::LeaveBattle();
  co_await until(&isHome);
}

const bool known = word("battle", battle) && word("resume", resume) && word("leave", leave);

}  // namespace
}  // namespace game
