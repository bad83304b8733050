/*
 * Gives a boss two attacks to await from its fight: a stomp timed by an animation event, and a
 * punch that aims and pulls back at the same time and then flies the way it aimed.
 */
#include "game/battle/monsters/brawler.h"

#include "game/battle/core/battle.h"
#include "game/tables/entity.h"

namespace game {

Act Brawler::Stomp(const WeaponData& weapon) {
  constexpr float jump = 1.7f;
  BattleView& view = battle().view;
  const vec2 at = position();  // fixed, though the boss may be pushed meanwhile
  PlayAnimation("Jump", false);
  const FxHandle warning = view.ShowWarningCircle(at, ReachOf(weapon), jump);
  co_await Event("Land");
  view.EndFx(warning);
  Fire(weapon, at);
  view.PlaySound(StompSound);
  co_await AnimationEnd();
}

Act Brawler::Punch(Blow blow) {
  constexpr float flight = 1;
  PlayAnimation("Atk01_1", false);
  AddAnimation("Atk01_2", true, blow.windUp - GetAnimationTime("Atk01_1"));
  const float length = row().MoveSpeed * blow.speed * flight;
  vec2 way;
  const float pulling = GetAnimationTime("Atk01_3");
  const Act aim = Aim({.seconds = blow.windUp, .length = length, .still = pulling, .unturned = blow.unturned}, way);
  // With a wind-up of 2 seconds and an "Atk01_3" of 0.5, the box vanishes and the arm pulls back
  // at 1.5, so that this animation is over as the dash starts.
  const Act pull = PullBack(blow.windUp - pulling);
  co_await Together(aim, pull);
  battle().view.PlaySound(ChargeSound);
  PlayAnimation("Atk01_4", true);
  co_await Dash(way, flight, blow.speed);
  PlayAnimation("Atk01_5", false);
  co_await AnimationEnd();
}

Act Brawler::PullBack(float after) {
  co_await Wait(after);
  PlayAnimation("Atk01_3", false);
}

}  // namespace game
