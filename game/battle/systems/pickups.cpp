// Pickups, from where they fall to where they are collected.
//
// Thousands lie still; only their distance to the hero is checked. Pickups near the hero get CItemFly: they first move
// away a little, then fly to the hero ever faster. Those that arrive wait in ItemManager for SItemCollect.
#include <cmath>

#include "engine/bulk/rows.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/entities/item_manager.h"
#include "game/battle/skills/choice_queue.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/systems/item_components.h"
#include "game/battle/systems/systems.h"
#include "game/battle/weapons/screen_bomb.h"
#include "game/framework/glog.h"
#include "game/framework/vek_math.h"
#include "game/tables/drop.h"

namespace game {

using ecs::Entity, ecs::None;

// Expects pickups that were collected beforehand, since adding a component while walking the
// tables would change them. The other components are looked up after the add for the same reason:
// the pickup may have moved to another table.
static void attract(Battle& battle, const std::vector<Entity>& pickups) {
  for (const Entity pickup : pickups) {
    battle.itemWorld.add<CItemFly>(pickup);
    const int fx = battle.itemWorld.find<CItemInfoData>(pickup)->TriggerFx;
    if (fx != 0) battle.view.ShowFx({.id = fx, .at = battle.itemWorld.find<CItemMoveData>(pickup)->Position});
  }
}

// Sends all pickups that which(type, place) accepts to the hero, without their TriggerFx. Those
// already flying are left out, so calling this in every frame doesn't restart their flight.
// Pickups still being thrown may get CItemFly as well, but SItemFly doesn't move them until
// SItemBezier has landed them.
template <class Which>  // by type and place
static void attractAll(ecs::World& world, Which&& which) {
  static std::vector<Entity> all;
  all.clear();
  world.each<CItemInfoData, CItemMoveData>(None<CItemFly>{},
                                           [&](Entity entity, CItemInfoData& info, CItemMoveData& place) {
                                             if (which(info.Type, place.Position)) all.push_back(entity);
                                           });
  for (const Entity pickup : all) world.add<CItemFly>(pickup);
}

void SItemFly(ecs::World& world, float dt) {
  constexpr float CollectDistance = 0.5f, FlySpeed = 2;  // FlySpeed: added each frame
  constexpr float inNeed = 0.5f;                         // share of the hero's health
  Battle& battle = battleOf(world);
  const vec2 hero = battle.player->Position;
  world.eachTable<CItemFly, CItemMoveData, CDestroy>(
      None<CItemFlyBezier>{}, [=](auto, auto flights, auto places, auto marks) {
        for (size_t i = 0; i < flights.size(); ++i) {
          const vec2 way = hero - places[i].Position;
          // Strength begins at -30, so step is negative and the pickup moves away. At 2 more per
          // frame, that lasts 15 frames; the 16th stands still and the 17th moves towards the
          // hero. At 60 frames per second it backs off by 240 / 60 = 4 in all.
          const float squared = glm::dot(way, way), distance = std::sqrt(squared), step = flights[i].Strength * dt;
          // A pickup exactly at the hero has no direction, and dividing by its distance would give
          // NaN.
          if (distance > 0) places[i].Position += way * (step / distance);
          flights[i].Strength += FlySpeed;
          // squared is the distance before this move. A pickup arrives when its step is clearly
          // longer than the way: from 1.2 away, step has to exceed the root of 1.44 + 0.25, which
          // is 1.3. The test for step > 0 is needed because squaring would hide that a pickup
          // still moves away.
          marks[i].Destroy |= step > 0 && step * step > squared + CollectDistance * CollectDistance;
        }
      });

  // After a victory dew flies to the hero just for show. In chapters, gold and presents that still lie there come, too.
  if (battle.over.finished) {
    attractAll(world, [isChapter = battle.start.mode == GameMode::MainMission](int type, vec2) {
      return type == BattleItemType::Experience ||
             (isChapter && (type == BattleItemType::Gold || BattleItemType::IsPresent(type)));
    });
  }
  // Comes after the flight and the victory show, so pickups already on their way go on flying when
  // the hero is dead, but no new ones are attracted.
  if (battle.player->IsDead()) return;
  if (battle.player->BarrierActive && battle.player->GetHpRatio() < inNeed) {  // food from beyond the fence comes, too
    attractAll(world, [&player = *battle.player](int type, vec2 at) {
      return type == BattleItemType::Meat && !player.IsInBarrier(at, 0);
    });
  }
  static std::vector<int> rows;
  static std::vector<Entity> near;
  near.clear();
  // Measured from the hero's edge: a collider radius of 0.5 and a range of 2 reach 2.5 from his
  // centre.
  const float reach = battle.player->GetColliderRadius() + battle.stats->PlayerGroup.GetCollectRange();
  // Leaves out pickups that fly already or are still in the air from their throw. Squared
  // distances spare a root for each of the many that lie still.
  world.eachTable<CItemMoveData>(None<CItemFly, CItemFlyBezier>{}, [&](auto entities, auto places) {
    bulk::rowsWhere(rows, places.size(), [places, hero, reach](size_t i) {
      const float x = places[i].Position.x - hero.x, z = places[i].Position.y - hero.y;
      return x * x + z * z <= reach * reach;
    });
    for (const int row : rows) near.push_back(entities[size_t(row)]);
  });
  // Done after the loop, because attract changes the tables.
  attract(battle, near);
}

void SItemWait(ecs::World& world, float dt) {
  static std::vector<Entity> due;
  due.clear();
  // The timer stops once the pickup flies for another reason, such as the hero coming near.
  world.each<CItemFlyWait>(None<CItemFly>{}, [dt](Entity entity, CItemFlyWait& wait) {
    if ((wait.Timer -= dt) <= 0) due.push_back(entity);
  });
  for (const Entity pickup : due) world.add<CItemFly>(pickup);
}

void SItemBezier(ecs::World& world, float dt) {
  static std::vector<Entity> landed;
  landed.clear();
  world.each<CItemFlyBezier, CItemMoveData>([dt](Entity entity, CItemFlyBezier& throwing, CItemMoveData& place) {
    // Value runs three times as fast as the clock: a throw with Time 1.5 lands after 0.5 seconds.
    throwing.Value += 3 * dt;
    // Past the end t is set to exactly 1, so the comparison below is reliable and the pickup lies
    // precisely at EndPos. With Time 0 this happens at once, without a division by zero.
    const float t = throwing.Value < throwing.Time ? throwing.Value / throwing.Time : 1, left = 1 - t;
    // A quadratic Bezier curve. Halfway, the weights are 0.25 for the start, 0.5 for the middle
    // point and 0.25 for the end.
    place.Position = left * left * throwing.StartPos + 2 * t * left * throwing.MiddlePos + t * t * throwing.EndPos;
    if (t == 1) landed.push_back(entity);
  });
  // From here on SItemFly treats the pickup as lying still, or moves it if it has got CItemFly
  // meanwhile.
  for (const Entity pickup : landed) world.remove<CItemFlyBezier>(pickup);
}

void SItemTrail(ecs::World& world, float) {
  static std::vector<Entity> over;
  over.clear();
  BattleView& view = battleOf(world).view;
  world.each<CItemTrail, CItemMoveData>(
      None<CItemFly>{}, [&](CItemTrail& trail, CItemMoveData& place) { view.MoveFx(trail.Fx, place.Position); });
  // The effect ends when the flight begins. Removing CItemTrail afterwards makes sure that EndFx
  // is called once for it.
  world.each<CItemTrail, CItemFly>([&](Entity pickup, CItemTrail& trail, CItemFly&) {
    view.EndFx(trail.Fx);
    over.push_back(pickup);
  });
  for (const Entity pickup : over) world.remove<CItemTrail>(pickup);
}

// Only pickups that fly to the hero are ever marked, so everything removed here has been collected.
void SDestroyItem(ecs::World& world, float) {
  static std::vector<Entity> gone;
  gone.clear();
  Battle& battle = battleOf(world);
  world.eachTable<CItemFly, CDestroy, CId, CItemInfoData>([&](auto entities, auto, auto marks, auto ids, auto infos) {
    for (size_t i = 0; i < marks.size(); ++i) {
      if (!marks[i].Destroy) continue;
      gone.push_back(entities[i]);
      // Only the id of the BattleItem row is passed on, as the entity is about to go. Two pickups
      // of the same kind give two entries, and both count.
      battle.items->WaitCollect.push_back(ids[i].EntityId);
      // Shown on the hero, not at the place of the pickup.
      if (infos[i].DestroyFx != 0) battle.view.ShowFx({.id = infos[i].DestroyFx, .on = battle.player->PlayerGoIndex});
    }
  });
  for (const Entity pickup : gone) world.destroy(pickup);
}

// Arrows lie on the line from the middle of the view to the pickup, at the border of the free part of the picture.
void SItemGuide(ecs::World& world, float) {
  const Battle& battle = battleOf(world);
  const InGameCameraCtrl& camera = *battle.camera;
  // The margin is a fifth of the width value on both axes: a Boundary of (10, 20) leaves (8, 18).
  const vec2 room = camera.Boundary - 0.2f * camera.Boundary.x;
  // Boundary reaches from the middle to the edge, so a share of the whole height counts twice
  // here. With Boundary.y 20 and a share of 0.1, top is 16.
  const float top = camera.Boundary.y * (1 - 2 * battle.items->TopBarShare);
  std::vector<DropIndicator>& arrows = battle.items->Indicators;
  arrows.clear();
  world.each<CItemGuideData, CItemMoveData>([&](CItemGuideData& guide, CItemMoveData& place) {
    if (camera.ContainInScreen(place.Position)) return;
    const vec2 way = place.Position - camera.Position, beyond = glm::abs(way) / room;
    // Dividing by the larger ratio shortens the way until it touches the nearer border. With room
    // (8, 18), a way of (16, 9) has ratios 2 and 0.5 and becomes (8, 4.5).
    vec2 at = way / std::max(beyond.x, beyond.y);
    // Keeps arrows below the top bar. Only y is lowered; the angle is still that of the real way.
    at.y = std::min(at.y, top);
    arrows.push_back({guide.GuideSingleId, camera.Position + at, glm::degrees(std::atan2(way.y, way.x))});
  });
}

void SItemCollect(ecs::World& world, float) {
  Battle& battle = battleOf(world);
  BattlePlayerState& player = *battle.player;
  int experience = 0, gold = 0, talentGold = 0;
  unsigned attracted = 0;  // types, as bits
  // Takes the whole list and leaves an empty one, so ids added while these are handled wait for
  // the next call and can't disturb the loop.
  for (const int id : std::exchange(battle.items->WaitCollect, {})) {
    const BattleItemRow* row = CsvAssistant::GetBattleItemCsv().GetRowByKey(id);
    if (!row) continue;
    if (row->Sound != 0) battle.view.PlaySound(row->Sound);
    ++battle.items->CollectedCounts[id];
    switch (row->item_type) {
      case BattleItemType::Experience:
        // Experience is dropped after death or victory, though the pickup has been counted and its
        // sound played.
        if (!player.IsDead() && !battle.over.finished) experience += row->item_value;
        break;
      case BattleItemType::Meat:
        if (!player.IsDead()) player.Heal(float(row->item_value), HealSource::Meat);
        break;
      case BattleItemType::Gold:
        (row->item_talent_drop ? talentGold : gold) += row->item_value;
        break;
      case BattleItemType::Magnet: {
        constexpr int AlsoGold = 131;
        // One bit per type, so several magnets in a frame lead to a single pass below. The shifts
        // bind tighter than the |.
        attracted |= 1u << BattleItemType::Experience | (id == AlsoGold ? 1u << BattleItemType::Gold : 0);
        break;
      }
      case BattleItemType::ScreenBomb:
        ExplodeScreenBomb(battle);
        break;
      case BattleItemType::SmallPresent:
      case BattleItemType::FinePresent:
      case BattleItemType::GrandPresent:
        battle.choices->QueueLottery(*row);
        break;
      case 9:
      case 10:
      case BattleItemType::Equipment:
      case BattleItemType::Scroll:
        battle.listener.Broadcast("InGame_Event_CollectEquipmentOrScroll", id);
        break;
      default:
        GLog::LogError("Can't handle item type {0}, make sure you already register it.", row->item_type);
    }
  }
  // Experience and gold are added up first, so each is handed over once per frame, however many
  // pickups arrived.
  if (experience > 0) player.AddExp(experience);
  if (gold > 0) battle.rewards->AddGold(gold, true, true);
  if (talentGold > 0) battle.rewards->AddGold(talentGold, true, false);
  // Shifts first, then tests the lowest bit. Types have to stay below 32 for this to work.
  if (attracted != 0) attractAll(world, [attracted](int type, vec2) { return attracted >> type & 1; });
}

}  // namespace game
