/*
 * Fills the health bar and shows either a cooldown bar or single shots for the weapon in hand.
 * SetSliderWeaponId chooses the kind of display when the weapon changes, and UpdateWeaponSlider
 * then feeds that display from the player's state, so the choice has to be made first.
 * ShowGetEquip is independent of both and plays a short animation on the icon.
 */
#include "game/arena/hp_slider.h"

#include <algorithm>

#include "engine/anim/sequence.h"
#include "game/battle/core/player_state.h"
#include "game/tables/choices.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

AT_START(registerComponent<MonoCooldownSlider>("MonoCooldownSlider") &&
         registerComponent<MonoAmmoSlider>("MonoAmmoSlider") && registerComponent<MonoHpSlider>("MonoHpSlider"));

struct Share {
  float percent;
  Colour colour;
};
// Must stay ascending: GetPercentColor takes the first entry that is not below the given share.
const Share shares[] = {
    {0.15f, *parseColour("#FF3B6B")}, {0.35f, *parseColour("#FFC233")}, {0.6f, *parseColour("#63D471")}};

}  // namespace

void MonoCooldownSlider::UpdateCooldownWithPlayerWeaponData(const WeaponStateData& weapon) {
  // The bar fills as the counter falls: with 0.5 of 2 seconds left it stands at 0.75. A weapon
  // without reload time shows a full bar, which also avoids dividing by zero.
  HpSlider->fill = weapon.ReloadTime > 0 ? (weapon.ReloadTime - weapon.ReloadCounter) / weapon.ReloadTime : 1;
}

void MonoAmmoSlider::SetBulletCount(int count) {
  for (size_t i = 0; i < Ammos.size(); ++i) Ammos[i]->setActive(int(i) < count);
}

void MonoHpSlider::describe(Fields<MonoHpSlider>& f) {
  f.need(FIELDS(MonoHpSlider, HpSlider, EquipIcon, CooldownSliderMainHand, CooldownSliderOffHand, AmmoSliderMainHand,
                AmmoSliderOffHand));
}

void MonoHpSlider::SetValue(int value, int max) {
  const float percent = max > 0 ? float(value) / float(max) : 0;
  HpSlider->fill = percent;
  HpSlider->colour = GetPercentColor(percent);
}

Colour MonoHpSlider::GetPercentColor(float percent) {
  const auto next = std::ranges::find_if(shares, [percent](const Share& share) { return percent <= share.percent; });
  if (next == std::end(shares)) return shares[std::size(shares) - 1].colour;
  if (next == std::begin(shares)) return next->colour;
  // Both ends are handled above, so there is an entry before this one. A share of 0.25 lies
  // between 0.15 and 0.35, so t is 0.5 and the colour is halfway between theirs.
  const Share& before = *(next - 1);
  const float t = (percent - before.percent) / (next->percent - before.percent);
  const auto mixed = [t](float from, float to) { return from + (to - from) * t; };
  return {mixed(before.colour.r, next->colour.r), mixed(before.colour.g, next->colour.g),
          mixed(before.colour.b, next->colour.b), 1};
}

void MonoHpSlider::SetSliderWeaponId(int weaponId) {
  constexpr float leastCooldown = 0.3f;  // a quicker one would only flicker
  const WeaponRow* weapon = CsvAssistant::GetWeaponCsv().GetRowByKey(weaponId);
  bars_ = Bars::None;
  // Tested first, so this weapon shows its shots whatever its cooldown. An unknown id, such as the
  // 0 passed on creation, leaves no bars at all.
  if (weapon && weapon->weapon_skill_id == HeldWeapon::Revolver) {
    bars_ = Bars::Shots;
  } else if (weapon && weapon->CdTime >= leastCooldown) {
    bars_ = Bars::Cooldown;
  }
  hasSecondWeapon_ = bars_ == Bars::Shots && weapon->Params.has("SecondWeaponId");
  CooldownSliderMainHand->object().setActive(bars_ == Bars::Cooldown);
  // These start hidden even for a weapon with shots; UpdateWeaponSlider turns on those it needs.
  for (Component* other : std::initializer_list<Component*>{CooldownSliderOffHand.get(), AmmoSliderMainHand.get(),
                                                            AmmoSliderOffHand.get()}) {
    other->object().setActive(false);
  }
}

void MonoHpSlider::UpdateWeaponSlider(const BattlePlayerState& state) {
  if (bars_ == Bars::Cooldown) CooldownSliderMainHand->UpdateCooldownWithPlayerWeaponData(state.MainWeaponState);
  if (bars_ != Bars::Shots) return;
  const auto show = [](const WeaponStateData& weapon, MonoCooldownSlider& cooldown, MonoAmmoSlider& shots) {
    // Reload bar and shots take turns: exactly one of the two is active for each hand.
    cooldown.object().setActive(weapon.Reloading);
    shots.object().setActive(!weapon.Reloading);
    cooldown.UpdateCooldownWithPlayerWeaponData(weapon);
    shots.SetBulletCount(weapon.Trajectory);
  };
  show(state.MainWeaponState, *CooldownSliderMainHand.get(), *AmmoSliderMainHand.get());
  if (hasSecondWeapon_) show(state.SecondWeaponState, *CooldownSliderOffHand.get(), *AmmoSliderOffHand.get());
}

void MonoHpSlider::ShowGetEquip() {
  Object& icon = EquipIcon->object();
  // An animation still running from an earlier find would go on scaling and fading the icon, and
  // hide it in the middle of the new one. Scale and colour are then reset because the last run
  // left the icon faded out.
  killTweens(Ref<Thing>(EquipIcon));
  icon.setActive(true);
  icon.setScale(vec3(1));
  EquipIcon->colour = Colour{};
  sequence()
      .append(scaleTo(&icon, 1.2f, 0.2f))
      .append(scaleTo(&icon, 1, 0.1f))
      .append(fade(EquipIcon, 0, 0.2f))
      .call(Delegate<>::with(&icon, [hidden = Ref<Object>(&icon)] { hidden->setActive(false); }))
      .target(EquipIcon);
}

}  // namespace game
