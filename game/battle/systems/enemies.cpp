// Movement and facing of monsters.
//
// First every monster proposes a step, towards the hero or straight on. A push replaces that step, and monsters that
// have fallen behind reappear on the other side. Then all take their steps on the ground and make room for each other,
// and the resulting positions are copied back into their entities.
#include <cmath>
#include <limits>

#include "engine/bulk/rows.h"
#include "game/battle/actors/mono_entity_controller.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/battle/systems/ecs_math.h"
#include "game/battle/systems/systems.h"
#include "game/battle/util/math_vek.h"

namespace game {

using ecs::None;

// Passes one proposed position, NextPos, from system to system: following and straight walking
// write it, pushes and jumps to the other side overwrite it, the facing reads it, and
// SEntityMoveAction hands it to GoManager's arrays. Until then Translation holds the old place, so
// the difference of the two is this frame's step. CId.Index is an entity's slot in GoManager,
// where controllers and body positions are kept. A push is under way while the Strength of
// CHitBack is 0 or more.
static float speedOf(const CEntityMoveSpeed& speed, const CDebuffDeceleration& slow, const CBuffAcceleration& haste) {
  return std::min(speed.MoveSpeed * slow.GetRate() * haste.GetRate(), speed.MoveSpeedLimit);
}

void SEntityMoveCalculateFollow(ecs::World& world, float dt) {
  world.eachTable<CEntityEnemy, CEnemyMoveFollow, Translation, CEntityMoveSpeed, CDebuffDeceleration, CBuffAcceleration,
                  CEntityMoveData>(
      None<CDestroyDelay>{}, [dt, hero = battleOf(world).player->Position](auto, auto places, auto speeds, auto slows,
                                                                           auto hastes, auto moves) {
        for (size_t i = 0; i < places.size(); ++i) {
          const float x = hero.x - places[i].Value.x, z = hero.y - places[i].Value.y;
          const float distance = std::sqrt(x * x + z * z), step = speedOf(speeds[i], slows[i], hastes[i]) * dt;
          // A monster exactly on the hero stays put, since dividing by 0 would give NaN. Otherwise
          // part shortens the way to one step: 3 and 4 away makes a distance of 5, so a step of
          // 0.1 gives 0.02 and moves it by 0.06 and 0.08.
          const float part = distance > 0 ? step / distance : 0;
          moves[i].NextPos = {places[i].Value.x + x * part, places[i].Value.y + z * part};
        }
      });
}

// A monster that reaches the edge of the arena follows the hero from then on.
void SEntityMoveCalculateStraight(ecs::World& world, float dt) {
  constexpr float edge = 0.5f;
  const nav::Ground& ground = battleOf(world).map->ground;
  // walkable counts from the centre to each side, and the limits lie half a unit further in:
  // centre 0 and walkable 20 give −19.5 to 19.5.
  const vec2 from = ground.centre - ground.walkable + edge, to = ground.centre + ground.walkable - edge;
  // Collected here and switched after the loop, because adding or removing components during it
  // would change the tables being walked.
  static std::vector<ecs::Entity> arrived;
  arrived.clear();
  world.eachTable<CEntityEnemy, CEnemyMoveStraight, Translation, CEntityMoveSpeed, CDebuffDeceleration,
                  CBuffAcceleration, CEntityMoveData>(
      None<CDestroyDelay>{},
      [=](auto entities, auto ways, auto places, auto speeds, auto slows, auto hastes, auto moves) {
        for (size_t i = 0; i < places.size(); ++i) {
          const vec2 way = ways[i].Direction;
          const vec2 next = places[i].Value + way * (speedOf(speeds[i], slows[i], hastes[i]) * dt);
          moves[i].NextPos = next;
          // Only the edge a monster is heading for counts, so one that starts outside can walk in:
          // from x = −25 with way.x = 1 it is switched once next.x exceeds 19.5.
          const bool ends = (way.x < 0 && next.x < from.x) || (way.x > 0 && next.x > to.x) ||
                            (way.y < 0 && next.y < from.y) || (way.y > 0 && next.y > to.y);
          if (ends) arrived.push_back(entities[i]);
        }
      });
  for (const ecs::Entity entity : arrived) {
    world.remove<CEnemyMoveStraight>(entity);
    world.add<CEnemyMoveFollow>(entity);
  }
}

// Strength counts down by one a call until −1, which means no push. Without a controller, a
// Strength of 3 moves a monster by 0.048, 0.032, 0.016 and at last 0, and its own step is replaced
// in all four calls.
void SEntityModifierMoveHitBack(ecs::World& world, float) {
  constexpr float step = 0.016f;  // regardless of the frame's length
  Battle& battle = battleOf(world);
  struct Pushed {
    int slot, strength;
  };
  static std::vector<Pushed> pushed;
  pushed.clear();
  world.each<CEntityEnemy, CEntityMonoControl, CId, CHitBack>([](CId& id, CHitBack& push) {
    // Notes the strength before lowering it. The controllers are called after the loop, so that
    // their code doesn't run while the world is being walked.
    if (push.Strength >= 0) pushed.push_back({id.Index, push.Strength--});
  });
  for (const auto [slot, strength] : pushed) {
    if (const auto& controller = battle.go->GetData(slot)->Controller) controller->HitBack(strength, step);
  }

  static std::vector<int> rows;
  world.eachTable<CEntityEnemy, Translation, CHitBack, CEntityMoveData>(
      None<CEntityMonoControl>{}, [hero = battle.player->Position](auto, auto places, auto pushes, auto moves) {
        bulk::rowsWhere(rows, pushes.size(), [pushes](size_t i) { return pushes[i].Strength >= 0; });
        for (const int index : rows) {
          const auto row = size_t(index);
          const vec2 away = MathVek::normalised(places[row].Value - hero);
          moves[row].NextPos = places[row].Value + away * (step * float(pushes[row].Strength--));
        }
      });
}

void SEntityModifierMoveOtherSide(ecs::World& world, float) {
  static std::vector<int> rows;
  world.eachTable<CEntityEnemy, CEnemyMoveFollow, CEntityMoveData>(
      None<CDestroyDelay, CWall, CRoadblock>{}, [hero = battleOf(world).player->Position](auto, auto moves) {
        // Landing at 40, well inside the limit of 50, keeps a monster from jumping back at once.
        // Each axis is handled alone: with the hero at 0, a NextPos.x of 51 becomes −40 while the
        // other coordinate stays.
        constexpr float far = 50, back = 40;
        bulk::rowsWhere(rows, moves.size(), [moves, hero](size_t i) {
          const float x = moves[i].NextPos.x - hero.x, z = moves[i].NextPos.y - hero.y;
          return (std::abs(x) > far) | (std::abs(z) > far);
        });
        for (const int row : rows) {
          CEntityMoveData& move = moves[size_t(row)];
          const vec2 from = move.NextPos - hero;
          if (std::abs(from.x) > far) move.NextPos.x = hero.x - std::copysign(back, from.x);
          if (std::abs(from.y) > far) move.NextPos.y = hero.y - std::copysign(back, from.y);
          // Makes SEntityMoveAction set the position outright instead of giving KeepApart a step
          // of some 90 units.
          move.UseTransform = true;
        }
      });
}

// Pushed monsters keep their facing.
void SEntityRotateAction(ecs::World& world, float) {
  Battle& battle = battleOf(world);
  const vec2 hero = battle.player->Position;
  static std::vector<std::pair<int, bool>> turned;
  turned.clear();
  world.eachTable<CEntityEnemy, CEntityMoveData, Translation, CRollingOver, CId, CHitBack, CDestroy, CEntityMoveSpeed>(
      [hero](auto, auto moves, auto places, auto looks, auto ids, auto pushes, auto marks, auto speeds) {
        for (size_t i = 0; i < looks.size(); ++i) {
          // Monsters without speed look at the hero, the others where they step. With x equal to
          // target the old facing stays, so standing still doesn't flip it.
          const float target = speeds[i].MoveSpeed == 0 ? hero.x : moves[i].NextPos.x, x = places[i].Value.x;
          const bool right = x == target ? looks[i].FaceRight : x < target;
          if (right == looks[i].FaceRight || looks[i].IgnoreEcs || marks[i].Destroy || pushes[i].Strength >= 0)
            continue;
          looks[i].FaceRight = right;
          turned.push_back({ids[i].Index, right});
        }
      });
  for (const auto& [slot, right] : turned) {
    EntityGoData& record = *battle.go->GetData(slot);
    record.Controller ? record.FaceTowards(hero) : record.SetFacing(right);
  }
}

// Dead monsters are still pushed a little, until their slot is reused.
void SEntityMoveAction(ecs::World& world, float) {
  GoManager& go = *battleOf(world).go;
  const std::span at(go.bodies.at), steps(go.bodies.step);
  // A dying entity keeps its Index even after the slot has gone to another. Without this check it
  // would move the newcomer.
  const auto owns = [&](ecs::Entity entity, const CId& id) { return go.GetData(id.Index)->Entity == entity; };
  const auto walk = [&](CEntityMoveData& move, const Translation& place, bool marked, const CId& id) {
    const auto slot = size_t(id.Index);
    // A NaN would reach the shared positions and from there Translation, so such a move is dropped
    // before either array is written.
    if (EcsMath::IsNaN(move.NextPos)) return;
    // Jumps and monsters marked as destroyed are placed outright, the others hand over a step for
    // KeepApart. Clearing the flag makes a jump happen once.
    if (move.UseTransform | marked) {
      at[slot] = move.NextPos;
      move.UseTransform = false;
    } else {
      steps[slot] = move.NextPos - place.Value;
    }
  };
  world.eachTable<CEntityEnemy, CEntityMoveData, Translation, CDestroy, CId>(
      None<CEntityMonoControl, CDestroyDelay>{}, [&](auto, auto moves, auto places, auto marks, auto ids) {
        for (size_t i = 0; i < moves.size(); ++i) walk(moves[i], places[i], marks[i].Destroy, ids[i]);
      });
  world.each<CEntityEnemy, CDestroyDelay, CEntityMoveData, Translation, CId>(
      None<CEntityMonoControl>{},
      [&](ecs::Entity entity, CDestroyDelay&, CEntityMoveData& move, Translation& place, CId& id) {
        if (owns(entity, id)) walk(move, place, true, id);
      });
  // Has to follow the last write to the steps and precede the first read of the positions below.
  go.KeepApart();
  world.eachTable<Translation, CId>(None<CDestroyDelay>{}, [&](auto, auto places, auto ids) {
    for (size_t i = 0; i < places.size(); ++i) places[i].Value = at[size_t(ids[i].Index)];
  });
  world.each<CDestroyDelay, Translation, CId>([&](ecs::Entity entity, CDestroyDelay&, Translation& place, CId& id) {
    if (owns(entity, id)) place.Value = at[size_t(id.Index)];
  });
}

// Leaves out what stands beyond a fence. The hero can't go there, so short weapons would aim at it for ever, in vain.
void SEntityNearestPosCheck(ecs::World& world, float) {
  Battle& battle = battleOf(world);
  const BattlePlayerState& player = *battle.player;
  const vec2 hero = player.Position;
  float nearest = std::numeric_limits<float>::infinity();
  battle.go->NearestEnemyPos.reset();
  world.eachTable<CEntityEnemy, Translation>(None<CDestroyDelay, CWall, CUnselectable>{}, [&](auto, auto places) {
    for (const Translation& place : places) {
      const vec2 from = place.Value - hero;
      const float squared = glm::dot(from, from);
      // The fence is checked last, only for monsters nearer than the best so far, and one beyond
      // it doesn't lower nearest: squares of 25, 16 beyond the fence and 20 end with 20. If none
      // qualifies, NearestEnemyPos stays empty.
      if (squared >= nearest || player.IsBeyondFence(place.Value)) continue;
      nearest = squared;
      battle.go->NearestEnemyPos = place.Value;
    }
  });
}

}  // namespace game
