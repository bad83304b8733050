// The components of pickups, which live in a world of their own. A pickup also has CDestroy, and CId with its
// BattleItem row.
#pragma once

#include "game/battle/core/battle_view.h"
#include "game/battle/systems/components.h"
#include "game/tables/choices.h"

namespace game {

struct CItemMoveData {
  vec2 Position{0};
};
struct CItemInfoData {
  int Type = 0;  // a BattleItemType
  int TriggerFx = 0, DestroyFx = 0;
};
struct CItemFly {  // only while it flies to the hero; at first it moves away a little
  float Strength = -30;
};
struct CItemFlyWait {  // when this runs out, it flies to the hero by itself
  float Timer = 0;
};
struct CItemFlyBezier {  // while it is thrown to its place
  float Time = 0;
  vec2 StartPos{0}, EndPos{0}, MiddlePos{0};
  float Value = 0;  // seconds so far
};
struct CItemTrail {  // an effect that follows it until it flies to the hero
  FxHandle Fx = 0;
};
struct CItemGuideData {
  int GuideSingleId = 0, GuideType = 0;
};

}  // namespace game
