// The hero's weapons and supplies, as a row of small slots.
//
//   SkillGroup->ShowPlayerWeaponSkills(*battle.skills);
#pragma once

#include "engine/text/text.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/ui/battle/item_star_level_ctrl.h"

namespace game {

class SkillItem : public Component {  // one slot, with a skill or empty
 public:
  static void describe(Fields<SkillItem>& f);
  void ShowSkill(const SkillInfo& skill);
  int SkillId() const { return skillId_; }  // −1: empty
  Object& icon() const { return ImageIcon->object(); }

 private:
  Ref<Image> ImageIcon;
  Ref<Object> ShowBG, EmptyBG;                       // the background with a skill, and without
  Ref<Object> BGWeapon, BGWeaponEnhanced, BGSupply;  // one for each kind of skill
  Ref<ItemStarLevelCtrl> ItemLevel;
  Ref<Text> Text_Name, Text_Desc;
  int skillId_ = -1;
};

class SkillGroup : public Component {
 public:
  static void describe(Fields<SkillGroup>& f) { f.need(FIELDS(SkillGroup, GroupItems)); }
  void ShowPlayerWeaponSkills(const BattleSkillManager& skills) { show(skills, skills.GetLearnedWeaponIds()); }
  void ShowPlayerSupplies(const BattleSkillManager& skills) { show(skills, skills.GetLearnedSupplyIds()); }
  void ShowWeaponSkillHint(const BattleSkillManager& skills, const std::vector<int>& offers);  // ready to evolve

 private:
  void show(const BattleSkillManager& skills, const std::vector<int>& owned);
  std::vector<Ref<SkillItem>> GroupItems;
};

}  // namespace game
