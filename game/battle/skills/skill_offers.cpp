// The skills on offer, and what panels ask about the skills that the hero has.
#include "game/battle/core/battle.h"
#include "game/battle/core/cheat_flags.h"
#include "game/battle/core/dps_meter.h"
#include "game/battle/core/player_state.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/util/game_assistant.h"

namespace game {

using GameAssistant::RandomListOrder, GameAssistant::RandomOf;

namespace {

constexpr int MostLines = 6;  // of weapons, and as many of supplies
constexpr int FirstLevelWithSupplies = 4;
constexpr int GoldWeapon = 8, GoldSupply = 13;  // lines that would spoil a gold run

void append(std::vector<int>& list, const std::vector<int>& more) { list.insert(list.end(), more.begin(), more.end()); }

template <class Line>
std::vector<int> currentIds(const std::vector<Line*>& lines) {
  std::vector<int> ids;
  for (const Line* line : lines) ids.push_back(line->CurrentId());
  return ids;
}

// Removes them from ids. All are equally likely.
std::vector<int> draw(std::vector<int>& ids, int count) {
  // Draws without repeats: a drawn id leaves ids at once, with all its copies. The result is
  // shorter than count if ids runs out, and what stays in ids is what the caller can still draw
  // from.
  std::vector<int> drawn;
  for (; count > 0 && !ids.empty(); --count) {
    drawn.push_back(RandomOf(ids));
    std::erase(ids, drawn.back());
  }
  return drawn;
}

}  // namespace

// Lines that the hero has can go on. New ones are only offered while there is room for them.
template <class Line>
std::vector<int> BattleSkillManager::learnable(const std::vector<Line>& lines, int leftOut) const {
  // Weapons and supplies are counted apart, as each call sees just one of the two lists.
  const bool isFull = std::ranges::count_if(lines, [](const Line& line) { return line.Current; }) >= MostLines;
  std::vector<int> ids;
  for (const Line& line : lines) {
    if (line.Id != leftOut && (line.Current || !isFull)) catalog_.CollectLearnable(line, ids);
  }
  return ids;
}

std::vector<int> BattleSkillManager::GetLevelUpLearnableSkills(int count) {
  // Kept offers are handed out once, whatever count says: the exchange empties kept_, so the next
  // call draws anew. Either way offers_ remembers what was returned.
  return offers_ = kept_.empty() ? drawOffers(count) : std::exchange(kept_, {});
}

// One of them is a weapon, as long as there is any.
std::vector<int> BattleSkillManager::drawOffers(int count) {
  const bool isGoldRun = battle_.start.mode == GameMode::Daily;
  std::vector<int> others = learnable(catalog_.WeaponGroups, isGoldRun ? GoldWeapon : 0);
  // With count 3, this takes one weapon, and the later draw takes two from the remaining weapons
  // and the supplies together. If no weapon can be learned, this draw is empty and all three
  // places are left to supplies.
  std::vector<int> offers = draw(others, 1);
  if (battle_.player->Level >= FirstLevelWithSupplies) {
    append(others, learnable(catalog_.SupplyGroups, isGoldRun ? GoldSupply : 0));
  }
  append(offers, draw(others, count - int(offers.size())));
  // Shuffled, because the weapon from the first draw would otherwise stand in front each time.
  if (!offers.empty()) return RandomListOrder(offers);
  return battle_.isChallengeMode() ? std::vector{Snack} : std::vector{Money, Snack};
}

int BattleSkillManager::GetRerollsLeft() const {
  const BattleCheatFlags* cheats = BattleManager::Cheats();
  // With the cheat the answer stays 1, however many rerolls were used.
  return cheats && cheats->HasRerolls ? 1 : battle_.start.playerAttributes.ReselectCount - RerollCount;
}

// Evolutions come first, then further levels, all equally likely. Fillers make up the rest.
std::vector<int> BattleSkillManager::GetChestDropUpgrades(int count) {
  // While the gifts are chosen, reels_ collects what could have come up.
  // GetChestDropAvailableSkills draws from it afterwards, so it must be filled anew for each
  // chest.
  reels_.clear();
  std::vector<int> levels;  // current rows, once for each level left to learn
  const auto addLevels = [&](const auto& line) {
    if (line.GetRemainingLevels() < 1) return;
    // A line with three levels left goes in three times, which makes it three times as likely as a
    // line with one. In reels_ it appears just once.
    levels.insert(levels.end(), size_t(line.GetRemainingLevels()), line.CurrentId());
    reels_.push_back(line.CurrentId());
  };
  std::vector<int> gifts;
  for (const SkillGroupState& line : catalog_.WeaponGroups) {
    const int evolution = line.Current && line.CanEvolve() ? catalog_.GetAvailableEvolutionId(line) : -1;
    if (evolution > 0) gifts.push_back(evolution);
  }
  // Must happen before the cut below, so that evolutions that don't fit into this chest still show
  // up on the reels.
  append(reels_, gifts);
  gifts = RandomListOrder(gifts);
  // Shuffling before the cut gives each evolution the same chance if there are more of them than
  // count.
  gifts.resize(std::min(gifts.size(), size_t(count)));

  std::ranges::for_each(catalog_.WeaponGroups, addLevels);
  std::ranges::for_each(catalog_.SupplyGroups, addLevels);
  levels = RandomListOrder(levels);
  // The subtraction can't wrap around, since gifts was cut to count at most.
  levels.resize(std::min(levels.size(), size_t(count) - gifts.size()));
  for (auto drawn = levels.begin(); drawn != levels.end(); ++drawn) {
    // Only the first copy of an id is handled, and it counts the later ones too. If 101, 205, 101
    // were drawn, the first 101 has a rise of 2 and gives 102 and 103, 205 gives 206, and the last
    // 101 is skipped. This needs the rows of a line to have consecutive ids.
    if (std::find(levels.begin(), drawn, *drawn) != drawn) continue;  // levels of one line are added together
    const auto rise = int(std::count(drawn, levels.end(), *drawn));
    for (int i = 1; i <= rise; ++i) gifts.push_back(*drawn + i);
  }

  if (gifts.size() < size_t(count)) {
    const int filler = battle_.isChallengeMode() ? Snack : Money;
    // With count 5 and three gifts, two fillers go both into the gifts and onto the reels. This
    // has to come before the resize, which changes the size that the number is taken from.
    reels_.insert(reels_.end(), size_t(count) - gifts.size(), filler);
    gifts.resize(size_t(count), filler);
  }
  return gifts;
}

std::vector<int> BattleSkillManager::GetChestDropAvailableSkills(int count) {
  std::vector<int> ids;
  // Draws with repeats and leaves reels_ as it is. The result is empty if the last chest left no
  // candidates.
  for (; count > 0 && !reels_.empty(); --count) ids.push_back(RandomOf(reels_));
  return ids;
}

SkillInfo BattleSkillManager::GetSkill(int id) const {
  const auto infoOf = [&](const auto& line, const auto& row, SkillKind kind) {
    const int quality = SkillQuality::of(row);
    // SkillLevel(id) belongs to the row asked about, line.Level() to the line as it stands now.
    // For a skill that is only on offer the two can differ.
    return SkillInfo{
        id,         kind,     SkillLevel(id), line.MaxLevel(quality), quality >= SkillQuality::Evolved, row.NameId,
        row.DescId, row.Icon, line.Level()};
  };
  if (const SkillGroupState* line = catalog_.GetWeaponGroup(id)) {
    return infoOf(*line, *CsvAssistant::GetWeaponCsv().GetRowByKey(id), SkillKind::Weapon);
  }
  if (const SupplyGroupState* line = catalog_.GetSupplyGroup(id)) {
    return infoOf(*line, *CsvAssistant::GetSupplyCsv().GetRowByKey(id), SkillKind::Supply);
  }
  // An id that belongs to neither a weapon nor a supply gives a default SkillInfo.
  return {};
}

std::vector<int> BattleSkillManager::GetLearnedWeaponIds() const { return currentIds(learnedWeaponGroups_); }
std::vector<int> BattleSkillManager::GetLearnedSupplyIds() const { return currentIds(learnedSupplyGroups_); }

std::vector<int> BattleSkillManager::GetLearnedSkillIds() const {
  std::vector<int> ids = GetLearnedWeaponIds();
  std::ranges::copy(GetLearnedSupplyIds(), std::back_inserter(ids));
  return ids;
}

std::vector<int> BattleSkillManager::GetLearnedWeaponGroupIds() const {
  std::vector<int> ids;
  for (const SkillGroupState* line : learnedWeaponGroups_) ids.push_back(line->Id);
  return ids;
}

bool BattleSkillManager::IsEvolutionPartnerOffered(int weaponId, const std::vector<int>& offers) const {
  const SkillGroupState* line = catalog_.GetWeaponGroup(weaponId);
  // A weapon that already has a level of evolved quality needs no partner any more.
  if (!line || line->Level(SkillQuality::Evolved) > 0) return false;
  return std::ranges::any_of(offers, [&](int id) {
    const SupplyGroupState* supply = catalog_.GetSupplyGroup(id);
    return supply && line->EvolvesWith(supply->Id);
  });
}

bool BattleSkillManager::IsPartnerOfWeapons(int supplyType, const std::vector<int>& weaponIds) const {
  // The same question from the other side: supplyType is the id of a supply line, while weaponIds
  // are ids of skills, whose lines are looked up first.
  return std::ranges::any_of(weaponIds, [&](int id) {
    const SkillGroupState* line = catalog_.GetWeaponGroup(id);
    return line && line->EvolvesWith(supplyType);
  });
}

std::vector<BattleSkillManager::EvolutionHint> BattleSkillManager::GetEvolutionHints(
    const std::vector<int>& offers) const {
  std::vector<EvolutionHint> hints;
  for (int offer = 0; offer < int(offers.size()); ++offer) {
    const SupplyGroupState* supply = catalog_.GetSupplyGroup(offers[size_t(offer)]);
    // A supply that the hero already has gives no hint, even if the offer is a further level of
    // it.
    if (!supply || supply->Current) continue;
    for (int weapon = 0; weapon < int(learnedWeaponGroups_.size()); ++weapon) {
      // Both numbers are positions, not ids: the first in the order of GetLearnedWeaponIds, the
      // second in offers. A supply that suits two weapons gives two hints.
      if (learnedWeaponGroups_[size_t(weapon)]->EvolvesWith(supply->Id)) hints.push_back({weapon, offer});
    }
  }
  return hints;
}

// Includes the damage of the weapons that it was made of.
int64_t BattleSkillManager::GetTotalDamage(const SkillGroupState& line) const {
  int64_t damage = 0;
  for (const SkillGroupState& other : catalog_.WeaponGroups) {
    if (&other != &line && other.TakenInBy != &line) continue;
    // The meter counts by row, so the damage of all levels of a line has to be added up.
    for (const WeaponRow* row : other.Rows) damage += battle_.meter->GetWeaponDamage(row->ID);
  }
  return damage;
}

std::vector<BattleSkillManager::DpsShare> BattleSkillManager::GetDpsShares() const {
  std::vector<DpsShare> shares;
  int64_t all = 0;
  // The sum must be complete before the first share can be worked out. Totals of 300 and 100 give
  // 0.75 and 0.25; before any damage is done, all shares are 0.
  for (const SkillGroupState* line : learnedWeaponGroups_) all += GetTotalDamage(*line);
  for (const SkillGroupState* line : learnedWeaponGroups_) {
    shares.push_back({line->CurrentId(), all > 0 ? float(GetTotalDamage(*line)) / float(all) : 0});
  }
  return shares;
}

}  // namespace game
