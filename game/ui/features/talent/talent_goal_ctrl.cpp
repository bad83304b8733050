/*
 * Works out which great talent comes next and fills the card with it. Refresh derives everything
 * from the current progress, level and strands, and leaves the result in talent_, which the
 * button's handler reads at a tap. Nothing here listens for changes, so the owner has to call
 * Refresh or PlayNext after one.
 */
#include "game/ui/features/talent/talent_goal_ctrl.h"

#include "engine/anim/sequence.h"
#include "game/data/rules/items.h"
#include "game/data/rules/player_rules.h"
#include "game/localisation/multi_language_assistant.h"
#include "game/resources/sprite_manager.h"
#include "game/tables/talent.h"

namespace game {

using namespace VornethOutside;

namespace {

AT_START(registerComponent<TalentGoalCtrl>("TalentGoalCtrl"));

}  // namespace

void TalentGoalCtrl::describe(Fields<TalentGoalCtrl>& f) {
  f.need(FIELDS(TalentGoalCtrl, Button, Flower, Icon, Title, Name, Effect, Cost, Strands, LevelText, Level, Red));
}

void TalentGoalCtrl::created() {
  Button->onClick = Delegate<>::with(this, [this] {
    // Once all are learned there is nothing to open, so a tap does nothing.
    if (talent_) OnClick(*talent_);
  });
}

void TalentGoalCtrl::Refresh() {
  const TalentRules::Series& great = TalentRules::Advanced();
  // Ids in a series are consecutive. If it ran from 201 to 240, progress 0 would give 201 by the
  // max, 205 would give 206, and 240 would give 241, which is past the end and leaves talent_
  // null.
  const int learned = TalentRules::GetAdvancedProgress(), next = std::max(learned + 1, great.first);
  talent_ = next <= great.last ? TalentRules::GetTalent(next) : nullptr;
  // After the last one the card keeps showing it, in colour instead of grey.
  const TalentItemData& shown = talent_ ? *talent_ : *TalentRules::GetTalent(great.last);
  const char* look = talent_ ? "_gray" : "";
  Flower->setSprite(SpriteManager::GetTalentIcon(std::string("Talent_Slot_Big_BG") + look));
  Icon->setSprite(SpriteManager::GetTalentIcon(shown.Row->IconPath + look));
  Title->set(say(talent_ ? "Talent_NextGreat" : "Talent_AllGreat"));
  Name->set(LanguageManager::Instance().GetLanguageByID(shown.Row->NameLanguage));
  Effect->set(MultiLanguageAssistant::GetAttributeMultiLanguageString(*shown.Row));

  const bool isTooEarly = talent_ && GetUserLevel() < talent_->LevelLimit();
  Level->setActive(isTooEarly);
  LevelText->set(say("LevelUp_Title", shown.LevelLimit()));
  Cost->setActive(talent_ != nullptr);
  // Keeps the maximum of the bar above zero, even for a talent that costs no strands.
  Strands->SetMax(std::max(shown.StoneCost(), 1));
  Strands->SetCurrent(ItemRules::GetDnaCount());
  Red->SetType(RedNodeType::eGreenUp);
  Red->SetValue(talent_ && talent_->CanBuy());
}

void TalentGoalCtrl::PlayNext() {
  Refresh();
  // Ends a pop that is still running, so that two tweens don't work on the same scale.
  killTweens(this);
  object().setScale(vec3(0.9f));
  sequence().append(scaleTo(&object(), 1, 0.5f).ease(Ease::OutBack)).real().target(this);
}

}  // namespace game
