// From a screen into a battle and back: which battle is played, by which rules, and how the last one ended.
//
//   GameModeData::SetMode(GameMode::MainMission, 3);
//   VornethNetwork::DoGameStart(GameModeData::Start());
//   UIScreenUtil::PlayBattleTransition([] { GameModeData::EnterBattle(); });     also uncovers the screen
//   …
//   GameModeData::LeaveBattle();
//
// While the battle runs, the data for resuming it are kept on the disk (battle_record.cpp).
#pragma once

#include <memory>

#include "game/battle/core/start_data.h"

namespace game {

class BattleView;

enum class MainPageIndex { eShop, eEquip, eBattle, eChallenge, eTalent, eEnd };  // tabs of the main screen

namespace GameModeData {

// The id is that of a chapter, a trial, or a row of DailyConfig.
void SetMode(GameMode mode, int id);
void ResumeBattle();  // chooses the battle that was cut short; EnterBattle then enters it
void EnterBattle();
void LeaveBattle();  // back to the main screen; gives up a battle that isn't decided

GameStartData& Start();          // of the last battle that was chosen
const GameOverData& Over();      // how it ended
inline int lastChallengeId = 0;  // the last trial that was played; reset it once it has been shown
void Forget();                   // when another player signs in

// Rules of the mode.
bool HasBattleRewards();
MainPageIndex GetReturnTab();

// The next revive in the running battle.
bool CanOfferRevive();
int GetReviveDiamondCost();
int GetReviveCoinCost();
bool AcceptsReviveDiamonds();
bool AcceptsReviveCoins();
bool CanShowReviveAd();

}  // namespace GameModeData

// Functions that a battle needs from subsystems above it. Each owner fills in its function before main().
struct BattleNeighbours {
  ReviveOffer openBuyRebornDialog;                    // none: revives aren't offered
  std::function<std::unique_ptr<BattleView>()> view;  // for automatic players; none: the visible stage

  enum Moment { Chosen, Begins, Over };
  // Analytics. All data are in Start(), Over() and the running battle.
  std::function<void(Moment)> track = [](Moment) {};
};

inline BattleNeighbours& battleNeighbours() {  // constants of other files fill it, so it must exist before them
  static BattleNeighbours only;
  return only;
}

}  // namespace game
