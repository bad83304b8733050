// A seed packet of the skill choice: a weapon or a supply that the hero can take.
#pragma once

#include "game/battle/skills/battle_skill_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/ui/battle/item_star_level_ctrl.h"

namespace game {

class SkillLearnItemHintCtrl : public Component {  // what a skill evolves with, or has evolved from
 public:
  static void describe(Fields<SkillLearnItemHintCtrl>& f) {
    f.need(FIELDS(SkillLearnItemHintCtrl, weaponIcon, weaponName, Owned));
  }
  void Show(const SkillInfo& partner, bool isWanted);  // the hero has what is wanted, or not yet
  void PlayHint();

 private:
  Ref<Image> weaponIcon;
  Ref<Text> weaponName;
  Ref<Object> Owned;
};

class SkillLearnItemCtrl : public Component {
 public:
  static void describe(Fields<SkillLearnItemCtrl>& f);
  Calls<>& onClick() { return ButtonCtrl->onClick; }

  void Show(const BattleSkillManager& skills, int id);
  void Hide() { object().setActive(false); }
  void PlayHints();
  void PlayStarAdd() { ItemLevel->PlayStarAdd(); }  // it was picked
  void PlayNotSelect();                             // another one was

 protected:
  void created() override;

 private:
  void showKin(const BattleSkillManager& skills, const SkillInfo& skill);

  std::vector<Ref<Object>> WeaponSkillObjs, SupplySkillObjs;  // seen on packets of that kind
  Ref<Object> BGNormalSkill, BGEnhancedSkill;
  Ref<game::ButtonCtrl> ButtonCtrl;
  Ref<Image> Image_Icon, ImageNotSelect, CornerBadge;
  Ref<Object> LevelBadge;
  Ref<Text> TextNew, Text_Name, Text_Desc, Text_Level, Text_EnhancedReq;
  Colour TextNewDefaultColor, TextNewGray;
  Ref<ItemStarLevelCtrl> ItemLevel;
  Ref<Object> EnhancedReqParentRect;
  std::vector<Ref<SkillLearnItemHintCtrl>> hintCtrls;
};

}  // namespace game
