// With how much of his health the hero gets up again. It is told to whoever is asked to pay for it.
#pragma once

#include "game/battle/core/start_data.h"

namespace game {

constexpr int revivedHealth(EReviveType type) {  // in percent
  return type == EReviveType::Ad ? 50 : type == EReviveType::EQUIP ? 1 : 100;
}

}  // namespace game
