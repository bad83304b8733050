/*
 * Shows two numbers and lets a gain fly to the one it raises. PlayGain finds that number by
 * comparing the stored totals with fresh ones, so the gain must already be in the hero's
 * attributes, and Refresh must have stored the totals before it. The flight ends in CountUp, which
 * moves the numbers on to the new totals. total_ is the goal and shown_ is what stands on the
 * screen; they differ while a flight or a count runs.
 */
#include "game/ui/features/talent/talent_totals_ctrl.h"

#include "engine/anim/sequence.h"
#include "game/data/equipment/player_attributes.h"
#include "game/localisation/language_manager.h"

namespace game {

namespace {

AT_START(registerComponent<TalentTotalsCtrl>("TalentTotalsCtrl"));

}  // namespace

void TalentTotalsCtrl::describe(Fields<TalentTotalsCtrl>& f) {
  f.need(FIELDS(TalentTotalsCtrl, TextAttack, TextHp, Gain, Fade));
}

void TalentTotalsCtrl::Refresh() {
  // This comes first, or a running count would write over the fresh numbers.
  StopGain();
  Show(total_ = Now());
}

void TalentTotalsCtrl::StopGain() {
  killTweens(this);
  Gain->object().setActive(false);
  for (const auto& text : {TextAttack, TextHp}) text->object().parent()->setScale(vec3(1));
}

vec2 TalentTotalsCtrl::Now() {
  const StatsGroup hero = VornethOutside::TotalsOf(VornethOutside::BuildPlayerAttributes());
  return {int(hero.GetAp()), int(hero.GetMaxHp())};
}

void TalentTotalsCtrl::Show(vec2 total) {
  shown_ = total;
  TextAttack->set(LanguageManager::Instance().FormatCount(int(total.x)));
  TextHp->set(LanguageManager::Instance().FormatCount(int(total.y)));
}

void TalentTotalsCtrl::PlayGain(std::string_view gain, vec3 from) {
  constexpr float Rise = 0.3f, Flight = 0.35f;
  const vec2 before = std::exchange(total_, Now());
  // If both have changed, the gain flies to the attack; null makes it fade instead.
  const Ref<Text> raised = total_.x != before.x ? TextAttack : total_.y != before.y ? TextHp : nullptr;
  Object& number = Gain->object();
  StopGain();  // the new one also finishes an earlier count
  Gain->set(gain);
  Fade->alpha = 1;
  number.setActive(true);
  number.setScale(vec3(0.4f));
  number.setWorldPosition(from);

  // 60 units of the layout, turned into world units by the parent's scale.
  const vec3 above = from + vec3(0, 60, 0) * number.parent()->worldScale();
  Sequence way = sequence();
  way.append(moveWorld(&number, above, Rise)).join(scaleTo(&number, 1.3f, Rise).ease(Ease::OutBack));
  if (raised) {
    way.append(moveWorld(&number, raised->object().worldPosition(), Flight).ease(Ease::InQuad))
        .join(scaleTo(&number, 0.5f, Flight));
  } else {
    way.wait(Rise).append(fade(Fade, 0, Flight));
  }
  way.call(Delegate<>::with(this, [this, raised] { CountUp(raised); })).real().target(this);
}

void TalentTotalsCtrl::CountUp(const Ref<Text>& raised) {
  Gain->object().setActive(false);
  Sequence count = sequence();
  // Starts from what is on the screen: if a count from 100 to 110 was cut off at 104 and the total
  // is now 125, it runs from 104 to 125.
  count.append(tween<vec2>([this] { return shown_; }, [this](vec2 total) { Show(total); }, total_, 0.5f));
  if (raised) {
    Object* pill = raised->object().parent();
    pill->setScale(vec3(1.25f));
    count.join(scaleTo(pill, 1, 0.3f));
  }
  count.real().target(this);
}

}  // namespace game
