// The health with which the hero revives. The offer to buy a revive names it, too.
#pragma once

#include "game/battle/core/start_data.h"

namespace game {

constexpr int revivedHealth(EReviveType type) {  // in percent
  return type == EReviveType::Ad ? 50 : type == EReviveType::EQUIP ? 1 : 100;
}

}  // namespace game
