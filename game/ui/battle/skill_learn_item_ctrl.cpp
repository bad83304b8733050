#include "game/ui/battle/skill_learn_item_ctrl.h"

#include <algorithm>

#include "engine/anim/sequence.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/tables/drop.h"
#include "game/tables/weapon.h"
#include "game/ui/framework/ui_assistant.h"

namespace game {

namespace {

// Lines of weapons that come with gear and are never offered: whoever has none of them needs no hint.
constexpr int BroughtAlong[] = {1, 4, 11, 15, 34, 35};

constexpr int EvolvesWith = 17;  // a text

constexpr Colour Veiled{0.75f, 0.75f, 0.8f};  // the badge, which hangs over the veil of its packet

// Not new, though of the first level: what is left when all has been learned.
constexpr int Money = 20001, Snack = 20011;

void show(const std::vector<Ref<Object>>& objects, bool on) {
  for (const Ref<Object>& object : objects) object->setActive(on);
}

AT_START(registerComponent<SkillLearnItemCtrl>("SkillLearnItemCtrl") &&
         registerComponent<SkillLearnItemHintCtrl>("SkillLearnItemHintCtrl"));

}  // namespace

// ---- partners

void SkillLearnItemHintCtrl::SetHintInfo(std::string_view icon, int line, bool canPulse) {
  const std::vector<WeaponRow>& weapons = CsvAssistant::GetWeaponCsv().GetTable();
  const auto first = std::ranges::find(weapons, line, &WeaponRow::weapon_skill_id);
  if (first != weapons.end()) weaponName->set(LanguageManager::Instance().GetLanguageByID(first->NameId));
  weaponIcon->setSprite(UIAssistant::GetWeaponIcon(icon));
  weaponIcon->object().setScale(vec3(1));
  CanPulse = canPulse;
}

void SkillLearnItemHintCtrl::PlayHint() {
  if (!CanPulse) return;
  Object& icon = weaponIcon->object();
  sequence().append(scaleTo(&icon, 1.2f, 0.2f)).append(scaleTo(&icon, 1, 0.1f)).real().target(this);
}

void SkillLearnItemCtrl::showPartners(const BattleSkillManager& skills, int supplyId) {
  const SupplyRow& row = *CsvAssistant::GetSupplyCsv().GetRowByKey(supplyId);
  const std::vector<int> owned = skills.GetLearnedWeaponGroupIds();
  const auto isIn = [](const auto& lines, int line) { return std::ranges::find(lines, line) != std::end(lines); };
  const bool canPulse = skills.IsPartnerOfWeapons(row.Supply_type, skills.GetLearnedWeaponIds());
  bool any = false;
  for (size_t i = 0; i < hintCtrls.size(); ++i) {
    const int line = i < std::min(row.EvoWeaponSkillId.size(), row.EvoIcon.size()) ? row.EvoWeaponSkillId[i] : 0;
    const bool shown = line > 0 && (isIn(owned, line) || !isIn(BroughtAlong, line));
    hintCtrls[i]->object().setActive(shown);
    if (shown) hintCtrls[i]->SetHintInfo(row.EvoIcon[i], line, canPulse);
    any |= shown;
  }
  EnhancedReqParentRect->setActive(any);
  Text_EnhancedReq->set(LanguageManager::Instance().GetLanguageByID(EvolvesWith));
}

void SkillLearnItemCtrl::showOrigins(int weaponId) {
  const std::vector<int>& before = CsvAssistant::GetWeaponCsv().GetRowByKey(weaponId)->limit_skill_active;
  for (size_t i = 0; i < hintCtrls.size(); ++i) {
    const WeaponRow* row = i < before.size() ? CsvAssistant::GetWeaponCsv().GetRowByKey(before[i]) : nullptr;
    hintCtrls[i]->object().setActive(row);
    if (row) hintCtrls[i]->SetHintInfo(row->Icon, row->weapon_skill_id, false);
  }
  EnhancedReqParentRect->setActive(true);
  Text_EnhancedReq->set(LanguageManager::Instance().GetLanguageByTID("SkillLearn_EvolvedFrom"));
}

// ---- packets

void SkillLearnItemCtrl::describe(Fields<SkillLearnItemCtrl>& f) {
  f.need(FIELDS(SkillLearnItemCtrl, WeaponSkillObjs, SupplySkillObjs, BGNormalSkill, BGEnhancedSkill, ButtonCtrl,
                Image_Icon, ImageNotSelect, CornerBadge, LevelBadge, TextNew, Text_Name, Text_Desc, Text_Level,
                Text_EnhancedReq, ItemLevel, EnhancedReqParentRect, hintCtrls))
      .value(FIELDS(SkillLearnItemCtrl, TextNewGray));
}

void SkillLearnItemCtrl::created() { TextNewDefaultColor = TextNew->colour; }

void SkillLearnItemCtrl::Show(const BattleSkillManager& skills, int id) {
  object().setActive(true);
  killTweens(this);
  ImageNotSelect->object().setActive(false);
  TextNew->colour = TextNewDefaultColor;
  EnhancedReqParentRect->setActive(false);
  const SkillInfo skill = skills.GetSkill(id);
  if (skill.Kind == SkillKind::None) {
    return GLog::LogError("VornethsUI_SkillLearnItemError: skill Type Not Found:{0}", id);
  }

  const bool isWeapon = skill.Kind == SkillKind::Weapon, isNew = skill.Level == 1 && id != Money && id != Snack;
  show(WeaponSkillObjs, isWeapon);
  show(SupplySkillObjs, !isWeapon);
  BGNormalSkill->setActive(!skill.IsEvolved);
  BGEnhancedSkill->setActive(skill.IsEvolved);
  Image_Icon->setSprite(UIAssistant::GetSkillIcon(id));
  Text_Name->set(LanguageManager::Instance().GetLanguageByID(skill.NameId));
  Text_Desc->set(LanguageManager::Instance().GetLanguageByID(skill.DescId));
  CornerBadge->object().setActive(isNew);
  CornerBadge->colour = Colour();
  LevelBadge->setActive(!isNew);
  const bool leaps = skill.Owned > 0 && skill.Level > skill.Owned + 1;
  Text_Level->set(leaps ? Utils::FormatString("LV.{0} › {1}", skill.Owned, skill.Level)
                        : Utils::FormatString("LV.{0}", skill.Level));
  ItemLevel->ShowStar(skill.Level, skill.MaxLevel, skill.IsEvolved);
  ItemLevel->PlayStarFade(skill.Level);
  TextNew->set(LanguageManager::Instance().GetLanguageByTID(skill.IsEvolved ? "SkillLearn_Evolved" : "Tips_New"));
  if (!isWeapon) showPartners(skills, id);
  if (skill.IsEvolved) showOrigins(id);
}

void SkillLearnItemCtrl::ShowSupplyHint() {
  for (const Ref<SkillLearnItemHintCtrl>& hint : hintCtrls) hint->PlayHint();
}

void SkillLearnItemCtrl::PlayNotSelect() {
  killTweens(this);
  TextNew->colour = TextNewDefaultColor;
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
