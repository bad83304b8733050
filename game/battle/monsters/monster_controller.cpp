#include "game/battle/monsters/monster_controller.h"

#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/util/math_vek.h"
#include "game/tables/entity.h"
#include "game/tables/weapon.h"

namespace game {

vec2 MonsterController::ToPlayer() const { return MathVek::normalised(battle().player->Position - position()); }
void MonsterController::Face(vec2 way) { data().SetFacing(way.x > 0); }

void MonsterController::AddFollow(const Follow& follow) {
  State& state = CreateState(follow.state);
  state.AddEnterAction([=, this, &state] {
    state.Timer = chance().range(follow.seconds.x, follow.seconds.y);
    PlayAnimation(follow.animation, true);
  });
  state.AddUpdateAction([=, this, &state](float deltaTime) {
    Face(DOMoveFollowPlayer(deltaTime, 1));
    if ((state.Timer -= deltaTime) <= 0) follow.next();
  });
}

void MonsterController::AddCharge(const Charge& charge) {
  constexpr float shortest = 0.5f, longest = 1;    // aiming
  constexpr float usual = 1.3f, heldUp = 5;        // running
  constexpr float keepInside = 2, stopInside = 3;  // from the arena's edge
  constexpr int rushSound = 40;

  State& aim = CreateState(charge.aim);
  aim.AddEnterAction([=, this, &aim] {
    aim.Timer = chance().range(shortest, longest);
    const vec2 box(row().Scale * row().ColliderRadius, row().MoveSpeed * usual * charge.speed);
    warning_ = battle().view.ShowWarningBox({.at = position(),
                                             .start = {box.x, 1},
                                             .finish = box,
                                             .angle = MathVek::GetAngle(ToPlayer()),
                                             .seconds = aim.Timer,
                                             .fades = true});
    PlayAnimation(charge.aimAnimation, false);
  });
  aim.AddUpdateAction([=, this, &aim](float deltaTime) {
    Face(DOMoveFollowPlayer(deltaTime, charge.creep));
    battle().view.TurnWarningBox(warning_, position(), MathVek::GetAngle(ToPlayer()));
    if ((aim.Timer -= deltaTime) <= 0) ChangeState(charge.rush);
  });
  aim.AddExitAction([this] { battle().view.EndFx(std::exchange(warning_, 0)); });

  State& rush = CreateState(charge.rush);
  rush.AddEnterAction([=, this, &rush] {
    --ChargeTimes;
    rush.Timer = charge.toArenaEdge ? heldUp : usual;
    way_ = ToPlayer();
    Face(way_);
    battle().view.PlaySound(rushSound);
    PlayAnimation(charge.rushAnimation, true);
  });
  rush.AddUpdateAction([=, this, &rush](float deltaTime) {
    bool ended = (rush.Timer -= deltaTime) <= 0;
    if (charge.toArenaEdge) {
      DOMoveDirectionInBlock(way_, deltaTime, charge.speed, keepInside);
      ended |= !battle().player->IsInBarrier(position(), stopInside);
    } else {
      DOMoveDirection(way_, deltaTime, charge.speed);
    }
    if (!ended) return;
    if (charge.atEnd) charge.atEnd();
    ChangeState(ChargeTimes >= 1 ? charge.aim : charge.after);
  });
}

void MonsterController::AddCall(const Call& call) {
  State& state = CreateState(call.state);
  state.AddEnterAction([=, this, &state] {
    if (!call.may()) return ChangeState(call.after);
    state.Timer = call.seconds;
    Face(ToPlayer());
    PlayAnimation(call.animation, true);
    places_.clear();
    for (int i = 0; i < call.count; ++i) {
      places_.push_back(call.place());
      battle().view.ShowWarningCircle(places_.back(), 1, call.seconds);
    }
  });
  state.AddUpdateAction([=, this, &state](float deltaTime) {
    if ((state.Timer -= deltaTime) > 0) return;
    EntityFactory& factory = *battle().factory;
    if (call.oneByOne) {
      for (const vec2 at : places_) factory.CreateCharacterEntity(call.id, at, EntityBehaviourType::EnemyFollow);
    } else {
      factory.CreateCharacterEntities(call.id, places_, EntityBehaviourType::EnemyFollow, 0);
    }
    ChangeState(call.after);
  });
}

void MonsterController::FireFan(const WeaponData& weapon, vec2 from, int count, float first, float spacing) {
  const float aim = MathVek::GetAngle(ToPlayer());
  for (int i = 0; i < count; ++i) {
    const vec2 way = MathVek::GetDirection(aim + first + spacing * float(i));
    battle().factory->CreateBullet(weapon.row->BulletID, weapon.stats, from, false, BulletParam_Straight{way},
                                   weapon.row->ID);
  }
}

// Not centred on the hero: an odd one goes to his left.
void MonsterController::Scatter(const WeaponData& weapon) {
  const int number = weapon.row->Trajectory;
  FireFan(weapon, position(), number, -10 * float(number), 20);
}

}  // namespace game
