/*
 * Draws one slot with its skill's icon, a frame, and an overlay that shows the light. SetSkill
 * only chooses the frame, which stays hidden until the slot becomes a result or flies to a card. A
 * passing light calls SelectNodeEnter and then SelectNodeExit, and a light that stays calls
 * SelectNodeSelect. Fades of the overlay are targeted at ImageSelect, so that a new light or Stop
 * can end them.
 */
#include "game/ui/battle/lottery_ui_slot_train_item.h"

#include "game/panels/ui_assistant.h"
#include "game/sound/sound_manager.h"
#include "game/ui/battle/lottery_tweens.h"

namespace game {

namespace {

constexpr int SelectSound = 19, FirstNote = 30;

// Accepts null, since both particles are optional in describe.
void quench(const Ref<Particles>& particles) {
  if (!particles) return;
  particles->stop();
  particles->clear();
}

AT_START(registerComponent<LotteryUISlotTrainItem>("LotteryUISlotTrainItem"));

}  // namespace

void LotteryUISlotTrainItem::describe(Fields<LotteryUISlotTrainItem>& f) {
  f.need(FIELDS(LotteryUISlotTrainItem, ImageBGs, ImageIcon, ImageSelect, Animator))
      .maybe(FIELDS(LotteryUISlotTrainItem, EnterParticle, SelectParticle));
}

void LotteryUISlotTrainItem::Reset() {
  Stop();
  Animator->play("Enter");
  UIAssistant::SetActiveAll(ImageBGs, false);
}

void LotteryUISlotTrainItem::Stop() {
  killTweens(Ref<Thing>(ImageSelect));
  UIAssistant::SetAlpha(*ImageSelect, 0);
  quench(EnterParticle);
  quench(SelectParticle);
}

void LotteryUISlotTrainItem::SetSkill(const SkillInfo& skill) {
  // The kind is tested first, so a supply gets frame 0 whatever IsEvolved says.
  bgKind_ = skill.Kind == SkillKind::Supply ? 0 : skill.IsEvolved ? 2 : 1;
  ImageIcon->setSprite(UIAssistant::GetSkillIcon(skill.Id));
}

void LotteryUISlotTrainItem::showFrame() {
  for (size_t i = 0; i < ImageBGs.size(); ++i) ImageBGs[i]->setActive(i == bgKind_);
}

void LotteryUISlotTrainItem::ResultItemFly() {
  showFrame();
  Animator->play("ItemFly");
}

// ---- lights

void LotteryUISlotTrainItem::SelectNodeEnter(bool effects) {
  if (effects) {
    if (EnterParticle) EnterParticle->play();
    // The fade from an earlier exit may still run for up to 0.4 s and would darken the slot that
    // is lit here.
    killTweens(Ref<Thing>(ImageSelect));
  }
  UIAssistant::SetAlpha(*ImageSelect, 1);
  if (soundIndex_ >= 0) SoundManager::Instance().PlayUI(FirstNote + soundIndex_);
}

void LotteryUISlotTrainItem::SelectNodeExit(bool effects) {
  // Without effects the slot goes dark at once; with them the slow fade leaves a trail behind the
  // light.
  if (!effects) return UIAssistant::SetAlpha(*ImageSelect, 0);
  if (EnterParticle) EnterParticle->stop();
  killTweens(Ref<Thing>(ImageSelect));
  lotterySequence().append(fade(ImageSelect, 0, 0.4f)).target(ImageSelect);
}

void LotteryUISlotTrainItem::SelectNodeSelect(bool skipEffects) {
  object().setSibling(object().parent()->childCount() - 1);  // above its neighbours
  SoundManager::Instance().PlayUI(SelectSound);
  showFrame();
  ImageIcon->object().setScale(vec3(1));
  // After a skip the sound, frame and icon size are still set, and just the particles and the
  // pulses are left out.
  if (skipEffects) return;
  if (SelectParticle) SelectParticle->play();
  // Runs between the two pulses, 0.4 s after the start.
  const auto settle = Delegate<>::with(this, [this] {
    if (EnterParticle) EnterParticle->stop();
  });
  const Ref<Object> slot = &object();
  lotterySequence()
      .append(scaleTo(slot, 1.2f, 0.2f))
      .append(scaleTo(slot, 1, 0.2f))
      .call(settle)
      .append(scaleTo(slot, 1.2f, 0.2f))
      .append(scaleTo(slot, 1, 0.2f));
}

// Takes twice change plus hold: 0.1 and 0.4 give 0.6 s.
void LotteryUISlotTrainItem::ShowHighLight(float change, float hold) {
  lotterySequence()
      .append(fade(ImageSelect, 1, change))
      .wait(hold)
      .append(fade(ImageSelect, 0, change))
      .target(ImageSelect);
}

}  // namespace game
