/*
 * Darkens the background, reveals the won skills card by card, and lets the close button pop up at
 * the end. ShowResult lays these steps out on one sequence, and each card's step calls ShowSkill,
 * which starts a sequence of its own for the flight from the ring. Reset brings back the hidden
 * state from which a show starts.
 */
#include "game/ui/battle/lottery_ui_slot_result.h"

#include "game/panels/ui_assistant.h"
#include "game/sound/sound_manager.h"
#include "game/ui/battle/lottery_tweens.h"
#include "game/ui/battle/running_battle.h"

namespace game {

namespace {

constexpr int PrizeSound = 4;
constexpr float Dim = 0.75f;  // darkness of the background

AT_START(registerComponent<LotteryUISlotResult>("LotteryUISlotResult") &&
         registerComponent<LotteryUISlotResultItem>("LotteryUISlotResultItem"));

}  // namespace

void LotteryUISlotResultItem::describe(Fields<LotteryUISlotResultItem>& f) {
  f.need(FIELDS(LotteryUISlotResultItem, Animator, SkillItem, SlotItem));
}

void LotteryUISlotResultItem::ShowSkill(const SkillInfo& skill, vec3 from) {
  Object& flying = SlotItem->object();
  flying.setActive(true);
  SkillItem->ShowSkill(skill);
  Animator->play("Enter");
  // This order matters: Reset hides all frames of the flying slot, SetSkill chooses the new one,
  // and ResultItemFly makes it visible.
  SlotItem->Reset();
  SlotItem->SetSkill(skill);
  SlotItem->ResultItemFly();
  flying.setWorldPosition(from);
  const auto arrive = Delegate<>::with(this, [this] {
    SlotItem->object().setActive(false);
    SoundManager::Instance().PlayUI(PrizeSound);
    Animator->play("Show");
  });
  lotterySequence().append(moveWorld(&flying, object().worldPosition(), 0.2f)).wait(0.4f).call(arrive);
}

void LotteryUISlotResult::describe(Fields<LotteryUISlotResult>& f) {
  f.need(FIELDS(LotteryUISlotResult, BackgroundImage, ResultItems, ButtonClose));
}

void LotteryUISlotResult::Reset() {
  object().setActive(false);
  UIAssistant::SetAlpha(*BackgroundImage, 0);
  for (const Ref<LotteryUISlotResultItem>& card : ResultItems) card->Reset(), card->object().setActive(false);
}

// If the present also contains the level below, only the difference is shown.
static SkillInfo infoOf(int skill, const std::vector<LotteryResult>& results) {
  SkillInfo info = runningBattle().skills->GetSkill(skill);
  // Relies on the level below having the id just before. If the present holds 41 and 42, and 42 is
  // level 3, its Owned becomes 2.
  if (std::ranges::count(results, skill - 1, &LotteryResult::skill) > 0) info.Owned = info.Level - 1;
  return info;
}

void LotteryUISlotResult::ShowResult(const std::vector<LotteryResult>& results) {
  object().setActive(true);
  Sequence show = lotterySequence();
  show.append(fade(BackgroundImage, Dim, 0.5f));
  for (size_t i = 0; i < std::min(results.size(), ResultItems.size()); ++i) {
    const Ref<LotteryUISlotResultItem> card = ResultItems[i];
    card->object().setActive(true);
    if (i > 0) show.wait(0.2f);
    // The info and the position are worked out now and copied into the step, since results is only
    // a reference and may be gone when the step runs. The steps are 0.2 s apart, so a card starts
    // while the one before it is still in its 0.6 s flight and wait.
    show.call(Delegate<>::with(this, [card, info = infoOf(results[i].skill, results), from = results[i].from] {
      card->ShowSkill(info, from);
    }));
  }
  const Ref<Object> button = ButtonClose->object().parent();  // the parent, since pressing scales the button itself
  button->setScale(vec3(0));
  show.wait(0.5f).append(scaleTo(button, 1.2f, 0.2f)).append(scaleTo(button, 1, 0.2f));
}

}  // namespace game
