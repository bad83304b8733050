// Nothing uses this yet, for rows name launchers (launcher_creator.h): how a shot starts by one number, "Type". Of its
// last four digits the first two say how, the others at whom.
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
