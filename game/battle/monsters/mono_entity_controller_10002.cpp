// Walks to the hero and stops now and then to call others around itself.
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/monsters/monster_controller.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/battle/util/nav_mesh_areas.h"
#include "game/tables/entity.h"

namespace game {

namespace {

// Two states take turns: a walk of MoveTime seconds, then a call that leads back to the walk. Both
// registered rows run this same code and differ in their parameters and in whether the others are
// called one by one.
class MonoEntityController10002 : public MonsterController {
  enum { Walk = 1, Calling = 3 };

  int GetDefaultStateID() const override { return Walk; }

  void OnInit() override {
    constexpr int oneByOne = 20022;
    const float moveTime = float(GetParam("MoveTime")), range = float(GetParam("CallRange"));
    const int most = int(GetParam("CallTimes"));
    PlayAnimation("Move", true);
    // Both ends of the time range are the same, so each walk lasts equally long.
    AddFollow({.state = Walk, .seconds = vec2(moveTime), .next = [this] { ChangeState(Calling); }});
    AddCall({.state = Calling,
             .after = Walk,
             .id = int(GetParam("CallId")),
             .count = int(GetParam("CallCount")),
             .seconds = 1,
             .place =
                 [=, this] {
                   // Drawn from a square that reaches CallRange to each side, then clamped to the
                   // area this monster may use, so that a call near a wall stays within bounds.
                   const vec2 beside(chance().range(-range, range), chance().range(-range, range));
                   return battle().map->ClampToNavBounds(position() + beside, NavMeshAreas::GetArea(row().ThroughWall));
                 },
             .may = [=, this] { return calls_++ <= most; },
             .oneByOne = row().ControllerId == oneByOne});
  }

  int calls_ = 0;
};
const bool known = ClassHelper::registerClass<MonoEntityController, MonoEntityController10002>(10002) &&
                   ClassHelper::registerClass<MonoEntityController, MonoEntityController10002>(20022);

}  // namespace

}  // namespace game
