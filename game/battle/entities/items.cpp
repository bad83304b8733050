// Making pickups.
#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/battle/systems/item_components.h"
#include "game/battle/util/nav_mesh_areas.h"
#include "game/framework/glog.h"
#include "game/tables/drop.h"

namespace game {

using ecs::Blueprint;

namespace {

// Spreads the work of a large drop: 12 queued pickups leave in three frames, as 5, 5 and 2.
constexpr int flightsAFrame = 5;

// The pickup gets there as if it walked, so that it can't end up inside a rock.
vec2 placeFor(const Battle& battle, vec2 position) {
  constexpr int area = NavMeshAreas::Walkable;
  constexpr float room = 0.5f;
  constexpr vec2 way(1, 0);
  const InGameMapCtrl& map = *battle.map;
  // Starts one unit to the left of the clamped place and steps back. For (7, 3) that is from (6,
  // 3) to (7, 3), or less far if something with a clearance of 0.5 doesn't fit.
  return nav::step(map.ground, map.ClampToNavBounds(position, area) - way, way, room, area);
}

}  // namespace

bool EntityFactory::isLeftOut(const BattleItemRow& row) const {
  return row.item_type == BattleItemType::Gold && battle_.isChallengeMode();
}

Blueprint EntityFactory::itemOf(vec2 position, const BattleItemRow& row) {
  const bool guided = row.item_GuideType != 0;
  // The flag in CId has to agree with the CItemGuideData part put in below.
  Blueprint parts = Blueprint::of(CId{0, row.id, guided ? ComponentFlags::CItemGuideData : 0}, CDestroy{},
                                  CItemMoveData{position}, CItemInfoData{row.item_type, row.TriggerFx, row.DestroyFx});
  // The trail is shown as soon as the parts are made, so call this only for a pickup that is then
  // created. That is why both ways in check isLeftOut() first.
  if (row.CreateFx != 0) parts.put(CItemTrail{battle_.view.ShowFx({.id = row.CreateFx, .at = position})});
  if (guided) parts.put(CItemGuideData{guideSerial_.Get(), row.item_GuideType});
  if (row.item_type == BattleItemType::Equipment || row.item_type == BattleItemType::Scroll) parts.put(CItemFlyWait{1});
  return parts;
}

void EntityFactory::CreateItemEntity(vec2 position, const BattleItemRow& row) {
  if (isLeftOut(row)) return;
  battle_.itemWorld.create(itemOf(placeFor(battle_, position), row));
}

void EntityFactory::CreateItemEntity(vec2 position, int itemId) {
  // An id of 0 stands for no pickup and passes silently; an id without a row is logged.
  if (itemId == 0) return;
  const BattleItemRow* row = CsvAssistant::GetBattleItemCsv().GetRowByKey(itemId);
  if (row) return CreateItemEntity(position, *row);
  GLog::LogErrorOnce("Create item failed, item id - {0}.", itemId);
}

void EntityFactory::QueueItemFlight(vec2 from, vec2 to, const BattleItemRow& row) {
  // The target is corrected now, not at take-off. Only the address of the row is kept, so the row
  // must outlive the queue.
  if (!isLeftOut(row)) flights_.push_back({from, placeFor(battle_, to), &row});
}

void EntityFactory::Update() {
  for (int i = 0; i < flightsAFrame && !flights_.empty(); ++i) {
    const ItemFlight flight = flights_.front();
    flights_.pop_front();
    // The flight's third point lies 5 above its start, as (2, 6) for a start at (2, 1), which
    // bends the path upwards.
    const vec2 above = flight.from + vec2(0, 5);
    battle_.itemWorld.create(itemOf(flight.from, *flight.row).put(CItemFlyBezier{1, flight.from, flight.to, above}));
  }
}

}  // namespace game
