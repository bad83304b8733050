// Elites that walk to the hero and stop now and then to summon others around themselves: Uncle Garlick, Toadstool
// Sally, Auntie Humbug, Saturnine, Grandma Cider, Colonel Roller, Big Chill and Old Wax.
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/battle/util/nav_mesh_areas.h"
#include "game/tables/entity.h"

namespace game {

namespace {

class Caller : public ActingMonster {
  Act Fight() override {
    const float moveTime = float(GetParam("MoveTime")), range = float(GetParam("CallRange"));
    const int id = int(GetParam("CallId")), count = int(GetParam("CallCount")), most = int(GetParam("CallTimes"));
    const int area = NavMeshAreas::GetArea(row().ThroughWall);
    const bool oneByOne = row().ControllerId == 20022;
    PlayAnimation("Move", true);
    for (int calls = 0;;) {
      co_await Follow(moveTime);
      if (calls++ > most) continue;
      std::vector<vec2> places;
      for (int i = 0; i < count; ++i) {
        const float z = chance().range(-range, range), x = chance().range(-range, range);
        const vec2 beside(x, z);
        places.push_back(battle().map->ClampToNavBounds(position() + beside, area));
      }
      co_await CallTo(places, id, 1, oneByOne);
    }
  }
};
AT_START(registerController<Caller>(10002, "Death Move") && registerController<Caller>(20022, "Death Move"));

}  // namespace

}  // namespace game
