// The health with which the hero revives.
#pragma once

#include "game/battle/core/start_data.h"
#include "game/tables/constants.h"

namespace game {

constexpr int revivedHealth(EReviveType type) {  // in percent
  switch (type) {
    case EReviveType::Ad:
      return Constant::ad_revive_hp;
    case EReviveType::Diamond:
      return Constant::diamond_revive_hp;
    case EReviveType::RebornCoin:
      return Constant::coin_revive_hp;
    default:
      return 1;
  }
}

}  // namespace game
