/*
 * Splits the Talent table into an ordinary and an advanced series, which are learned in order of
 * id, and decides what can be learned next. Init builds the list, the two series and the groups by
 * level; the other functions rely on these, so it has to run first. Progress is a single number
 * per series, the id of the last talent learned. It comes from the server's answer through
 * ApplyProgress, and everything about states and costs is worked out from it.
 */
#include "game/data/rules/talents.h"

#include <algorithm>

#include "game/data/ask.h"
#include "game/data/neighbours.h"
#include "game/data/rules/items.h"
#include "game/data/rules/player_rules.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/framework/saturate.h"
#include "game/protocol/talent.pb.h"
#include "game/tables/talent.h"

namespace game {

using namespace VornethOutside;
using namespace VornethOutside::TalentRules;

static constexpr int FirstAdvanced = 2001, Highest = 2999;

int TalentItemData::Id() const { return Row->Id; }
int TalentItemData::LevelLimit() const { return Row->LevelLimit; }
// A talent costs one kind of item. If it is paid in something else, the gold cost is 0, and the
// check for gold passes by itself.
int TalentItemData::GoldCost() const { return Row->NeedItem == Constant::ItemGoldId ? Row->ItemNum : 0; }
int TalentItemData::StoneCost() const { return Row->NeedItem == Constant::ItemDNAId ? Row->ItemNum : 0; }
bool TalentItemData::IsOrdinary() const { return Id() > 1000 && Id() < 2000; }
bool TalentItemData::IsAdvanced() const { return Id() >= FirstAdvanced; }

// With progress 1005, talent 1005 is Unlock (learned), 1006 is Lock (next in turn) and 1007 is
// Invalid (too early).
TalentState TalentItemData::GetState() const {
  const int next = GetProgressOf(Id()) + 1;
  return next < Id() ? TalentState::Invalid : next == Id() ? TalentState::Lock : TalentState::Unlock;
}

bool TalentItemData::CanBuy() const {
  // The first talent needs its own test. Progress may still be 0, and GetState would then look for
  // id 1 and call talent 1001 Invalid.
  const bool first = Id() == (IsOrdinary() ? Ordinary() : Advanced()).first;
  const bool next = first ? GetProgressOf(Id()) < Id() : GetState() == TalentState::Lock;
  return next && CheckUnlock(Id()) == TalentUnlockState::CanUnlock;
}

namespace VornethOutside::TalentRules {

namespace {

std::vector<TalentItemData> talents;
std::vector<TalentLevelGroup> groups;
Series ordinary, advanced;

TalentInfoData& learned() { return VekGame::User()->TalentInfo; }

bool canLearnNext(const Series& series, int progress) {
  // A progress of 0 is raised to the first id of the series; otherwise id 1 would be checked. Once
  // the last talent is learned, nothing is left to learn.
  return progress < series.last && CheckUnlock(std::max(progress + 1, series.first)) == TalentUnlockState::CanUnlock;
}

}  // namespace

void Init() {
  talents.clear();
  // The groups point into talents, so both lists are always rebuilt together. Pointers that
  // callers got before are no longer valid.
  groups.clear();
  ordinary = advanced = {};
  for (const TalentRow& row : CsvAssistant::GetTalentCsv().GetTable()) {
    TalentItemData& talent = talents.emplace_back(TalentItemData{&row});
    if (!talent.IsOrdinary() && !talent.IsAdvanced()) continue;
    Series& series = talent.IsOrdinary() ? ordinary : advanced;
    // The index counts from 0 within its own series, not within the table.
    talent.Index = series.count++;
    // 0 stands for "not set yet". Taking the minimum straight away would leave it at 0.
    series.first = series.first == 0 ? row.Id : std::min(series.first, row.Id);
    series.last = std::max(series.last, row.Id);
  }
  // This needs a loop of its own: pointers to talents may be taken only when the vector has
  // stopped growing.
  for (const TalentItemData& talent : talents) {
    TalentLevelGroup* group = GetLevelGroup(talent.LevelLimit());
    if (!group) group = &groups.emplace_back(TalentLevelGroup{talent.LevelLimit()});
    if (talent.IsOrdinary()) group->OrdinaryTalents.push_back(&talent);
    // A level has room for one advanced talent; a later row with the same level limit would take
    // its place.
    if (talent.IsAdvanced()) group->AdvancedTalent = &talent;
  }
}

const std::vector<TalentItemData>& Talents() { return talents; }
std::vector<TalentLevelGroup>& LevelGroups() { return groups; }
const Series& Ordinary() { return ordinary; }
const Series& Advanced() { return advanced; }

const TalentItemData* GetTalent(int id) {
  const auto found =
      std::find_if(talents.begin(), talents.end(), [&](const TalentItemData& one) { return one.Id() == id; });
  return found == talents.end() ? nullptr : &*found;
}

TalentLevelGroup* GetLevelGroup(int level) {
  const auto found = std::ranges::find(groups, level, &TalentLevelGroup::Level);
  return found == groups.end() ? nullptr : &*found;
}

int GetOrdinaryProgress() { return std::clamp(learned().TalentOrdinary, 0, Highest); }
int GetAdvancedProgress() { return std::clamp(learned().TalentAdvanced, 0, Highest); }
// The last three digits are the number of talents learned, as ids are numbered from 1001 and 2001:
// 1012 gives 12, and 0 gives 0.
int GetOrdinaryCount() { return GetOrdinaryProgress() % 1000; }
int GetAdvancedCount() { return GetAdvancedProgress() % 1000; }
int GetProgressOf(int id) { return id < 2000 ? GetOrdinaryProgress() : GetAdvancedProgress(); }

std::vector<const TalentItemData*> GetLearnedTalents() {
  return GetLearnedTalents(GetAdvancedProgress(), GetOrdinaryProgress());
}

// The parameters hide the series of the same names; here they are plain progress ids. The result
// follows the order of the table, and rows of neither series are left out.
std::vector<const TalentItemData*> GetLearnedTalents(int advanced, int ordinary) {
  std::vector<const TalentItemData*> list;
  for (const TalentItemData& talent : talents) {
    if (talent.IsAdvanced() ? talent.Id() <= advanced : talent.IsOrdinary() && talent.Id() <= ordinary) {
      list.push_back(&talent);
    }
  }
  return list;
}

bool HasEnoughCost(int gold, int stones) { return ItemRules::GetDnaCount() >= stones && Currency::GetGold() >= gold; }

// The order of the checks decides which obstacle is reported: the player's level comes before the
// turn, and stones come before gold. An unknown id is reported as a jump.
TalentUnlockState CheckUnlock(int id) {
  const TalentItemData* talent = GetTalent(id);
  const bool first = id == 1001 || id == FirstAdvanced;
  if (!talent) return TalentUnlockState::CanNotUnlockLevelJump;
  if (GetUserLevel() < talent->LevelLimit()) return TalentUnlockState::CanNotUnlockUserLevelLimit;
  // The first talents are exempt, because a progress of 0 plus 1 would never match their ids. This
  // check alone doesn't tell whether they are learned already; callers test that themselves.
  if (!first && id != GetProgressOf(id) + 1) return TalentUnlockState::CanNotUnlockLevelJump;
  if (ItemRules::GetDnaCount() < talent->StoneCost()) return TalentUnlockState::CanNotUnlockNotEnoughDNA;
  if (Currency::GetGold() < talent->GoldCost()) return TalentUnlockState::CanNotUnlockNotEnoughGold;
  return TalentUnlockState::CanUnlock;
}

bool HasUnlockable() {
  return canLearnNext(ordinary, GetOrdinaryProgress()) || canLearnNext(advanced, GetAdvancedProgress());
}

std::vector<const TalentItemData*> GetPayable() {
  std::vector<const TalentItemData*> list;
  if (!neighbours().isUnlocked(SystemType::Page_Talent)) return list;
  int gold = Currency::GetGold();
  // Goes through the coming ordinary talents and pays for them from a copy of the gold. With 250
  // gold and costs of 100 each, two are listed. The loop ends at the first talent that is missing,
  // above the player's level or too expensive, so cheaper ones after it aren't considered.
  for (int id = std::max(GetOrdinaryProgress() + 1, ordinary.first);; ++id) {
    const TalentItemData* next = GetTalent(id);
    if (!next || next->LevelLimit() > GetUserLevel() || next->GoldCost() > gold) return list;
    gold -= next->GoldCost();
    list.push_back(next);
  }
}

// Both numbers are absolute and replace the old progress, so applying the same answer twice does
// no harm.
void ApplyProgress(uint32_t ordinary, uint32_t advanced) {
  learned().SetTalentOrdinary(saturated<int>(ordinary));
  learned().SetTalentAdvanced(saturated<int>(advanced));
  VekGame::User()->SetDirty();
}

void RequestTalentUnlock(bool isBig, std::function<void(const Proto::Talent::TalentUpgradeResponse&)> onSuccess,
                         std::function<void(int code)> onError) {
  Proto::Talent::TalentUpgradeRequest request;
  // The request names only the series, not a talent. The answer carries the progress of both,
  // which is stored before onSuccess runs, so the callback sees the new state.
  request.set_isadvanced(isBig);
  ask<Proto::Talent::TalentUpgradeResponse>(
      std::move(request), true,
      [=](const Proto::Talent::TalentUpgradeResponse& answer) {
        ApplyProgress(answer.talentordinary(), answer.talentadvanced());
        if (onSuccess) onSuccess(answer);
      },
      onError);
}

}  // namespace VornethOutside::TalentRules
}  // namespace game
