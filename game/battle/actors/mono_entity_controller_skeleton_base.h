// A monster with a mind: states with numbers, one of which it is in at any time.
//
// A class makes its states in OnInit and names the first one. If its row has a model of its own (SpinId), it also sees
// to its end: it falls and fades. A boss is announced before he appears, and seen before he begins.
#pragma once

#include "game/battle/actors/mono_entity_controller.h"
#include "game/battle/actors/motion.h"

namespace game {

struct WeaponRow;

class MonoEntityControllerSkeletonBase : public MonoEntityController {
 protected:
  // Beside SpawnState; all others are below.
  static constexpr int STATE_SHOWN = 99996, STATE_DEAD = 99998, STATE_DEAD_FADE = 99999;
  virtual int GetDefaultStateID() const { return STATE_DEAD; }
  State& CreateState(int stateName) { return *_stateMachine.CreateState(stateName); }  // each but once
  void ChangeState(int stateName) { _stateMachine.ChangeState(stateName); }

  // Its figure. One without a figure plays nothing.
  void PlayAnimation(std::string_view name, bool loop);
  void AddAnimation(std::string_view name, bool loop, float delay);  // so long after the one before has begun
  float GetAnimationTime(std::string_view name) const;
  void SetAnimationSpeed(float value);
  void TurnFigure(float degrees);  // clockwise
  vec2 GetPartPosition(std::string_view part) const;
  Motion* motion() { return motion_ ? &*motion_ : nullptr; }
  std::string m_deadAnimationName = "Death";

  void Hide(bool value);  // nobody sees it, meets it or hits it
  void Remove();          // ends it at once; its slot is free a moment later

  // Numbers from ControllerParam of its row. A monster that lacks one that it needs doesn't come at all.
  double GetParam(std::string_view name) const;

  struct WeaponData {
    const WeaponRow* row;
    game::WeaponStats stats;
  };
  // Its bullets end when it falls.
  WeaponData GetWeaponData(std::string_view paramName) { return GetWeaponData(int(GetParam(paramName))); }
  WeaponData GetWeaponData(int id);

  void OnInitBefore() override;
  void OnInitAfter() override;
  void OnUpdate(float deltaTime) override;
  void OnEntityDeadBefore() override;

 private:
  void createEntrance();
  void createDeath();

  StateMachine _stateMachine;
  std::optional<Motion> motion_;
  std::vector<int> m_deathRemoveWeaponList;
};

}  // namespace game
