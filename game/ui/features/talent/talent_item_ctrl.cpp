#include "game/ui/features/talent/talent_item_ctrl.h"

#include "engine/anim/sequence.h"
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

std::string valueOf(const TalentItemData& talent) {  // "+5%"; empty for great talents, whose effects aren't numbers
  const auto& stats = talent.Row->Value.members();
  const AttributeRow* row = stats.empty() ? nullptr : CsvAssistant::GetAttributeCsv().GetRowByKey(stats[0].name);
  return row && talent.IsOrdinary() ? "+" + ToObjectString(row->Type, row->ShowPercent, stats[0]) : "";
}

}  // namespace

void TalentItemCtrl::describe(Fields<TalentItemCtrl>& f) {
  f.need(FIELDS(TalentItemCtrl, ButtonTalent, Skill_Icon, Skill_Bg, Text_Value, RedCtrl, NextMark, CardEffect, Stars));
}

void TalentItemCtrl::created() {
  ButtonTalent->onClick = Delegate<>::with(this, [this] { OnClickEvent(*this); });
}

void TalentItemCtrl::SetData(const TalentItemData* shown) {
  killTweens(this);
  talent = shown;
  object().setActive(talent != nullptr);
  if (!talent) return;
  const bool learned = talent->GetState() == TalentState::Unlock;
  const char* look = learned ? "" : "_gray";
  Skill_Icon->setSprite(SpriteManager::GetTalentIcon(talent->Row->IconPath + look));
  Skill_Bg->setSprite(SpriteManager::GetTalentIcon(
      (talent->IsAdvanced() ? "Talent_Slot_Big_BG" : "Talent_Slot_Normal_BG") + std::string(look)));
  SetMaterialProp(1, 0);
  Stars->setActive(false);
  NextMark->setActive(IsNext());
  Text_Value->set(valueOf(*talent));
  RedCtrl->SetType(RedNodeType::eGreenUp);
  RedCtrl->SetValue(talent->CanBuy());
}

bool TalentItemCtrl::IsNext() const {
  const TalentState state = talent->GetState();
  return state == TalentState::Lock || (talent->Row->Before == 0 && state != TalentState::Unlock);
}

void TalentItemCtrl::SetMaterialProp(float gray, float flow) {
  for (const auto& image : {Skill_Icon, Skill_Bg}) {
    image->set(Gray, gray);
    image->set(Flow, flow);
  }
}

void TalentItemCtrl::PlayUnlock() {
  constexpr float Spread = 0.2f, Sweep = 0.33f;
  killTweens(this);
  SetMaterialProp(0, 0);
  Skill_Bg->object().setScale(vec3(0.9f));
  Stars->setActive(true);
  sequence()
      .append(propertyTo(Skill_Icon, Gray, 1, Spread))
      .join(propertyTo(Skill_Bg, Gray, 1, Spread))
      .append(propertyTo(Skill_Icon, Flow, 1, Sweep))
      .join(propertyTo(Skill_Bg, Flow, 1, Sweep))
      .insert(0, scaleTo(&Skill_Bg->object(), 1, 1).ease(Ease::OutElastic))
      .call(Delegate<>::with(this, [this] { SetMaterialProp(1, 0); }))
      .real()
      .target(this);
}

void TalentItemCtrl::PlayUnlockCardAni(std::function<void()> onFinish) {
  CardEffect->setActive(true);
  SoundManager::Instance().PlayUI(Const::Sound::Talent_Card);
  const auto end = [this, onFinish = std::move(onFinish)] {
    CardEffect->setActive(false);
    SetData(talent);
    if (onFinish) onFinish();
  };
  sequence().wait(0.5f).call(Delegate<>::with(this, end)).target(CardEffect);
}

}  // namespace game
