#include "game/ui/features/talent/talent_totals_ctrl.h"

#include "engine/anim/sequence.h"
#include "game/data/equipment/player_attributes.h"
#include "game/localisation/language_manager.h"

namespace game {

namespace {

AT_START(registerComponent<TalentTotalsCtrl>("TalentTotalsCtrl"));

}  // namespace

void TalentTotalsCtrl::describe(Fields<TalentTotalsCtrl>& f) {
  f.need(FIELDS(TalentTotalsCtrl, TextAttack, TextHp, Gain, Haze));
}

TalentTotalsCtrl::Total TalentTotalsCtrl::Now() {
  const StatsGroup hero = VornethOutside::TotalsOf(VornethOutside::BuildPlayerAttributes());
  return {int(hero.GetAp()), int(hero.GetMaxHp())};
}

void TalentTotalsCtrl::Show(const Total& total) {
  shown_ = total;
  TextAttack->set(LanguageManager::Instance().FormatCount(total.Ap));
  TextHp->set(LanguageManager::Instance().FormatCount(total.MaxHp));
}

void TalentTotalsCtrl::Refresh() {
  killTweens(this);
  Gain->object().setActive(false);
  Show(Now());
}

void TalentTotalsCtrl::PlayGain(std::string_view gain, vec3 from) {
  constexpr float Rise = 0.3f, Flight = 0.35f, Count = 0.5f;
  const Total before = shown_, after = Now();
  killTweens(this);
  Object& number = Gain->object();
  number.setActive(true);
  number.setScale(vec3(0.4f));
  number.setWorldPosition(from);
  Gain->set(gain);
  Haze->alpha = 1;
  for (const auto& text : {TextAttack, TextHp}) text->object().parent()->setScale(vec3(1));
  const vec3 above = from + vec3(0, 60 * number.worldScale().y / number.scale().y, 0);
  Sequence way = sequence();
  way.append(moveWorld(&number, above, Rise)).join(scaleTo(&number, 1.3f, Rise).ease(Ease::OutBack));
  Text* total = after.Ap != before.Ap ? TextAttack.get() : after.MaxHp != before.MaxHp ? TextHp.get() : nullptr;
  if (total) {
    way.append(moveWorld(&number, total->object().worldPosition(), Flight).ease(Ease::InQuad))
        .join(scaleTo(&number, 0.8f, Flight));
  } else {
    way.wait(Rise).append(fade(Haze, 0, Flight));
  }
  way.call(Delegate<>::with(this, [this] { Gain->object().setActive(false); }));
  if (total) {
    const auto count = [this, before, after](float share) {
      Show({int(std::lerp(float(before.Ap), float(after.Ap), share)),
            int(std::lerp(float(before.MaxHp), float(after.MaxHp), share))});
    };
    Object* pill = total->object().parent();
    way.append(tween<float>([] { return 0.f; }, count, 1, Count))
        .join(scaleTo(pill, 1.2f, 0.1f))
        .insert(Rise + Flight + 0.1f, scaleTo(pill, 1, 0.2f));
  }
  way.real().target(this);
}

}  // namespace game
