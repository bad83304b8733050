#include "game/battle/monsters/acting_monster.h"

#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/util/math_vek.h"
#include "game/tables/entity.h"

namespace game {

void ActingMonster::OnInit() {
  CreateState(Fighting).AddUpdateAction([this](float deltaTime) { stage_.step(deltaTime); }).AddExitAction([this] {
    fell_ = true;
  });
  stage_.begin(Fight());
  stage_.step(0);
}

void ActingMonster::OnUpdate(float deltaTime) {
  MonsterController::OnUpdate(deltaTime);
  if (fell_) stage_.clear();  // not before its own step has returned
}

Act ActingMonster::Wait(float seconds) {
  while (seconds > 0) seconds -= co_await NextStep();
}

Act ActingMonster::Follow(float seconds) {
  while (seconds > 0) {
    const float deltaTime = co_await NextStep();
    Face(DOMoveFollowPlayer(deltaTime, 1));
    seconds -= deltaTime;
  }
}

Act ActingMonster::Charge(Rush rush) {
  constexpr float usual = 1.3f, heldUp = 5;        // running
  constexpr float keepInside = 2, stopInside = 3;  // from the arena's edge
  constexpr int rushSound = 40;
  BattleView& view = battle().view;
  {
    float left = chance().range(0.5f, 1);
    const vec2 box(row().Scale * row().ColliderRadius, row().MoveSpeed * usual * rush.speed);
    struct Warning {  // ends with the aim, or with the monster
      BattleView& view;
      FxHandle box;
      ~Warning() { view.EndFx(box); }
    } const warning{view, view.ShowWarningBox({.at = position(),
                                               .start = {box.x, 1},
                                               .finish = box,
                                               .angle = MathVek::GetAngle(ToPlayer()),
                                               .seconds = left,
                                               .fades = true})};
    PlayAnimation("Skill02_1", false);
    while (left > 0) {
      const float deltaTime = co_await NextStep();
      Face(DOMoveFollowPlayer(deltaTime, rush.creep));
      view.TurnWarningBox(warning.box, position(), MathVek::GetAngle(ToPlayer()));
      left -= deltaTime;
    }
  }
  const vec2 way = ToPlayer();
  Face(way);
  view.PlaySound(rushSound);
  PlayAnimation("Skill02_2", true);
  for (float left = rush.toArenaEdge ? heldUp : usual; left > 0;) {
    const float deltaTime = co_await NextStep();
    left -= deltaTime;
    if (!rush.toArenaEdge) {
      DOMoveDirection(way, deltaTime, rush.speed);
    } else {
      DOMoveDirectionInBlock(way, deltaTime, rush.speed, keepInside);
      if (!battle().player->IsInBarrier(position(), stopInside)) co_return;
    }
  }
}

std::vector<vec2> ActingMonster::PlacesInArena(int count) const {
  std::vector<vec2> places;
  for (int i = 0; i < count; ++i) places.push_back(battle().player->GetRandomPosInBarrier(0.5f, 1));
  return places;
}

Act ActingMonster::Call(int entityId, std::vector<vec2> places, float seconds, bool oneByOne) {
  Face(ToPlayer());
  for (const vec2 at : places) battle().view.ShowWarningCircle(at, 1, seconds);
  co_await Wait(seconds);
  EntityFactory& factory = *battle().factory;
  if (!oneByOne) factory.CreateCharacterEntities(entityId, places, EntityBehaviourType::EnemyFollow, 0);
  for (const vec2 at : oneByOne ? places : std::vector<vec2>()) {
    factory.CreateCharacterEntity(entityId, at, EntityBehaviourType::EnemyFollow);
  }
}

}  // namespace game
