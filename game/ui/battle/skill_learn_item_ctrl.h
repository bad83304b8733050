// A seed packet of the skill choice: a weapon or a supply that the hero can take.
#pragma once

#include "game/battle/skills/battle_skill_manager.h"
#include "game/ui/battle/item_star_level_ctrl.h"
#include "game/ui/widgets/button_ctrl.h"

namespace game {

class SkillLearnItemHintCtrl : public Component {  // a weapon that evolves with a supply, or did so into another
 public:
  static void describe(Fields<SkillLearnItemHintCtrl>& f) {
    f.need(FIELDS(SkillLearnItemHintCtrl, weaponIcon, weaponName));
  }
  void SetHintInfo(std::string_view icon, int line, bool canPulse);
  void PlayHint();

 private:
  Ref<Image> weaponIcon;
  Ref<Text> weaponName;
  bool CanPulse = false;
};

class SkillLearnItemCtrl : public Component {
 public:
  static void describe(Fields<SkillLearnItemCtrl>& f);
  Calls<>& onClick() { return ButtonCtrl->onClick; }

  void Show(const BattleSkillManager& skills, int id);
  void Hide() { object().setActive(false); }
  void ShowSupplyHint();
  void PlayStarAdd() { ItemLevel->PlayStarAdd(); }  // it was picked
  void PlayNotSelect();                             // another one was

 protected:
  void created() override;

 private:
  void showPartners(const BattleSkillManager& skills, int supplyId);
  void showOrigins(int weaponId);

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
