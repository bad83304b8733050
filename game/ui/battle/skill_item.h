// The weapons and supplies that the hero has, as a row of small slots.
//
//   SkillGroup->ShowPlayerWeaponSkills(*battle.skills);
#pragma once

#include "engine/text/text.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/ui/battle/item_star_level_ctrl.h"

namespace game {

class SkillItem : public Component {  // a skill, or room for one
 public:
  static void describe(Fields<SkillItem>& f);
  void ShowSkill(const SkillInfo& skill);
  int SkillId() const { return skillId_; }  // −1: none
  Object& icon() const { return ImageIcon->object(); }

 private:
  Ref<Image> ImageIcon;
  Ref<Object> ShowBG, EmptyBG;                       // behind a skill, and in its place
  Ref<Object> BGWeapon, BGWeaponEnhanced, BGSupply;  // by its kind
  Ref<ItemStarLevelCtrl> ItemLevel;
  Ref<Text> Text_Name, Text_Desc;
  int skillId_ = -1;
};

class SkillGroup : public Component {
 public:
  static void describe(Fields<SkillGroup>& f) { f.need(FIELDS(SkillGroup, GroupItems)); }
  void ShowPlayerWeaponSkills(const BattleSkillManager& skills) { show(skills, skills.GetLearnedWeaponIds()); }
  void ShowPlayerSupplies(const BattleSkillManager& skills) { show(skills, skills.GetLearnedSupplyIds()); }
  void ShowWeaponSkillHint(const BattleSkillManager& skills, const std::vector<int>& offers);  // could evolve by them

 private:
  void show(const BattleSkillManager& skills, const std::vector<int>& owned);
  std::vector<Ref<SkillItem>> GroupItems;
};

}  // namespace game
