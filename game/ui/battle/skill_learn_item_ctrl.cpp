#include "game/ui/battle/skill_learn_item_ctrl.h"

#include <algorithm>

#include "engine/anim/sequence.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_assistant.h"
#include "game/tables/choices.h"
#include "game/tables/weapon.h"
#include "game/ui/battle/skill_text.h"

namespace game {

namespace {

constexpr int EvolvesWith = 17;  // id of a text

constexpr Colour Veiled{0.75f, 0.75f, 0.8f};  // for the badge, which isn't covered by the packet's veil

AT_START(registerComponent<SkillLearnItemCtrl>("SkillLearnItemCtrl") &&
         registerComponent<SkillLearnItemHintCtrl>("SkillLearnItemHintCtrl"));

}  // namespace

// ---- hints about evolution

void SkillLearnItemHintCtrl::Show(const SkillInfo& partner, bool isWanted) {
  weaponName->set(say(partner.NameId));
  weaponIcon->setSprite(UIAssistant::GetSkillIcon(partner.Id));
  weaponIcon->object().setScale(vec3(1));
  Owned->setActive(isWanted && partner.Owned > 0);
}

void SkillLearnItemHintCtrl::PlayHint() {
  if (!Owned->activeSelf()) return;
  Object& icon = weaponIcon->object();
  sequence().append(scaleTo(&icon, 1.2f, 0.2f)).append(scaleTo(&icon, 1, 0.1f)).real().target(this);
}

void SkillLearnItemCtrl::showKin(const BattleSkillManager& skills, const SkillInfo& skill) {
  std::vector<int> kin = skill.IsEvolved ? CsvAssistant::GetWeaponCsv().GetRowByKey(skill.Id)->limit_skill_active
                                         : skills.GetEvolutionPartners(skill.Id);
  std::erase_if(kin, [&](int id) {  // held weapons are only mentioned if the hero has them
    const WeaponRow* weapon = CsvAssistant::GetWeaponCsv().GetRowByKey(id);
    return weapon && std::ranges::count(HeldWeapon::All, weapon->weapon_skill_id) && skills.GetSkill(id).Owned == 0;
  });
  EnhancedReqParentRect->setActive(!kin.empty());
  Text_EnhancedReq->set(skill.IsEvolved ? say("SkillLearn_EvolvedFrom") : say(EvolvesWith));
  for (size_t i = 0; i < hintCtrls.size(); ++i) {
    hintCtrls[i]->object().setActive(i < kin.size());
    if (i >= kin.size()) continue;
    hintCtrls[i]->Show(skills.GetSkill(kin[i]), !skill.IsEvolved);
  }
}

// ---- seed packets

void SkillLearnItemCtrl::describe(Fields<SkillLearnItemCtrl>& f) {
  f.need(FIELDS(SkillLearnItemCtrl, WeaponSkillObjs, SupplySkillObjs, BGNormalSkill, BGEnhancedSkill, ButtonCtrl,
                Image_Icon, ImageNotSelect, CornerBadge, LevelBadge, TextNew, Text_Name, Text_Desc, Text_Level,
                Text_EnhancedReq, ItemLevel, EnhancedReqParentRect, hintCtrls))
      .value(FIELDS(SkillLearnItemCtrl, TextNewGray));
}

void SkillLearnItemCtrl::created() { textNewDefaultColor_ = TextNew->colour; }

void SkillLearnItemCtrl::Show(const BattleSkillManager& skills, int id) {
  object().setActive(true);
  killTweens(this);
  ImageNotSelect->object().setActive(false);
  TextNew->colour = textNewDefaultColor_;
  const SkillInfo skill = skills.GetSkill(id);
  if (skill.Kind == SkillKind::None) {
    return GLog::LogError("VornethsUI_SkillLearnItemError: skill Type Not Found:{0}", id);
  }

  const bool isWeapon = skill.Kind == SkillKind::Weapon;
  const bool isNew = skill.Level == 1 && id != BattleSkillManager::Money && id != BattleSkillManager::Snack;
  UIAssistant::SetActiveAll(WeaponSkillObjs, isWeapon);
  UIAssistant::SetActiveAll(SupplySkillObjs, !isWeapon);
  BGNormalSkill->setActive(!skill.IsEvolved);
  BGEnhancedSkill->setActive(skill.IsEvolved);
  Image_Icon->setSprite(UIAssistant::GetSkillIcon(id));
  Text_Name->set(say(skill.NameId));
  Text_Desc->set(DescribeSkill(skill, skill.Owned));
  CornerBadge->object().setActive(isNew);
  CornerBadge->colour = Colour();
  LevelBadge->setActive(!isNew);
  Text_Level->set(Utils::FormatString("LV.{0}", skill.Level));
  ItemLevel->ShowStar(skill.Level, skill.MaxLevel, skill.IsEvolved);
  ItemLevel->PlayStarFade(skill.Level);
  TextNew->set(say(skill.IsEvolved ? "SkillLearn_Evolved" : "Tips_New"));
  showKin(skills, skill);
}

void SkillLearnItemCtrl::PlayHints() {
  for (const Ref<SkillLearnItemHintCtrl>& hint : hintCtrls) hint->PlayHint();
}

void SkillLearnItemCtrl::PlayNotSelect() {
  killTweens(this);
  TextNew->colour = textNewDefaultColor_;
  ImageNotSelect->object().setActive(true);
  UIAssistant::SetAlpha(*ImageNotSelect, 0);
  sequence()
      .append(fade(ImageNotSelect, 0.5f, 0.2f))
      .join(colourTo(TextNew, TextNewGray, 0.2f))
      .join(colourTo(CornerBadge, Veiled, 0.2f))
      .real()
      .target(this);
}

}  // namespace game
