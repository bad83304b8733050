// Controls the hero, a boss or an elite: a plain object for each, updated by the battle while the game isn't paused.
//
// A controller reads its parameters in OnInit and acts in OnUpdate. ControllerId in a monster's Entity row selects the
// class. Each class registers itself under that number in its own .cpp:
//
//   class Runner : public MonoEntityController { … };
//   AT_START(registerController<Runner>(10001, "Death Move Jump:End"));
//
// After the number come the animations that its figure needs. "Jump:End" also has to send that event, "Jump:" any.
#pragma once

#include <functional>

#include "game/battle/entities/entity_go_data.h"
#include "game/framework/class_registry.h"
#include "game/framework/state_machine.h"

namespace game {

class MonoEntityController {
 public:
  virtual ~MonoEntityController() = default;

  // The life of a controller. It outlasts the death of its character and ends when the slot is released.
  void Init(Battle& battle, EntityGoData& data, EntityBehaviourType type);
  void Update(float deltaTime) { OnUpdate(deltaTime); }
  void TakeDamage(EShaderChangeType type) { OnTakeDamage(type); }
  void HitBack(int strength, float deltaTime);
  void EntityDead();
  void DeInit() { OnDeInit(); }

  bool UseShaderManagerDeathCollect = true;  // off: the controller shows the death and releases the slot itself

 protected:
  virtual void OnInitBefore() {}
  virtual void OnInit() {}
  virtual void OnInitAfter() {}
  virtual void OnUpdate(float) {}
  virtual void OnTakeDamage(EShaderChangeType) {}
  virtual void OnHitBack([[maybe_unused]] int strength, float) {}
  virtual void OnEntityDeadBefore() {}
  virtual void OnEntityDead() {}
  virtual void OnDeInit() {}

  Battle& battle() const { return *battle_; }
  EntityGoData& data() const { return *goData_; }
  const EntityRow& row() const { return *goData_->Config; }
  vec2 position() const { return goData_->Position(); }
  EntityBehaviourType behaviourType_ = EntityBehaviourType::Player;
  game::EntityStats entityStats_;  // not set for the hero
  bool activeHitBack_ = false;     // hits push it

  WeaponStats GetWeaponStats(int weaponId) const;

  // What others may do with the character. All are enabled at first.
  enum EnumEcsState { Selectable = 1, Collision = 2, Hittable = 4, CommonState = 7 };
  void SetEcsStateDisable(int states) { setStates(states, false); }
  void SetEcsStateEnable(int states) { setStates(states, true); }
  void NavmeshEnable(bool value);  // off: neither moves nor blocks others

  // Steps at the speed of its row, times a ratio. They return the step that was attempted.
  vec2 DOMoveFollowPlayer(float deltaTime, float speedRatio);
  vec2 DoMoveToPosition(vec2 targetPos, float deltaTime, float speedRatio);
  vec2 DOMoveDirection(vec2 direction, float deltaTime, float speedRatio);
  // Stays that far from the arena's edge; from nearer to it, it only moves back in.
  vec2 DOMoveDirectionInBlock(vec2 direction, float deltaTime, float speedRatio, float offset);
  void Translate(vec2 offset);

  // A boss is announced for a while before it appears.
  static constexpr int SpawnState = 99997;
  State* CreateSpawnState(StateMachine& stateMachine, float scale, int defaultState, std::function<void()> onSpawn,
                          std::function<void()> onFinish);

 private:
  void setStates(int states, bool able);

  Battle* battle_ = nullptr;
  EntityGoData* goData_ = nullptr;
  FxHandle spawnAlert_ = 0;
};

template <class T>
bool registerController(int id, const char* animations = "") {
  return ClassHelper::registerClass<MonoEntityController, T>(id, animations);
}

// Gives a new character its controller, if its row or type asks for one. If the controller can't start with the values
// in the row, the monster is removed again.
void AttachController(Battle& battle, EntityGoData& data, EntityBehaviourType type);

}  // namespace game
