// Access to the player's stored data. Null until the data have been loaded.
#pragma once

namespace game {

class GameDataBattle;
class GameDataUser;

namespace VekGame {

GameDataUser* User();          // the player's record
GameDataBattle* BattleData();  // what is needed to resume a battle

}  // namespace VekGame
}  // namespace game
