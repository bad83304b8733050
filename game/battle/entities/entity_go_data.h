// A character's place among all others: what is kept for it beside its entity, and how it reacts.
//
// Records are made once, 2,048 of them, and go from one character to the next. Its body, which thousands of steps a
// frame touch, lies in the arrays of GoManager under the same number.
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
  int CounterType = 0;  // which count of the waves it belongs to: 0 none, 1, 2
  float Scale = 1;
  vec2 SpawnPosition{0};
  bool IsKill = false;  // once it has ended: by the hero's side, and neither a fence nor a crate
  std::unique_ptr<MonoEntityController> Controller;  // of the hero, bosses and elites

  void ShowFall();  // of an elite: the flash in which he ends, once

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
  FloatingTextType textOf(FloatingTextType hit) const;  // on him
  int64_t Endure(int64_t damage, int64_t maxHp);        // what a boss really loses by it

  // Effects that it wears. Asking for one that is there, or taking away one that isn't, changes nothing.
  void SetSlowEffect(bool on);
  void SetShieldEffect(int amount);
  void SetInvincibleEffect(bool on);
  void ChangeBuffEffect(bool add);  // shown while more were added than taken
  void AttachAnchorEffect();
  void ClearEffects();  // all but the invincibility

  void OnDeath(bool isKill);
  void ReturnToPool(float seconds);  // so much later
  void DeInit();                     // when its slot is given back

 private:
  void wear(FxHandle& worn, bool on, const Fx& fx);

  Battle* battle_;
  float strain_ = 0;       // share of its life that it has lost of late
  bool isFallShown_ = false;
  double strainedAt_ = 0;  // when that was weighed
  int BuffCount = 0;
  FxHandle AnchorFx = 0, ShieldFx = 0, InvincibleFx = 0, BuffFx = 0, SlowFx = 0;
};

}  // namespace game
