#include "game/battle/actors/mono_entity_controller_player.h"

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/stats/stats_registry.h"

namespace game {

void MonoEntityControllerPlayer::OnInit() { battle().player->Position = position(); }

void MonoEntityControllerPlayer::OnUpdate(float deltaTime) {
  BattlePlayerState& player = *battle().player;
  player.Position = position();
  if (player.IsDead()) return;

  const vec2 input = player.MoveInput;
  player.MoveDirection = input;
  if (input != vec2(0)) player.AimDirection = input;
  if (input.x != 0) player.FaceRight = input.x > 0;
  data().SetFacing(player.FaceRight);

  // The screen is higher than wide: up and down he is a little quicker.
  const float speed = battle().stats->PlayerGroup.GetMoveSpeed() * (1 + 0.23f * input.y * input.y);
  const vec2 target = player.ClampPosition(position() + input * (speed * deltaTime));
  if (player.UseNavMove) {
    Translate(target - position());
  } else {
    battle().go->bodies.at[size_t(data().Index)] = target;
  }
  player.Position = position();
}

}  // namespace game
