// The skills of the hero in a battle: the cards on offer, the skills in a present, and everything that was learned.
//
// To show a choice, ask for the offer, show each skill as GetSkill describes it, and hand back the pick:
//
//   for (const int id : skills.GetLevelUpLearnableSkills(3)) addCard(skills.GetSkill(id));
//   …
//   skills.LearnSkill(picked);
//
// A skill is named by its row in Weapon or Supply. The rules of the lines are in skill_groups.h.
#pragma once

#include <optional>
#include <string_view>

#include "engine/base/delegate.h"
#include "game/battle/core/battle_module.h"
#include "game/battle/core/battle_view.h"
#include "game/battle/skills/skill_groups.h"

namespace game {

class Battle;

enum class SkillKind { None = -1, Supply = 1, Weapon = 2 };

struct SkillInfo {
  int Id = -1;
  SkillKind Kind = SkillKind::None;
  int Level = 0, MaxLevel = 0;  // Level 1: the line is new to the hero
  bool IsEvolved = false;
  int NameId = 0, DescId = 0;  // texts
  std::string_view Icon;
  int Owned = 0;  // the hero's level in the same line
};

class BattleSkillManager : public BattleModule {
 public:
  static constexpr int Money = 20001, Snack = 20011;  // rows of Supply; offered when there is nothing left to learn

  explicit BattleSkillManager(Battle& battle) : battle_(battle) {}

  // Offers.
  // At most `count`, at least one. A resumed battle starts with the offers that the player had on the screen.
  std::vector<int> GetLevelUpLearnableSkills(int count);
  bool IsChoosing() const { return !offers_.empty(); }
  int GetRerollsLeft() const;
  int RerollCount = 0;                                      // rerolls used
  std::vector<int> GetChestDropUpgrades(int count);         // exactly `count`, to be learned in this order
  std::vector<int> GetChestDropAvailableSkills(int count);  // what else the last present might have held

  void LearnSkill(int id);                            // with all missing levels below it
  void RemoveSupply(int id);                          // with its whole line
  void TakePresent(const LotteryPanelData& present);  // call it once the player has seen it
  std::optional<LotteryPanelData> OpenPresent;        // on the screen now; saved as if taken
  Calls<> SupplyLearned;                              // or removed
  Calls<int> WeaponEvolved;                           // its row

  SkillInfo GetSkill(int id) const;

  // What the hero has, in the order in which the lines were learned.
  std::vector<int> GetLearnedWeaponIds() const;
  std::vector<int> GetLearnedWeaponGroupIds() const;
  std::vector<int> GetLearnedSupplyIds() const;
  std::vector<int> GetLearnedSkillIds() const;                           // weapons, then supplies
  const std::vector<int>& GetLearnOrder() const { return learnOrder_; }  // each row that was learned, one by one

  // Whether weapons could evolve with an offered supply.
  bool IsEvolutionPartnerOffered(int weaponId, const std::vector<int>& offers) const;
  bool IsPartnerOfWeapons(int supplyType, const std::vector<int>& weaponIds) const;
  struct EvolutionHint {
    int weapon, offer;  // indices into the learned weapons and the offers
  };
  std::vector<EvolutionHint> GetEvolutionHints(const std::vector<int>& offers) const;  // only for new supplies

  struct DpsShare {
    int weaponId;
    float share;  // of all damage, from 0 to 1
  };
  std::vector<DpsShare> GetDpsShares() const;

  void OnEntered() override;
  void SaveResume(BattleResume& saved) const override;

 private:
  template <class Line>
  std::vector<int> learnable(const std::vector<Line>& lines, int leftOut) const;
  std::vector<int> drawOffers(int count);
  void SetSkin(const std::vector<int>& weaponIds, int showId, int normalResId, int evolvedResId);
  void LearnWeapon(int id, SkillSourceKind source);
  void LearnSupply(int id);
  int64_t GetTotalDamage(const SkillGroupState& line) const;

  Battle& battle_;
  SkillCatalog catalog_;
  std::vector<SkillGroupState*> learnedWeaponGroups_;  // in order of learning
  std::vector<SupplyGroupState*> learnedSupplyGroups_;
  std::vector<int> learnOrder_;  // rows, without those that the hero started with
  std::vector<int> reels_;
  std::vector<int> offers_, kept_;  // the offers on the screen; those of a resumed battle, until shown
};

}  // namespace game
