// Defines how a shot starts by a single number, "Type": of its last four digits, the first two are the kind of shot,
// the others the target. The game's table rows name launchers instead (launcher_creator.h).
#pragma once

#include <optional>

#include "game/battle/weapons/bullet_param.h"

namespace game {

class Battle;
class JsonObject;

namespace BulletParamHandler {

std::optional<BulletParam> GetParam(Battle& battle, const JsonObject& param, vec2 pos);
std::optional<BulletParam> GetParam(Battle& battle, int type, int other, vec2 pos);

}  // namespace BulletParamHandler
}  // namespace game
