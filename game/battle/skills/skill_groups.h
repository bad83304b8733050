// The lines of skills that the hero can learn in a battle, and the progress in each.
//
// A line of weapons is all rows of Weapon that share a weapon_skill_id, a line of supplies all rows of Supply that
// share a Supply_type. The last digit of an id is its level, and the next level has the next id. The hero has one row
// of each line at a time. A weapon at its last level may evolve. The evolved row can also require a supply, and rows of
// other lines, which it then replaces.
#pragma once

#include <algorithm>
#include <set>
#include <vector>

#include "game/tables/drop.h"
#include "game/tables/weapon.h"

namespace game {

enum class SkillSourceKind { None, Equipment, SkillLearn };

namespace SkillQuality {
enum : int { Normal = 1, Evolved = 2 };
inline int of(const WeaponRow& row) { return row.Quality; }
inline int of(const SupplyRow&) { return Normal; }
}  // namespace SkillQuality

constexpr int SkillLevel(int id) { return id % 10; }

template <class Row>
struct SkillLine {
  int Id = 0;                    // weapon_skill_id or Supply_type
  std::vector<const Row*> Rows;  // in the order of the table
  const Row* Current = nullptr;  // the one that the hero has

  int CurrentId() const { return Current ? Current->ID : -1; }
  int Level(int quality = SkillQuality::Normal) const {  // 0 if there is none, or one of another quality
    return Current && SkillQuality::of(*Current) == quality ? SkillLevel(Current->ID) : 0;
  }
  int MaxLevel(int quality = SkillQuality::Normal) const {
    int most = 0;
    for (const Row* row : Rows) {
      if (SkillQuality::of(*row) == quality) most = std::max(most, SkillLevel(row->ID));
    }
    return most;
  }
  int GetRemainingLevels() const { return Level() < 1 ? 0 : MaxLevel() - Level(); }
};

struct SkillGroupState : SkillLine<WeaponRow> {
  SkillSourceKind SourceKind = SkillSourceKind::None;  // how the hero first got it
  int AvatarShowId = 0;                                // look of the equipment that brought it
  int SkinResId = 0, EvolvedSkinResId = 0;             // how it looks in the hero's hand
  const SkillGroupState* TakenInBy = nullptr;          // the line whose evolution it went into

  bool CanEvolve() const { return Level() == MaxLevel() && MaxLevel(SkillQuality::Evolved) > 0; }
  bool EvolvesWith(int supplyType) const;
};

struct SupplyGroupState : SkillLine<SupplyRow> {
  std::vector<int> Modifiers;  // handles of its effects on the hero
};

class SkillCatalog {
 public:
  SkillCatalog();  // with all rows of the tables, none of them learned

  std::vector<SkillGroupState> WeaponGroups;  // both in the order of the tables
  std::vector<SupplyGroupState> SupplyGroups;
  std::set<int> LearnedIds;  // all weapons ever learned, and the current supplies

  // The line of a row; none when there is no such row.
  SkillGroupState* GetWeaponGroup(int weaponId);
  SupplyGroupState* GetSupplyGroup(int supplyId);
  const SkillGroupState* GetWeaponGroup(int id) const { return const_cast<SkillCatalog*>(this)->GetWeaponGroup(id); }
  const SupplyGroupState* GetSupplyGroup(int id) const { return const_cast<SkillCatalog*>(this)->GetSupplyGroup(id); }

  // What could be learned next of a line.
  void CollectLearnable(const SkillGroupState& line, std::vector<int>& ids) const;
  void CollectLearnable(const SupplyGroupState& line, std::vector<int>& ids) const;
  int GetAvailableEvolutionId(const SkillGroupState& line) const;  // −1: none

 private:
  bool isAvailable(const WeaponRow& row) const;
  bool isAvailable(const SupplyRow& row) const;
  bool hasSupply(int type) const;
};

}  // namespace game
