/*
 * Plays a monster's fight as a coroutine and supplies the acts it is put together from: waiting
 * for animations, walking, leaping, rushing and calling others. OnInit() puts Fight() on the
 * stage, and each update in the Fighting state carries it on; an act that awaits NextStep() gets
 * that step's time. Aiming sets rushes_, and Dash() or Run() clears it, so an aim should be
 * followed by one of them. Meanwhile a boss doesn't close in on the hero by itself.
 */
#include "game/battle/monsters/acting_monster.h"

#include <algorithm>

#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/util/math_vek.h"
#include "game/tables/entity.h"
#include "game/tables/stats.h"

namespace game {

void ActingMonster::OnInit() {
  CreateState(Fighting).AddUpdateAction([this](float deltaTime) {
    try {
      stage_.step(deltaTime);
    } catch (...) {  // the act is over; a monster that was hidden just then could never be hit again
      Hide(false);
      throw;
    }
    // After the act, so that it starts from where the act has just put the boss.
    if (row().kind() == EntityKind::Boss) CloseIn(deltaTime);
  });
  stage_.begin(Fight());
}

// Ever faster, so that it also gets there if its act walks elsewhere. Stops when it touches the hero.
void ActingMonster::CloseIn(float deltaTime) {
  constexpr float haste = 0.25f;  // units per second, each second
  const ecs::Entity entity = data().Entity;
  const int64_t hp = battle().world.find<CHp>(entity)->Value;
  // Any loss of health since the last frame starts the count again. It runs on during rushes and
  // while the boss is hidden, as the return comes after it.
  unhurt_ = hp < std::exchange(hp_, hp) ? 0 : unhurt_ + deltaTime;
  if (!IsIgnored() || rushes_ || battle().world.find<CUnHittable>(entity)) return;  // or it is out of sight
  const BattlePlayerState& hero = *battle().player;
  const float touching = row().Scale * row().ColliderRadius + hero.GetColliderRadius();
  const float left = glm::distance(hero.Position, position()) - touching;
  // Four seconds past Patience the speed is 1 unit per second, so a frame of 0.02 s moves it by
  // 0.02. If the two already overlap, left is negative and nothing moves.
  const float step = std::min(haste * (unhurt_ - Patience) * deltaTime, left);
  if (step > 0) battle().go->bodies.at[size_t(data().Index)] += ToPlayer() * step;
}

void ActingMonster::OnEntityDeadBefore() {
  // The act must not go on once the monster is dead, so it ends before the base class does its
  // part.
  stage_.clear();
  MonsterController::OnEntityDeadBefore();
}

// ---- animations

Act ActingMonster::Event(std::string_view name) {
  const int number = motion() ? motion()->number() : 0;
  for (bool over = false; !over;) {
    // The event is looked for before the end of the animation, so one on the last frame is still
    // caught. A change of number means that another animation has taken over, and the wait ends
    // without the event.
    if (motion() && (motion()->number() != number || motion()->takeEvent(name))) co_return;
    over = !motion() || motion()->over();
    co_await NextStep();
  }
}

Act ActingMonster::AnimationEnd() {
  // The number tells this animation from one that replaces it, so an interrupted animation can't
  // hold up the act.
  const int number = motion() ? motion()->number() : 0;
  while (motion() && motion()->number() == number && !motion()->ended()) co_await NextStep();
}

// ---- movement

Act ActingMonster::Follow(float seconds, float speed) {
  // Runs in whole steps and may go slightly over: 1 second in steps of 0.3 takes four of them, 1.2
  // in all.
  while (seconds > 0) {
    const float deltaTime = co_await NextStep();
    DOMoveFollowPlayer(deltaTime, speed);
    Face(ToPlayer());
    seconds -= deltaTime;
  }
}

Act ActingMonster::FollowToThrow(float seconds, float speed, float later) {
  // The lift begins Lifting seconds before the throw is due, which is later seconds after the walk
  // ends. The act is over when both are.
  const Act follow = Follow(seconds, speed), lift = LiftArm(seconds + later);
  co_await Together(follow, lift);
}

Act ActingMonster::LiftArm(float seconds) {
  co_await Wait(seconds - Lifting);
  PlayAnimation("Skill01", false);
  AddAnimation("Move", true, 0);
}

Act ActingMonster::WalkTo(vec2 place, float speed) {
  constexpr float near = 0.1f, patience = 0.5f;
  for (float nearest = INFINITY, stuck = 0; stuck < patience;) {
    const float deltaTime = co_await NextStep(), step = row().MoveSpeed * deltaTime * speed;
    const float left = glm::distance(position(), place);
    // Less than one step counts as there; otherwise it would overshoot and turn back again and
    // again.
    if (left < std::max(near, step)) co_return;
    // Progress means getting nearer than ever before by over a quarter of a step: with a step of
    // 0.04, by more than 0.01. Half a second without it ends the walk, so an obstacle can't stall
    // the act.
    stuck = left < nearest - step / 4 ? 0 : stuck + deltaTime;
    nearest = std::min(nearest, left);
    Face(DoMoveToPosition(place, deltaTime, speed));
  }
}

Act ActingMonster::Dash(vec2 way, float seconds, float speed) {
  Face(way);
  while (seconds > 0) {
    const float deltaTime = co_await NextStep();
    const bool isShutIn = battle().player->BarrierActive;  // a dash past a hero at the fence must not leave the arena
    isShutIn ? DOMoveDirectionInBlock(way, deltaTime, speed, 0) : DOMoveDirection(way, deltaTime, speed);
    seconds -= deltaTime;
  }
  // From here on CloseIn() may move a boss again.
  rushes_ = false;
}

Act ActingMonster::Leap(vec2 to, Flight flight) {
  const vec2 from = position();
  to = battle().player->ClampPosition(to);  // where the hero could stand, so that it can be fought there
  const Curve* curve = CsvAssistant::GetCurve(flight.curve);
  const float size = data().Scale;
  Face(to - from);
  for (float t = 0; t < 1;) {
    // Capped at 1, so the last step lands exactly on the target, with no height and in the old
    // size, whatever the curve says.
    t = std::min(t + co_await NextStep() / flight.seconds, 1.f);
    const float height = curve && t < 1 ? curve->at(t) * flight.height : 0;
    // Set directly and not through nav::step(), so the leap passes over obstacles. Height is
    // simply added to y.
    battle().go->bodies.at[size_t(data().Index)] = glm::mix(from, to, t) + vec2(0, height);
    // Largest halfway: with a growth of 0.5 the factor is 1.25 at t = 0.25, 1.5 at 0.5 and 1 again
    // at the end.
    data().Scale = size * (1 + flight.growth * (1 - std::abs(2 * t - 1)));
  }
}

Act ActingMonster::ComeUp(vec2 place, float seconds, float size) {
  Hide(true);
  battle().view.ShowWarningCircle(place, size, seconds);
  co_await Wait(seconds);
  // Moved while still hidden, so that it isn't seen to jump there.
  battle().go->bodies.at[size_t(data().Index)] = place;
  Hide(false);
}

// ---- rushes

Act ActingMonster::Aim(Sights sights, vec2& way) {
  BattleView& view = battle().view;
  const vec2 box(2 * row().Scale * row().ColliderRadius, sights.length);
  // Keeps CloseIn() from pushing a boss off the line that the warning shows.
  rushes_ = true;
  const Warning warning{view, view.ShowWarningBox({.at = position(),
                                                   .start = {box.x, 1},
                                                   .finish = box,
                                                   .angle = AimFrom(position()),
                                                   .seconds = sights.seconds - sights.still})};
  // Belongs to the caller and is written on each turn, so it must live as long as this act. Set
  // here as well, in case the loop never turns.
  way = ToPlayer();
  for (float left = sights.seconds; left > 0;) {
    const float deltaTime = co_await NextStep();
    left -= deltaTime;
    // For the last stretch it stands still and keeps its direction, which gives the hero time to
    // step aside. With 1 second in all and 0.25 unturned, it turns for the first 0.75.
    if (left < sights.unturned) continue;
    if (sights.creep > 0) DOMoveFollowPlayer(deltaTime, sights.creep);
    way = ToPlayer();
    Face(way);
    view.TurnWarningBox(warning.fx, position(), AimFrom(position()));
  }
}

Act ActingMonster::Aim(Rush rush) {
  PlayAnimation(rush.aims, false);
  vec2 way;
  const std::vector<float>& arena = battle().player->BarrierSize;
  const bool crosses = rush.where == Rush::ToArenaEdge && !arena.empty();
  // Across the arena the box is twice the largest size, 16 for sizes 8 and 5. Otherwise it is as
  // long as the run: a speed of 3 for 2 seconds at 1.5 times gives 9. An empty arena has no
  // maximum, hence the check above.
  const float length = crosses ? 2 * std::ranges::max(arena) : row().MoveSpeed * rush.seconds * rush.speed;
  // The direction is dropped; Run() takes its own when it starts.
  co_await Aim({chance().range(0.5f, 1), length, rush.creep}, way);
}

Act ActingMonster::Run(Rush rush) {
  constexpr float heldUp = 5;                      // seconds
  constexpr float keepInside = 2, stopInside = 3;  // from the arena's edge
  // Fixed for the whole run, so the hero can dodge it.
  const vec2 way = ToPlayer();
  Face(way);
  battle().view.PlaySound(ChargeSound);
  PlayAnimation(rush.runs, true);
  // A run to the edge ends by place, not by time; the 5 seconds only end one that something holds
  // up.
  for (float left = rush.where == Rush::ToArenaEdge ? heldUp : rush.seconds; left > 0;) {
    const float deltaTime = co_await NextStep();
    left -= deltaTime;
    if (rush.where == Rush::Anywhere) {
      DOMoveDirection(way, deltaTime, rush.speed);
    } else {
      DOMoveDirectionInBlock(way, deltaTime, rush.speed, keepInside);
      // The stop lies further inside than the limit on movement, 3 against 2, since a monster held
      // at 2 could never get past a stop nearer to the edge.
      if (rush.where == Rush::ToArenaEdge && !battle().player->IsInBarrier(position(), stopInside)) break;
    }
  }
  rushes_ = false;
}

// ---- summoning

ActingMonster::Crowd ActingMonster::GetCrowd(bool refills) const {
  const int id = int(GetParam("CallId")), count = int(GetParam("CallCount")), most = int(GetParam("CallMaxCount"));
  // Notes the battle's death count as it is now, so that HasRoom() counts only later deaths.
  return {id, count, most, refills, 0, battle().endCount};
}

bool ActingMonster::HasRoom(const Crowd& crowd) const {
  const int gone = crowd.refills ? battle().endCount - crowd.fallen : 0;
  // With at most 10, 8 called and 4 more wanted, two deaths make room (8 - 2 + 4 = 10) and one
  // doesn't. Without refills the limit holds for all ever called.
  return crowd.called - gone + crowd.count <= crowd.most;
}

Act ActingMonster::Call(Crowd& crowd, float seconds, float nearest) {
  if (!HasRoom(crowd)) co_return;
  // Counted before the wait, so that a check made meanwhile already includes them. The crowd must
  // outlive this act.
  crowd.called += crowd.count;
  std::vector<vec2> places;
  for (int i = 0; i < crowd.count; ++i) places.push_back(battle().player->GetRandomPosInBarrier(nearest, 1));
  co_await CallTo(places, crowd.id, seconds);
}

Act ActingMonster::CallTo(const std::vector<vec2>& places, int entityId, float seconds, bool oneByOne) {
  Face(ToPlayer());
  for (const vec2 at : places) battle().view.ShowWarningCircle(at, 1, seconds);
  co_await Wait(seconds);
  EntityFactory& factory = *battle().factory;
  // Together, they come all or none if slots run short; one by one, as many come as there are
  // slots for.
  if (!oneByOne) factory.CreateCharacterEntities(entityId, places, EntityBehaviourType::EnemyFollow, 0);
  for (const vec2 at : oneByOne ? places : std::vector<vec2>()) {
    factory.CreateCharacterEntity(entityId, at, EntityBehaviourType::EnemyFollow);
  }
}

vec2 ActingMonster::AnotherPlace(float away) const {
  vec2 place;
  int left = 11;
  do {
    // Tries up to 11 places and keeps the last even if it is too near, so the search always ends.
    place = battle().player->GetRandomPosInBarrier(0, 0.9f);
  } while (--left > 0 && glm::distance(place, position()) < away);
  return place;
}

}  // namespace game
