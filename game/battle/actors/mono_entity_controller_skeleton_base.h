// A monster controlled by a state machine, whose states have numbers.
//
// A derived class creates its states in OnInit and names the first one. If the row has a model of its own (SpinId), the
// monster falls, turns grey and fades when it dies. A boss is announced before it appears.
#pragma once

#include "game/battle/actors/mono_entity_controller.h"
#include "game/battle/actors/motion.h"

namespace game {

struct WeaponRow;

class MonoEntityControllerSkeletonBase : public MonoEntityController {
 protected:
  // These come in addition to SpawnState. The numbers of all other states are lower.
  static constexpr int STATE_DEAD = 99998, STATE_DEAD_FADE = 99999;
  virtual int GetDefaultStateID() const { return STATE_DEAD; }
  State& CreateState(int stateName) { return *stateMachine_.CreateState(stateName); }  // once for each
  void ChangeState(int stateName) { stateMachine_.ChangeState(stateName); }

  // The monster's figure. Without one, these do nothing.
  void PlayAnimation(std::string_view name, bool loop);
  void AddAnimation(std::string_view name, bool loop, float delay);  // delay: since the start of the one before
  float GetAnimationTime(std::string_view name) const;
  void SetAnimationSpeed(float value);
  void TurnFigure(float degrees);  // clockwise
  vec2 GetPartPosition(std::string_view part) const;
  Motion* motion() { return motion_ ? &*motion_ : nullptr; }
  std::string deadAnimationName_ = "Death";
  struct {                              // while it is dead; then it fades for a second, or is gone at once
    float seconds = 0, greying = 0.3f;  // 0: as long as the animation
    bool fades = true;
  } lying_;

  void Hide(bool value);  // while hidden, it can't be seen, touched or hit
  void Remove();          // ends it at once; its slot is free a moment later

  // Numbers from ControllerParam of its row. If one is missing, the monster doesn't appear at all.
  double GetParam(std::string_view name) const;

  struct WeaponData {
    const WeaponRow* row;
    game::WeaponStats stats;
  };
  // The weapon's bullets end when the monster dies.
  WeaponData GetWeaponData(std::string_view paramName) { return GetWeaponData(int(GetParam(paramName))); }
  WeaponData GetWeaponData(int id);

  void OnInitBefore() override;
  void OnInitAfter() override;
  void OnUpdate(float deltaTime) override;
  void OnEntityDeadBefore() override;

 private:
  void createDeath();

  StateMachine stateMachine_;
  std::optional<Motion> motion_;
  Colour tint_;  // of its figure, once it is dead
  std::vector<int> deathRemoveWeaponList_;
};

}  // namespace game
