// A character's slot: the state that is kept for it besides its entity, and how it reacts to hits and death.
//
// All 2,048 records are made once and reused by one character after another. The character's body lies in the arrays of
// GoManager under the same number, since thousands of them move in each frame.
#pragma once

#include <memory>

#include "game/battle/core/battle_view.h"
#include "game/battle/systems/components.h"

namespace game {

class Battle;
class MonoEntityController;

class EntityGoData {
 public:
  EntityGoData(Battle& battle, int index);
  EntityGoData(EntityGoData&&) noexcept;
  ~EntityGoData();

  const int Index;  // its slot
  bool IsAlive = false, FacingRight = true;
  const EntityRow* Config = nullptr;
  ecs::Entity Entity;
  EntityBehaviourType BehaviourType = EntityBehaviourType::Player;
  int CounterType = 0;  // which counter of the waves it belongs to: 0 none, 1, 2
  float Scale = 1;
  vec2 SpawnPosition{0};
  std::unique_ptr<MonoEntityController> Controller;  // of the hero, bosses and elites

  vec2 Position() const;
  void SetFacing(bool right) { FacingRight = right; }
  void FaceTowards(vec2 target);  // only those with a controller turn

  struct Hit {
    int damage;
    EShaderChangeType colour;
    int soundId, fxId;
    FloatingTextType text;
  };
  void PlayHitFeedback(const Hit& hit);

  // Effects attached to the character. Adding one that is on, or removing one that isn't, does nothing.
  void SetSlowEffect(bool on);
  void SetShieldEffect(int amount);
  void SetInvincibleEffect(bool on);
  void ChangeBuffEffect(bool add);  // shown while more were added than removed
  void AttachAnchorEffect();
  void ClearEffects();  // all but the invincibility

  void OnDeath(bool isKill);
  void ReturnToPool(float seconds);  // after that time
  void DeInit();                     // when its slot is released

 private:
  void wear(FxHandle& worn, bool on, const Fx& fx);

  Battle* battle_;
  int buffCount_ = 0;
  FxHandle anchorFx_ = 0, shieldFx_ = 0, invincibleFx_ = 0, buffFx_ = 0, slowFx_ = 0;
};

}  // namespace game
