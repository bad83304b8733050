// What the hero learns in a battle: the cards that he may choose from, the skills in a present, and what he makes of
// them.
//
// Whoever shows a choice asks for the offer, shows each skill by what GetSkill tells of it, and hands back the pick:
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
  int Level = 0, MaxLevel = 0;  // of 1 he has nothing yet
  bool IsEvolved = false;
  int NameId = 0, DescId = 0;  // texts
  std::string_view Icon;
  int Owned = 0;  // the level of the same line that he has
};

class BattleSkillManager : public BattleModule {
 public:
  explicit BattleSkillManager(Battle& battle) : battle_(battle) {}

  // Offers.
  // So many at most, at least one. A battle that was cut short begins with those that he had before him.
  std::vector<int> GetLevelUpLearnableSkills(int count);
  bool IsChoosing() const { return !offers_.empty(); }
  int GetRerollsLeft() const;
  int RerollCount = 0;                                      // offers that were drawn anew
  std::vector<int> GetChestDropUpgrades(int count);         // exactly so many, to be learned in this order
  std::vector<int> GetChestDropAvaliableSkills(int count);  // what else the last present might have held

  void LearnSkill(int id);                            // with the levels below it that he hasn't yet
  void RemoveSupply(int id);                          // with all its line
  void TakePresent(const LotteryPanelData& present);  // when the player has seen it
  std::optional<LotteryPanelData> OpenPresent;        // which he is looking at; it is his whatever happens
  Calls<> SupplyLearned;                              // or taken from him
  Calls<int> WeaponEvolved;                           // its row

  SkillInfo GetSkill(int id) const;

  // What he has, in the order in which he learned the lines.
  std::vector<int> GetLearnedWeaponIds() const;
  std::vector<int> GetLearnedWeaponGroupIds() const;
  std::vector<int> GetLearnedSupplyIds() const;
  std::vector<int> GetLearnedSkillIds() const;                          // weapons, then supplies
  const std::vector<int>& GetLearnOrder() const { return LearnOrder; }  // each row that he learned, one by one

  // What else a skill needs to evolve, or to help a weapon evolve that hasn't yet: first levels.
  std::vector<int> GetEvolutionPartners(int id) const;
  // Which weapons could evolve with an offered supply.
  bool IsEvolutionPartnerOffered(int weaponId, const std::vector<int>& offers) const;
  bool IsPartnerOfWeapons(int supplyType, const std::vector<int>& weaponIds) const;
  struct EvolutionHint {
    int weapon, offer;  // places in what he has and in what he is offered
  };
  std::vector<EvolutionHint> GetEvolutionHints(const std::vector<int>& offers) const;  // for supplies new to him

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
  bool helps(const SkillGroupState&) const { return true; }
  bool helps(const SupplyGroupState& supply) const;
  int weightOf(int id) const;
  int leap(int id) const;
  std::vector<int> draw(std::vector<int>& ids, int count) const;  // out of them
  std::vector<int> drawOffers(int count);
  void SetSkin(const std::vector<int>& weaponIds, int showId, int normalResId, int evolvedResId);
  void LearnWeapon(int id, SkillSourceKind source);
  void LearnSupply(int id);
  int64_t GetTotalDamage(const SkillGroupState& line) const;

  Battle& battle_;
  SkillCatalog catalog_;
  std::vector<SkillGroupState*> LearnedWeaponGroups;  // in order of learning
  std::vector<SupplyGroupState*> LearnedSupplyGroups;
  std::vector<int> LearnOrder;  // rows, without those that he came with
  std::vector<int> reels_;
  std::vector<int> offers_, kept_;  // what he is choosing from; the same of a battle that goes on, until he sees it
};

}  // namespace game
