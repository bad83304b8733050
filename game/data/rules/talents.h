// Talents: two series of permanent upgrades, each learned strictly in order.
//
// Progress is one number for each series: the id of the last talent that was learned. The server raises it. Ordinary
// talents have the ids 1001 to 1999 and cost gold; great ones have ids above 2000 and cost strands.
#pragma once

#include <functional>
#include <vector>

namespace Proto::Talent {
class TalentUpgradeResponse;
}

namespace game {

struct TalentRow;

enum class TalentState { Invalid, Lock, Unlock };  // not reachable yet, the next one, learned
enum class TalentUnlockState {
  CanUnlock,
  CanNotUnlockUserLevelLimit,
  CanNotUnlockNotEnoughGold,
  CanNotUnlockNotEnoughDNA,
  CanNotUnlockLevelJump
};

struct TalentItemData {
  const TalentRow* Row;
  int Index = 0;  // within its series

  int Id() const;
  int LevelLimit() const;  // the account level that it needs
  int GoldCost() const;
  int StoneCost() const;
  bool IsOrdinary() const;
  bool IsAdvanced() const;
  TalentState GetState() const;
  bool CanBuy() const;  // it is the next one, and the player has everything that it costs
};

struct TalentLevelGroup {  // a row of the tree
  int Level;
  std::vector<const TalentItemData*> OrdinaryTalents;
  const TalentItemData* AdvancedTalent = nullptr;
  float Progress = 0;  // set by the page
};

namespace VornethOutside::TalentRules {

void Init();  // call it again when the table was read anew

const std::vector<TalentItemData>& Talents();  // in table order
std::vector<TalentLevelGroup>& LevelGroups();
const TalentItemData* GetTalent(int id);
TalentLevelGroup* GetLevelGroup(int level);  // null for a level without talents

struct Series {  // the ids of a series, and how many there are
  int first = 0, last = 0, count = 0;
};
const Series& Ordinary();
const Series& Advanced();

int GetOrdinaryProgress();
int GetAdvancedProgress();
int GetOrdinaryCount();
int GetAdvancedCount();
int GetProgressOf(int id);

std::vector<const TalentItemData*> GetLearnedTalents();
std::vector<const TalentItemData*> GetLearnedTalents(int advanced, int ordinary);
bool HasEnoughCost(int gold, int stones);
TalentUnlockState CheckUnlock(int id);
bool HasUnlockable();  // the page's red dot
// The next ordinary talents that the player's gold pays for, one after the other.
std::vector<const TalentItemData*> GetPayable();

void ApplyProgress(uint32_t ordinary, uint32_t advanced);  // from the answer to a login or an upgrade
void RequestTalentUnlock(bool isBig, std::function<void(const Proto::Talent::TalentUpgradeResponse&)> onSuccess,
                         std::function<void(int code)> onError);

}  // namespace VornethOutside::TalentRules
}  // namespace game
