// Talents: two series of permanent upgrades, each learned strictly in order.
//
// What is learned is one number for each series, the id of the last one; the server raises it. Ordinary talents have
// the ids 1001 to 1999 and cost gold, great ones lie above 2000 and cost strands.
#pragma once

#include <functional>
#include <vector>

namespace Proto::Talent {
class TalentUpgradeResponse;
}

namespace game {

struct TalentRow;

enum class TalentState { Invalid, Lock, Unlock };  // not in reach, the next one, learned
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
  int LevelLimit() const;  // of the account
  int GoldCost() const;
  int StoneCost() const;
  bool IsOrdinary() const;
  bool IsAdvanced() const;
  TalentState GetState() const;
  bool CanBuy() const;  // now: it is the next one, and there is enough of everything
};

struct TalentLevelGroup {  // a row of the tree
  int Level;
  std::vector<const TalentItemData*> OrdinaryTalents;
  const TalentItemData* AdvancedTalent = nullptr;
  float Progress = 0;  // the page's own
};

namespace VornethOutside::TalentRules {

void Init();  // from the table, again when that was read anew

const std::vector<TalentItemData>& Talents();  // in table order
std::vector<TalentLevelGroup>& LevelGroups();
const TalentItemData* GetTalent(int id);
TalentLevelGroup* GetLevelGroup(int level);  // none for a level without talents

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

void ApplyProgress(uint32_t ordinary, uint32_t advanced);  // of a login's or an upgrade's answer
void RequestTalentUnlock(bool isBig, std::function<void(const Proto::Talent::TalentUpgradeResponse&)> onSuccess,
                         std::function<void(int code)> onError);

}  // namespace VornethOutside::TalentRules
}  // namespace game
