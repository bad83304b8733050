/*
 * Turns a shot's number into its starting parameters: one overload splits the number, the other
 * picks the kind and takes directions from the battle.
 */
#include "game/spare/bullet_param_handler.h"

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/glog.h"
#include "game/tables/json_object.h"

namespace game {

std::optional<BulletParam> BulletParamHandler::GetParam(Battle& battle, const JsonObject& param, vec2 pos) {
  if (!param.has("Type")) {
    GLog::LogError("Can't find Bullet type in param.");
    return std::nullopt;
  }
  // Drops everything above the fifth digit: 300102 leaves 102, which is kind 1 and target 2.
  const int value = param.whole("Type") % 100000;
  return GetParam(battle, value / 100, value % 100, pos);
}

std::optional<BulletParam> BulletParamHandler::GetParam(Battle& battle, int type, int other, vec2 pos) {
  const GoManager& go = *battle.go;
  if (type == 0) return BulletParam_Const{};
  if (type == 1 && other == 1) return BulletParam_Straight{MathVek::normalised(battle.player->Position - pos)};
  // With no enemy to aim at, the shot goes along +y.
  if (type == 1 && other == 2) return BulletParam_Straight{go.NearestEnemyPos ? go.GetNearestDirection() : vec2(0, 1)};
  if (type == 2) return BulletParam_FollowPlayer{};
  // Other pairs, such as kind 1 with target 3, give nothing and log nothing.
  return std::nullopt;
}

}  // namespace game
