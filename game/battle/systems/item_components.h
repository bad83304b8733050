// What lies on the ground, in a world of its own. Besides these a pickup has CId, with its BattleItem row, and
// CDestroy.
#pragma once

#include "game/battle/core/battle_view.h"
#include "game/battle/systems/components.h"
#include "game/tables/choices.h"

namespace game {

struct CItemMoveData {
  vec2 Position{0};
};
struct CItemInfoData {
  int Type = 0;  // an BattleItemType
  int TriggerFx = 0, DestroyFx = 0;
};
struct CItemFly {  // only while it flies to the hero, first a little away from him
  float Strength = -30;
};
struct CItemFlyWait {  // then it flies by itself
  float Timer = 0;
};
struct CItemFlyBezier {  // while it is thrown to its place
  float Time = 0;
  vec2 StartPos{0}, EndPos{0}, MiddlePos{0};
  float Value = 0;  // seconds so far
  int Hops = 0;     // when it has come down; each is half as high and far as the one before
  void Hop() {
    const vec2 way = (EndPos - StartPos) / 2.f, up = (MiddlePos - StartPos - way) / 2.f;
    *this = {Time * 0.7f, EndPos, EndPos + way, EndPos + way / 2.f + up, 0, Hops};
  }
};
struct CItemTrail {  // an effect that goes with it until it flies to the hero
  FxHandle Fx = 0;
};
struct CItemGuideData {
  int GuideSingleId = 0, GuideType = 0;
};

}  // namespace game
