#include "game/battle/monsters/brawler.h"

#include "game/battle/core/battle.h"
#include "game/tables/entity.h"

namespace game {

Act Brawler::Stomp(const WeaponData& weapon) {
  constexpr float jump = 1.7f;
  BattleView& view = battle().view;
  PlayAnimation("Jump", false);
  {
    const Warning warning{view, view.ShowWarningCircle(position(), ReachOf(weapon), jump)};
    co_await Event("Land");
  }
  Fire(weapon, position());
  view.PlaySound(LandingSound);
  co_await AnimationEnd();
}

Act Brawler::Punch(Blow blow) {
  constexpr float flight = 1;
  constexpr int sound = 40;
  PlayAnimation("Atk01_1", false);
  AddAnimation("Atk01_2", true, blow.windUp - GetAnimationTime("Atk01_1"));
  const float length = row().MoveSpeed * blow.speed * flight;
  vec2 way;
  co_await Aim({blow.windUp - GetAnimationTime("Atk01_3"), length, 0, blow.unturned}, way);
  PlayAnimation("Atk01_3", false);
  co_await AnimationEnd();
  if (blow.unturned == 0) way = ToPlayer();
  battle().view.PlaySound(sound);
  PlayAnimation("Atk01_4", true);
  co_await Dash(way, flight, blow.speed);
  PlayAnimation("Atk01_5", false);
  co_await AnimationEnd();
}

}  // namespace game
