// Where to find what is remembered of the player. None as long as the data have not been loaded.
#pragma once

namespace game {

class GameDataBattle;
class GameDataUser;

namespace VekGame {

GameDataUser* User();          // the player's record
GameDataBattle* BattleData();  // what a broken-off battle needs to go on

}  // namespace VekGame
}  // namespace game
