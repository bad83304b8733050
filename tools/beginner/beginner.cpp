/*
 * Steers the player and picks cards in a running battle. The battle reports warnings through the
 * view methods, which keep them by handle; Play() turns them, the monsters and the pickups into
 * one direction that it writes to the player's input. That direction is also remembered, since it
 * influences the next choice. Sit() must come first, because everything but the removal and
 * turning of warnings reads the battle.
 */
#include "tools/beginner/beginner.h"

#include <cmath>
#include <limits>

#include "engine/anim/figure.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/systems/item_components.h"
#include "game/battle/util/math_vek.h"

namespace game {

void Beginner::Play() {
  constexpr double glance = 0.25;
  if (battle_->time() < nextLook_) return;
  nextLook_ = battle_->time() + glance;
  // lookUp() still sees the previous way_, because the assignment comes after it.
  battle_->player->MoveInput = way_ = lookUp();
}

vec2 Beginner::lookUp() {
  constexpr float close = 3.5f;
  const vec2 here = battle_->player->Position;
  // Warnings also run out by time, so one that gets no EndFx() doesn't drive the player away
  // forever.
  std::erase_if(warnings_, [this](const auto& warning) { return warning.second.until < battle_->time(); });
  for (const auto& [fx, warning] : warnings_) {
    if (const vec2 out = wayOutOf(warning, here); out != vec2(0)) return out;
  }

  others_.clear();
  battle_->world.each<CEntityEnemy, Translation, CEntityShapeData>(ecs::None<CDestroyDelay, CWall, CRoadblock>{},
                                                                   [this](Translation& place, CEntityShapeData& shape) {
                                                                     others_.push_back({place.Value, shape.Radius});
                                                                   });
  for (const Somebody& other : others_) {
    // Measured to the monster's edge: with a radius of 1, it counts as close below 4.5.
    if (glm::distance(other.at, here) < close + other.radius) return roomiestWay(here);
  }

  float nearest = std::numeric_limits<float>::infinity();
  vec2 target = here;
  battle_->itemWorld.each<CItemMoveData>([&](CItemMoveData& place) {
    const float distance = glm::distance(place.Position, here);
    if (distance >= nearest || !battle_->camera->ContainInScreen(place.Position)) return;
    if (battle_->player->BarrierActive && !battle_->player->IsInBarrier(place.Position, 1)) return;  // behind a fence
    nearest = distance;
    target = place.Position;
  });
  // The target is still the player's own position if no pickup qualified.
  if (target == here && battle_->go->NearestEnemyPos) target = *battle_->go->NearestEnemyPos;
  return MathVek::normalised(target - here);
}

// Zero if the player isn't in it.
vec2 Beginner::wayOutOf(const Warning& warning, vec2 here) const {
  const vec2 from = here - warning.at;
  // The tiny offset gives a player exactly in the centre a direction; zero would mean "not in it".
  if (warning.round) return glm::length(from) < warning.half.x ? MathVek::normalised(from + vec2(0, 1e-3f)) : vec2(0);
  const vec2 ahead = MathVek::GetDirection(warning.angle), right(ahead.y, -ahead.x);
  const float along = glm::dot(from, ahead), aside = glm::dot(from, right);
  const float body = battle_->player->GetColliderRadius();
  // The box begins at warning.at and extends ahead. With half = (1, 5) and a body of 0.5, inside
  // means along from -0.5 to 10.5 and aside below 1.5.
  const bool inside = along > -body && along < 2 * warning.half.y + body && std::abs(aside) < warning.half.x + body;
  // copysign gives 1 or -1 even for zero, so a player on the centre line also gets a way out.
  return inside ? std::copysign(1.f, aside) * right : vec2(0);
}

// Of sixteen directions, the one with the longest way before a monster or the arena's end. Prefers the current
// direction.
vec2 Beginner::roomiestWay(vec2 here) const {
  constexpr float sight = 8;
  const float body = battle_->player->GetColliderRadius();
  vec2 best{0};
  float most = -std::numeric_limits<float>::infinity();
  for (int i = 0; i < 16; ++i) {
    const vec2 way = MathVek::GetDirection(22.5f * float(i));
    float room = glm::distance(battle_->player->ClampPosition(here + way * sight), here);
    for (const auto& [at, radius] : others_) {
      const vec2 from = at - here;
      // aside is the monster's distance from the line of travel. For way (1, 0) and a monster at
      // (3, 1), along is 3 and aside 1; with radius 0.5 and body 0.3 it blocks, as 1 < 1.1, and
      // room is at most 3.
      const float along = glm::dot(from, way), aside = std::abs(from.x * way.y - from.y * way.x);
      if (along > 0 && aside < radius + 2 * body) room = std::min(room, along);
    }
    // Keeps the player from dithering: straight on with 5 free counts as 6, turning back with 6.5
    // as 5.5.
    room += glm::dot(way, way_);
    if (room > most) most = room, best = way;
  }
  return best;
}

FxHandle Beginner::ShowWarningCircle(vec2 at, float size, float seconds) {
  warnings_[++last_] = {at, vec2(size), 0, battle_->time() + seconds, true};
  return last_;
}
FxHandle Beginner::ShowWarningBox(const WarningBox& box) {
  const double until = battle_->time() + box.seconds;
  warnings_[++last_] = {box.at, box.finish / 2.f, box.angle, until, false};
  return last_;
}
void Beginner::TurnWarningBox(FxHandle fx, vec2 at, float angle) {
  const auto warning = warnings_.find(fx);
  // The handle may be gone already, as lookUp() drops expired warnings. Turning doesn't extend the
  // time.
  if (warning != warnings_.end()) warning->second.at = at, warning->second.angle = angle;
}

int Beginner::liking(int card) const {
  const BattleSkillManager& skills = *battle_->skills;
  const SkillInfo shown = skills.GetSkill(card);
  if (shown.IsEvolved) return 3;
  if (shown.Kind == SkillKind::Weapon) return shown.Owned > 0 ? 2 : 0;
  return shown.Owned == 0 && !skills.GetEvolutionHints({card}).empty() ? 1 : 0;
}

void Beginner::OpenSkillChoice() {
  const std::vector<int> cards = battle_->skills->GetLevelUpLearnableSkills(3);
  const bool isFirst = battle_->start.mode == GameMode::MainMission && battle_->start.missionId == 1;
  // Of equally liked cards the first wins: likings 0, 2, 2 take the second card.
  battle_->skills->LearnSkill(
      isFirst ? cards[0] : *std::ranges::max_element(cards, {}, [this](int card) { return liking(card); }));
}
void Beginner::OpenLottery(const LotteryPanelData& present) { battle_->skills->TakePresent(present); }

}  // namespace game
