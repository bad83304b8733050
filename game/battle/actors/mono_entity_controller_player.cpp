#include "game/battle/actors/mono_entity_controller_player.h"

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/util/math_vek.h"
#include "game/tables/entity.h"

namespace game {

// Sets the points from which the weapon in hand fires. The view draws its muzzles there.
static void placeMuzzles(BattlePlayerState& player) {
  constexpr float barrel = 0.7f, betweenBarrels = 0.3f, betweenHands = 0.8f;
  const vec2 ahead = MathVek::normalised(player.AimDirection), right(ahead.y, -ahead.x);
  const vec2 muzzle = player.Position + ahead * barrel;
  player.ShotgunFirePoint = muzzle;
  player.GatlinFirePoint1 = muzzle - right * (betweenBarrels / 2);
  player.GatlinFirePoint2 = muzzle + right * (betweenBarrels / 2);
  player.RevolverFirePoint1 = muzzle + right * (betweenHands / 2);
  player.RevolverFirePoint2 = muzzle - right * (betweenHands / 2);
}

void MonoEntityControllerPlayer::OnInit() {
  battle().player->Position = position();
  placeMuzzles(*battle().player);
}

void MonoEntityControllerPlayer::OnUpdate(float deltaTime) {
  BattlePlayerState& player = *battle().player;
  player.Position = position();
  if (player.IsDead()) return;

  const vec2 input = player.MoveInput;
  player.MoveDirection = input;
  if (input != vec2(0)) player.AimDirection = input;
  if (input.x != 0) player.FaceRight = input.x > 0;
  data().SetFacing(player.FaceRight);

  // The screen is higher than wide, so the hero is a little faster up and down.
  const float speed = battle().stats->PlayerGroup.GetMoveSpeed() * (1 + 0.23f * input.y * input.y);
  const vec2 target = player.ClampPosition(position() + input * (speed * deltaTime));
  // Bosses push the hero around, but give way at a fence: otherwise a boss could hold the hero there for good.
  constexpr float atFence = 1.5f;
  constexpr uint8_t beforeBosses = 1;
  uint8_t& priority = battle().go->bodies.priority[size_t(data().Index)];
  priority = player.IsInBarrier(position(), atFence) ? uint8_t(2 * row().NavmeshPriority) : beforeBosses;
  if (player.UseNavMove) {
    Translate(target - position());
  } else {
    battle().go->bodies.at[size_t(data().Index)] = target;
  }
  player.Position = position();
  placeMuzzles(player);
}

}  // namespace game
