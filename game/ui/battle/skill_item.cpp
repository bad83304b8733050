/*
 * Fills a card with a skill's frame, icon, stars and texts, and a group of cards with a list of
 * skills. A card remembers the id it was given, and ShowWeaponSkillHint reads these ids, so the
 * group must be filled before it can give hints.
 */
#include "game/ui/battle/skill_item.h"

#include "engine/anim/sequence.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_assistant.h"
#include "game/ui/battle/skill_text.h"

namespace game {

AT_START(registerComponent<SkillItem>("SkillItem") && registerComponent<SkillGroup>("SkillGroup"));

void SkillItem::describe(Fields<SkillItem>& f) {
  f.need(FIELDS(SkillItem, ImageIcon, ShowBG, BGWeapon, BGWeaponEnhanced, BGSupply))
      .maybe(FIELDS(SkillItem, EmptyBG, ItemLevel, Text_Name, Text_Desc));
}

void SkillItem::ShowSkill(const SkillInfo& skill) {
  skillId_ = skill.Id;
  const bool isWeapon = skill.Kind == SkillKind::Weapon;
  ShowBG->setActive(skill.Id >= 0);
  if (EmptyBG) EmptyBG->setActive(skill.Id < 0);
  // A negative id means an empty card: the id is stored and the background switched, but icon and
  // texts are left as they were.
  if (skill.Id < 0) return;
  BGWeapon->setActive(isWeapon && !skill.IsEvolved);
  BGWeaponEnhanced->setActive(isWeapon && skill.IsEvolved);
  BGSupply->setActive(!isWeapon);
  ImageIcon->setSprite(UIAssistant::GetSkillIcon(skill.Id));
  if (ItemLevel) ItemLevel->ShowStar(skill.Level, skill.MaxLevel, skill.IsEvolved);
  if (Text_Name) Text_Name->set(say(skill.NameId));
  if (Text_Desc) Text_Desc->set(DescribeSkill(skill, skill.Owned));
}

void SkillGroup::show(const BattleSkillManager& skills, const std::vector<int>& owned) {
  // Ends the hint's pulses before the icons go back to size 1, since a pulse cut short can leave
  // one enlarged.
  killTweens(this);
  for (size_t i = 0; i < GroupItems.size(); ++i) {
    GroupItems[i]->icon().setScale(vec3(1));
    // Cards past the end of the list get a default SkillInfo, so that none keeps an earlier skill.
    GroupItems[i]->ShowSkill(i < owned.size() ? skills.GetSkill(owned[i]) : SkillInfo());
  }
}

void SkillGroup::ShowWeaponSkillHint(const BattleSkillManager& skills, const std::vector<int>& offers) {
  for (const Ref<SkillItem>& item : GroupItems) {
    if (!skills.IsEvolutionPartnerOffered(item->SkillId(), offers)) continue;
    // The group is the target, not the icon, so one call in show ends all pulses.
    sequence().append(scaleTo(&item->icon(), 1.2f, 0.2f)).append(scaleTo(&item->icon(), 1, 0.1f)).real().target(this);
  }
}

}  // namespace game
