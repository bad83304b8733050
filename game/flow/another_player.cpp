// Forgets everything about a player when another one signs in. The new data arrive right after it.
//
// Managers forget by themselves: see PlayersOwn and onAnotherPlayer in game/framework/singleton.h. Settings say whether
// they belong to the account (game/data/player_prefs.h). Only what needs an order is here. The test AnotherPlayer in
// tests/game/flow/told_test.cpp gives one player a lot, and compares all panels of the next player with a first start.
#include "engine/base/settings.h"
#include "game/data/battle_data.h"
#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/framework/singleton.h"
#include "game/storage/file_mgr.h"
#include "game/ui/main/main_entry_flow.h"

namespace game {

namespace {

void forgetPlayer() {
  MainEntryFlow::Forget();  // first, since a pop-up may store something when it closes
  PlayerPrefsMgr::ResetForAccountChange();
  onAnotherPlayer();

  // The records. The file with the player's id goes last: if this is cut short, the next login does it again.
  VekGame::BattleData()->ClearResume(false);
  VekGame::User()->ResetChildren();
  FileMgr::Instance().Reset([] { settings().flush(); });
}

AT_START(neighbours().forgetPlayer = forgetPlayer);

}  // namespace
}  // namespace game
