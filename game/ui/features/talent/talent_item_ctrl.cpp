/*
 * Draws one talent as a card, lit or gray, and reports a click together with the card itself.
 * SetData is the base: it stops running tweens and puts pictures, light, marks and red dot into
 * the resting look for the talent's state. PlayUnlock animates the same material values and scales
 * on top of that, so a SetData in between ends the animation and restores the resting look. The
 * card keeps only a pointer, so the talent must live as long as the card shows it.
 */
#include "game/ui/features/talent/talent_item_ctrl.h"

#include "engine/anim/sequence.h"
#include "game/localisation/language_manager.h"
#include "game/localisation/stat_text.h"
#include "game/resources/sprite_manager.h"
#include "game/sound/sound_manager.h"
#include "game/tables/constants.h"
#include "game/tables/stats.h"
#include "game/tables/talent.h"

namespace game {

namespace {

constexpr const char *Gray = "_RangeGray", *Flow = "_RangeFlow";

AT_START(registerComponent<TalentItemCtrl>("TalentItemCtrl"));

std::string valueOf(const TalentItemData& talent) {  // "+5%"; of a great talent its name
  if (talent.IsAdvanced()) return LanguageManager::Instance().GetLanguageByID(talent.Row->NameLanguage);
  const auto& stats = talent.Row->Value.members();
  // Only the first stat is shown. Without stats, or without an attribute row for the first one,
  // the text is empty.
  const AttributeRow* row = stats.empty() ? nullptr : CsvAssistant::GetAttributeCsv().GetRowByKey(stats[0].name);
  return row ? "+" + ToObjectString(row->Type, row->ShowPercent, stats[0]) : "";
}

}  // namespace

void TalentItemCtrl::describe(Fields<TalentItemCtrl>& f) {
  f.need(FIELDS(TalentItemCtrl, ButtonTalent, Skill_Icon, Skill_Bg, Plinth, Text_Value, RedCtrl, NextMark, Light,
                CardEffect, Stars, Ring));
}

void TalentItemCtrl::created() {
  ButtonTalent->onClick = Delegate<>::with(this, [this] { OnClickEvent(*this); });
}

void TalentItemCtrl::SetData(const TalentItemData* shown) {
  killTweens(this);
  talent_ = shown;
  object().setActive(talent_ != nullptr);
  if (!talent_) return;
  const bool learned = talent_->GetState() == TalentState::Unlock;
  // The suffix selects the gray version of a picture: an ordinary talent that is not learned gets
  // Talent_Slot_Normal_BG_gray.
  const char* look = learned ? "" : "_gray";
  Skill_Icon->setSprite(SpriteManager::GetTalentIcon(talent_->Row->IconPath + look));
  Skill_Bg->setSprite(SpriteManager::GetTalentIcon(
      (talent_->IsAdvanced() ? "Talent_Slot_Big_BG" : "Talent_Slot_Normal_BG") + std::string(look)));
  Plinth->setSprite(SpriteManager::GetTalentIcon(std::string("Talent_Plinth") + look));
  SetMaterialProp(1, 0);
  Skill_Bg->object().setScale(vec3(1));
  Light->setActive(learned);
  Light->setScale(vec3(1));
  Stars->setActive(false);
  Ring->setActive(false);
  NextMark->setActive(IsNext());
  Text_Value->set(valueOf(*talent_));
  RedCtrl->SetType(RedNodeType::eGreenUp);
  RedCtrl->SetValue(talent_->CanBuy());
}

bool TalentItemCtrl::IsNext() const {
  const TalentState state = talent_->GetState();
  // The state Lock marks the next talent. One whose Before is 0 also counts in any other state
  // until it is learned.
  return state == TalentState::Lock || (talent_->Row->Before == 0 && state != TalentState::Unlock);
}

void TalentItemCtrl::SetMaterialProp(float gray, float flow) {
  for (const auto& image : {Skill_Icon, Skill_Bg}) {
    image->set(Gray, gray);
    image->set(Flow, flow);
  }
}

// SetData must have run with the learned talent before this, because Light is only scaled here and
// not switched on.
void TalentItemCtrl::PlayUnlock() {
  constexpr float Spread = 0.2f, Sweep = 0.33f;
  killTweens(this);
  SetMaterialProp(0, 0);
  Skill_Bg->object().setScale(vec3(0.9f));
  Light->setScale(vec3(0.2f));
  Stars->setActive(true);
  Ring->setActive(true);
  sequence()
      .append(propertyTo(Skill_Icon, Gray, 1, Spread).ease(Ease::Linear))
      .join(propertyTo(Skill_Bg, Gray, 1, Spread).ease(Ease::Linear))
      .append(propertyTo(Skill_Icon, Flow, 1, Sweep).ease(Ease::Linear))
      .join(propertyTo(Skill_Bg, Flow, 1, Sweep).ease(Ease::Linear))
      .insert(0, scaleTo(&Skill_Bg->object(), 1, 1).ease(Ease::OutElastic))
      .insert(0, scaleTo(Light, 1, 0.6f).ease(Ease::OutBack))
      .call(Delegate<>::with(this, [this] { SetMaterialProp(1, 0); }))
      .real()
      .target(this);
}

void TalentItemCtrl::PlayUnlockCardAni(std::function<void()> onFinish) {
  CardEffect->setActive(true);
  SoundManager::Instance().PlayUI(Const::Sound::Talent_Card);
  const auto end = [this, onFinish = std::move(onFinish)] {
    CardEffect->setActive(false);
    SetData(talent_);
    if (onFinish) onFinish();
  };
  // Tied to CardEffect and not to the card, so the killTweens(this) in SetData leaves this wait
  // alone.
  sequence().wait(0.5f).call(Delegate<>::with(this, end)).target(CardEffect);
}

}  // namespace game
