/*
 * Fills a packet with a skill's name, icon, level and hints, and animates it afterwards. Show puts
 * back what the animations changed, so that the same packet can serve for another offer. PlayHints
 * relies on what Show left behind: which hints are there and whether they may pulse. The packet's
 * own tweens have the packet as their target, which lets Show and PlayNotSelect stop them before
 * they set new values.
 */
#include "game/ui/battle/skill_learn_item_ctrl.h"

#include <algorithm>

#include "engine/anim/sequence.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_assistant.h"
#include "game/tables/choices.h"
#include "game/tables/drop.h"
#include "game/ui/battle/skill_text.h"

namespace game {

namespace {

constexpr int EvolvesWith = 17;  // id of a text

constexpr Colour Veiled{0.75f, 0.75f, 0.8f};  // for the badge, which isn't covered by the packet's veil

AT_START(registerComponent<SkillLearnItemCtrl>("SkillLearnItemCtrl") &&
         registerComponent<SkillLearnItemHintCtrl>("SkillLearnItemHintCtrl"));

}  // namespace

// ---- hints about evolution

void SkillLearnItemHintCtrl::Show(std::string_view icon, bool canPulse) {
  weaponIcon->setSprite(UIAssistant::GetWeaponIcon(icon));
  // A pulse that was cut short can leave the icon enlarged.
  weaponIcon->object().setScale(vec3(1));
  canPulse_ = canPulse;
}

// Grows the icon to 1.2 in 0.2 seconds and shrinks it again in 0.1, in real time since the battle
// is paused.
void SkillLearnItemHintCtrl::PlayHint() {
  if (!canPulse_) return;
  Object& icon = weaponIcon->object();
  sequence().append(scaleTo(&icon, 1.2f, 0.2f)).append(scaleTo(&icon, 1, 0.1f)).real().target(this);
}

// Held weapons are only shown if the hero has them.
void SkillLearnItemCtrl::showEvolutions(const BattleSkillManager& skills, const SupplyRow* supply) {
  const std::vector<int> owned = skills.GetLearnedWeaponGroupIds();
  const bool canPulse = supply && skills.IsPartnerOfWeapons(supply->Supply_type, skills.GetLearnedWeaponIds());
  // The two lists belong together by index, so the shorter one counts: with three ids and two
  // icons, the third id is ignored. A weapon's packet gets 0, which hides all its hints.
  const size_t named = supply ? std::min(supply->EvoWeaponSkillId.size(), supply->EvoIcon.size()) : 0;
  // Turned on again by the first hint that is shown, so the frame doesn't appear without one.
  EnhancedReqParentRect->setActive(false);
  for (size_t i = 0; i < hintCtrls.size(); ++i) {
    // 0 means no weapon, whether the table says so or the list is shorter than the row of hints.
    const int line = i < named ? supply->EvoWeaponSkillId[i] : 0;
    const bool isShown = line != 0 && (!std::ranges::count(HeldWeapon::All, line) || std::ranges::count(owned, line));
    hintCtrls[i]->object().setActive(isShown);
    if (!isShown) continue;
    hintCtrls[i]->Show(supply->EvoIcon[i], canPulse);
    EnhancedReqParentRect->setActive(true);
  }
}

// ---- seed packets

void SkillLearnItemCtrl::describe(Fields<SkillLearnItemCtrl>& f) {
  f.need(FIELDS(SkillLearnItemCtrl, WeaponSkillObjs, SupplySkillObjs, BGNormalSkill, BGEnhancedSkill, ButtonCtrl,
                Image_Icon, ImageNotSelect, CornerBadge, LevelBadge, TextNew, Text_Name, Text_Desc, Text_Level,
                Text_EnhancedReq, ItemLevel, EnhancedReqParentRect, hintCtrls))
      .value(FIELDS(SkillLearnItemCtrl, TextNewGray));
}

// Kept from the layout because PlayNotSelect turns the text grey.
void SkillLearnItemCtrl::created() { textNewDefaultColor_ = TextNew->colour; }

void SkillLearnItemCtrl::Show(const BattleSkillManager& skills, int id) {
  object().setActive(true);
  // Must come before the colours are reset, as a running fade would go on changing them.
  killTweens(this);
  ImageNotSelect->object().setActive(false);
  TextNew->colour = textNewDefaultColor_;
  const SkillInfo skill = skills.GetSkill(id);
  if (skill.Kind == SkillKind::None) {
    return GLog::LogError("VornethsUI_SkillLearnItemError: skill Type Not Found:{0}", id);
  }

  const bool isWeapon = skill.Kind == SkillKind::Weapon;
  // Money and Snack don't count as new even at level 1; they get the level badge instead.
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
  Text_EnhancedReq->set(say(EvolvesWith));
  showEvolutions(skills, isWeapon ? nullptr : CsvAssistant::GetSupplyCsv().GetRowByKey(id));
}

void SkillLearnItemCtrl::PlayHints() {
  for (const Ref<SkillLearnItemHintCtrl>& hint : hintCtrls) hint->PlayHint();
}

void SkillLearnItemCtrl::PlayNotSelect() {
  killTweens(this);
  TextNew->colour = textNewDefaultColor_;
  ImageNotSelect->object().setActive(true);
  // Starts from nothing, so that the veil fades in to 0.5 instead of jumping there.
  UIAssistant::SetAlpha(*ImageNotSelect, 0);
  sequence()
      .append(fade(ImageNotSelect, 0.5f, 0.2f))
      .join(colourTo(TextNew, TextNewGray, 0.2f))
      .join(colourTo(CornerBadge, Veiled, 0.2f))
      .real()
      .target(this);
}

}  // namespace game
