/*
 * Puts weapons into the hero's hands, turns them towards the aim and plays the revolver's
 * animations. Init() hangs them under the avatar's holders: 0 for the kunai, 1 for the shotgun, 2
 * and 3 for the revolver. The revolver's skeletons then have hands as parents, so it has to show,
 * hide and destroy each of them itself.
 */
#include "game/arena/weapon_customizer.h"

#include <glm/trigonometric.hpp>

#include "game/arena/avatar_player.h"
#include "game/battle/core/player_state.h"

namespace game {

namespace {

AT_START(registerComponent<WeaponCustomizerKunai>("WeaponCustomizerKunai") &&
         registerComponent<WeaponCustomizerShotgun>("WeaponCustomizerShotgun") &&
         registerComponent<WeaponCustomizerRevolver>("WeaponCustomizerRevolver"));

constexpr float InFront = 0.01f;  // of the hand that holds it

void give(Object& weapon, const AvatarPlayer& avatar, int holder) {
  Object* hand = avatar.GetWeaponHolder(holder);
  // Without such a holder the weapon stays where it was.
  if (!hand) return;
  weapon.setParent(hand);
  weapon.setPosition({0, InFront, 0});
}

void aim(Object& weapon, vec2 direction) {  // it was painted pointing to the right
  // A direction of (1, 0) gives 0 degrees and (0, 1) gives −90.
  weapon.setEuler({0, glm::degrees(-std::atan2(direction.y, direction.x)), 0});
}

}  // namespace

void WeaponCustomizerKunai::Init(const AvatarPlayer& avatar) { give(object(), avatar, 0); }

void WeaponCustomizerShotgun::Init(const AvatarPlayer& avatar) { give(object(), avatar, 1); }
void WeaponCustomizerShotgun::SetAimDirection(vec2 direction) { aim(object(), direction); }

void WeaponCustomizerRevolver::describe(Fields<WeaponCustomizerRevolver>& f) {
  f.need(FIELDS(WeaponCustomizerRevolver, MainHand)).maybe(FIELDS(WeaponCustomizerRevolver, OffHand));
}

void WeaponCustomizerRevolver::Init(const AvatarPlayer& avatar) {
  give(MainHand->object(), avatar, 2);
  if (OffHand) give(OffHand->object(), avatar, 3);
}

void WeaponCustomizerRevolver::destroyed() {  // they are children of the hero's hands
  for (const auto& hand : {MainHand, OffHand}) {
    if (hand) destroy(hand->object());
  }
}

void WeaponCustomizerRevolver::SetVisible(bool value) {
  for (const auto& hand : {MainHand, OffHand}) {
    if (hand) hand->object().setActive(value);
  }
}

void WeaponCustomizerRevolver::SetAimDirection(vec2 direction) {
  for (const auto& hand : {MainHand, OffHand}) {
    if (hand) aim(hand->object(), direction);
  }
}

void WeaponCustomizerRevolver::Step(const BattlePlayerState& state, float) {
  constexpr float rearmTime = 0.6f;  // seconds that its animation takes
  const WeaponStateData* weapons[] = {&state.MainWeaponState, &state.SecondWeaponState};
  const Ref<Skeleton> hands[] = {MainHand, OffHand};
  for (int i = 0; i < 2; ++i) {
    if (!hands[i]) continue;
    const bool due = weapons[i]->Reloading && weapons[i]->ReloadCounter <= rearmTime;
    // Only the change to due starts the animation, otherwise it would start anew in every step
    // while due holds. The flag clears when due ends, so the next reload plays it again.
    if (due && !reloaded_[i]) hands[i]->set(0, "ZuoLun_Rearm", false);
    reloaded_[i] = due;
  }
}

void WeaponCustomizerRevolver::Fire(bool mainHand) {
  // A shot from the main hand falls back to OffHand if MainHand is empty; there is no fallback the
  // other way.
  const Ref<Skeleton>& hand = mainHand && MainHand ? MainHand : OffHand;
  if (hand) hand->set(0, "ZuoLun_Atk01", false);
}

}  // namespace game
