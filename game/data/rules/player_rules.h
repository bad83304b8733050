// What the player may do outside battles, and what it costs: money and power, chests, trials.
//
// These functions read the player's record and the tables. If a row is missing, they log it and return a default.
#pragma once

#include <vector>

#include "game/data/item_data.h"

namespace game {
namespace VornethOutside {

int GetUserLevel();
void ApplyRewards(const std::vector<ItemData>& rewards);  // diamonds, gold and power; the server adds the rest

namespace Currency {

int GetGold();
int GetDiamond();
int GetPower();
bool AddGold(int delta);  // false if there isn't enough
bool AddDiamond(int delta);
void SetPower(int value);
int GetPowerBuyLeft();  // how often power can still be bought today …
int GetPowerBuyCost();  // … and for how many diamonds
void ConsumeVitality(int amount);

}  // namespace Currency

namespace OfflineEarn {
int GetOfflineItemEarningsTime();  // seconds between two finds in the current chapter
}

// Chests along a chapter unlock with its waves, the last one when the chapter is cleared.
namespace MissionBoxRules {

bool IsLastBoxOfChapter(int id);
bool CanOpenBox(int id);
int CountOpenableBoxes();  // not counting those that are open already

}  // namespace MissionBoxRules

namespace Challenge {

bool IsUnlock(int id);
bool IsFinished(int id);
bool IsChallengeRewarded(int id);

}  // namespace Challenge
}  // namespace VornethOutside

struct ChallengePageData {  // the trials of one chapter
  int MissionID = 0;
  std::vector<int> ChallengeIds;
  bool HasClaimable() const;
  bool AllFinished() const;
};

}  // namespace game
