/*
 * Scatters drops in a ring, once around the origin at the start and then again and again around
 * the hero. Either part is left out if its list in the mission doesn't have the expected length.
 */
#include "game/battle/spawning/flush_control_exp.h"

#include "game/battle/core/battle.h"
#include "game/battle/core/drops.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/tables/mission.h"

namespace game {

// Everything from one draw lies in the same place.
static void scatter(Battle& battle, vec2 around, const std::vector<int>& ring, int group, int places) {
  // The first two numbers of a list describe the ring; group and places come from later ones.
  const FlushPosCircle shape(battle, float(ring[0]), float(ring[1]));
  for (const vec2 at : shape.GetFlushPos(around, places, false)) {
    std::vector<int> items;
    DrawDrop(group, items);
    for (const int item : items) battle.factory->CreateItemEntity(at, item);
  }
}

FlushControl_Exp::FlushControl_Exp(Battle& battle) {
  if (const std::vector<int>& first = battle.mission.ExpStartRange; first.size() == 4) {
    scatter(battle, vec2(0), first, first[2], first[3]);
  }
  if (const std::vector<int>& later = battle.mission.ExpBattleRange; later.size() == 5) {
    // Fires for the first time after a full interval. It refers to the mission's list instead of
    // copying it, and reads the hero's position anew each time.
    interval_.emplace(float(later[3]),
                      [&battle, &later] { scatter(battle, battle.player->Position, later, later[2], later[4]); });
  }
}

void FlushControl_Exp::Update(float deltaTime) {
  if (interval_) interval_->Update(deltaTime);
}

}  // namespace game
