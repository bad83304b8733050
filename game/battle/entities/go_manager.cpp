/*
 * Lends slots to characters, takes them back, and moves their bodies over the ground of the map.
 * TryPop() and Push() are a pair: one switches record and body on, the other cleans up and puts
 * the slot back among the free ones. Work over all bodies stops at the highest slot ever taken.
 */
#include "game/battle/entities/go_manager.h"

#include "game/battle/actors/mono_entity_controller.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go2ecs.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/glog.h"

namespace game {

GoManager::GoManager(Battle& battle) : battle_(battle) {
  // The records are never moved after this, so pointers to them, such as those held by the timers
  // of ReturnToPool(), stay valid.
  records_.reserve(MAX);
  for (int index = 0; index < MAX; ++index) records_.emplace_back(battle, index);
}

EntityGoData* GoManager::TryPop(const EntityRow& config, vec2 pos) {
  const int index = free_.take();
  if (index < 0) {
    GLog::Log("Entity count out of range!");
    return nullptr;
  }
  // Only grows: once slot 7 has been taken it is at least 8, and released slots below it are still
  // passed over by their flags.
  used_ = std::max(used_, index + 1);
  EntityGoData& record = records_[size_t(index)];
  record.IsAlive = record.FacingRight = true;
  record.Config = &config;
  record.SpawnPosition = pos;
  // Radius, priority and area are still those of the slot's last character; the caller has to set
  // them.
  bodies.at[size_t(index)] = pos;
  bodies.on[size_t(index)] = true;
  return &record;
}

void GoManager::Push(int index) {
  EntityGoData* record = GetData(index);
  // Without the check on IsAlive, a second release would put the slot among the free ones twice,
  // and two characters would share it.
  if (!record || !record->IsAlive) return;
  record->DeInit();
  battle_.go2ecs->UnLinkAll(index);
  free_.give(index);
  DestroyQueue.push_back(index);
}

vec2 GoManager::GetNearestDirection() const {
  // Zero if there is no nearest enemy, so callers must cope with a direction of no length.
  return NearestEnemyPos ? MathVek::normalised(*NearestEnemyPos - battle_.player->Position) : vec2(0);
}

std::vector<int> GoManager::GetEnemiesInView() const {
  std::vector<int> found;
  const vec2 centre = battle_.player->Position, half = battle_.camera->Boundary;
  battle_.world.each<CEntityEnemy, Translation, CId>(ecs::None<CDestroyDelay, CWall, CUnselectable>{},
                                                     [&](Translation& place, CId& id) {
                                                       const vec2 from = glm::abs(place.Value - centre);
                                                       // Boundary counts from the hero to each side. With
                                                       // (5, 9), an enemy 4 across and 8 up is in view; one
                                                       // exactly 5 across isn't.
                                                       const bool isInView = from.x < half.x && from.y < half.y;
                                                       if (isInView && !battle_.player->IsBeyondFence(place.Value))
                                                         found.push_back(id.Index);
                                                     });
  return found;
}

void GoManager::DoNavAgentMove(int index, vec2 offset) {
  const auto row = size_t(index);
  if (!bodies.on[row]) return;
  bodies.at[row] = nav::step(battle_.map->ground, bodies.at[row], offset, bodies.radius[row], bodies.area[row]);
}

void GoManager::KeepApart() {
  const auto used = size_t(used_);
  nav::Bodies view{std::span(bodies.at).first(used), std::span(bodies.radius).first(used),
                   std::span(bodies.priority).first(used), std::span(bodies.area).first(used),
                   std::span(bodies.on).first(used)};
  nav::keepApart(battle_.map->ground, view, std::span(bodies.step).first(used));
  // The steps are used up; left in place, they would move the bodies again next time.
  std::fill_n(bodies.step.begin(), used, vec2(0));
}

}  // namespace game
