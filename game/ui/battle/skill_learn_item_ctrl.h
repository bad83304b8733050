// A seed packet: a weapon or a supply that the player can choose for the hero.
#pragma once

#include "game/battle/skills/battle_skill_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/ui/battle/item_star_level_ctrl.h"

namespace game {

struct SupplyRow;

class SkillLearnItemHintCtrl : public Component {  // a weapon that a supply helps to evolve
 public:
  static void describe(Fields<SkillLearnItemHintCtrl>& f) { f.need(FIELDS(SkillLearnItemHintCtrl, weaponIcon)); }
  void Show(std::string_view icon, bool canPulse);
  void PlayHint();

 private:
  Ref<Image> weaponIcon;
  bool canPulse_ = false;
};

class SkillLearnItemCtrl : public Component {
 public:
  static void describe(Fields<SkillLearnItemCtrl>& f);
  Calls<>& onClick() { return ButtonCtrl->onClick; }

  void Show(const BattleSkillManager& skills, int id);
  void Hide() { object().setActive(false); }
  void PlayHints();
  void PlayStarAdd() { ItemLevel->PlayStarAdd(); }  // call it if this packet was chosen …
  void PlayNotSelect();                             // … or another one

 protected:
  void created() override;

 private:
  void showEvolutions(const BattleSkillManager& skills, const SupplyRow* supply);  // null: a weapon, which names none

  std::vector<Ref<Object>> WeaponSkillObjs, SupplySkillObjs;  // parts that only packets of that kind show
  Ref<Object> BGNormalSkill, BGEnhancedSkill;
  Ref<game::ButtonCtrl> ButtonCtrl;
  Ref<Image> Image_Icon, ImageNotSelect, CornerBadge;
  Ref<Object> LevelBadge;
  Ref<Text> TextNew, Text_Name, Text_Desc, Text_Level, Text_EnhancedReq;
  Colour textNewDefaultColor_, TextNewGray;
  Ref<ItemStarLevelCtrl> ItemLevel;
  Ref<Object> EnhancedReqParentRect;
  std::vector<Ref<SkillLearnItemHintCtrl>> hintCtrls;
};

}  // namespace game
