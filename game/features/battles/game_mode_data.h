// From a screen into a battle and back: which battle is to be played, by which rules, and how the last one ended.
//
//   GameModeData::SetMode(GameMode::MainMission, 3);
//   VornethNetwork::DoGameStart(GameModeData::Start());
//   UIScreenUtil::PlayTransition([] { GameModeData::EnterBattle(); });     in it uncovers the screen
//   …
//   GameModeData::LeaveBattle();
//
// While the battle runs, what it takes to go on with it is kept on the disk (battle_record.cpp).
#pragma once

#include <memory>

#include "engine/base/at_start.h"
#include "game/battle/core/start_data.h"

namespace game {

class BattleView;

enum class MainPageIndex { eShop, eEquip, eBattle, eChallenge, eTalent, eEnd };  // tabs of the main screen

namespace GameModeData {

// The id is that of a chapter, of a trial, or of a row of DailyConfig.
void SetMode(GameMode mode, int id);
void ResumeBattle();  // chooses the one that was cut short; the next line enters it
void EnterBattle();
void LeaveBattle();  // to the main screen; gives up what isn't decided

GameStartData& Start();          // of the battle that was chosen last
const GameOverData& Over();      // how it ended
inline int lastChallengeId = 0;  // the trial that was played last; who has shown it sets it back
void Forget();                   // another player signs in, who hasn't lost it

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

// What a battle asks of subsystems that stand above it. Each owner fills in its function with a constant of its own
// .cpp, before main().
struct BattleNeighbours {
  ReviveOffer openBuyRebornDialog;                    // none: nobody sells revives
  std::function<std::unique_ptr<BattleView>()> view;  // for players that are programs; none: the stage that people see

  enum Moment { Chosen, Begins, Over };
  std::function<void(Moment)> track = [](Moment) {};  // analytics; all there is to know stands in Start(), Over() and
                                                      // the running battle
};

inline BattleNeighbours& battleNeighbours() {  // constants of other files fill it, so it has to exist before them
  static BattleNeighbours only;
  return only;
}

}  // namespace game
