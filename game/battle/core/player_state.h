// The hero of a battle: its health, level and experience, its protection, and the state that controller, joystick,
// weapons and displays share.
//
// The hero's controller writes Position once a frame. Systems read it once at their start and keep no copy. To move the
// hero, move its slot (GoManager::DoNavAgentMove).
#pragma once

#include "engine/base/delegate.h"
#include "game/battle/actors/task_death_handler.h"
#include "game/battle/core/battle_module.h"
#include "game/battle/core/battle_view.h"

namespace game {

class Battle;
struct EntityRow;

enum class DamageSource { Collision, Bullet };
enum class HealSource { Editor, Skill, Meat, LevelUp, Reborn };

struct WeaponStateData {  // ammunition of a weapon in hand, for its display
  int Trajectory = 0, MaxTrajectory = 0;
  float ReloadCounter = 0, ReloadTime = 0;
  bool Reloading = false;
  int WeaponId = 0, WeaponSkillId = 0;
};

class BattlePlayerState : public BattleModule {
 public:
  explicit BattlePlayerState(Battle& battle);

  const EntityRow* const Row;
  int PlayerGoIndex = -1;  // the hero's slot

  // Position and movement.
  const vec2 BornPosition{0};
  vec2 Position{0};
  vec2 MoveInput{0};        // of the joystick; its length is how far it is pushed
  vec2 MoveDirection{0};    // the same, as of this frame
  vec2 AimDirection{1, 0};  // the last direction of movement
  bool FaceRight = true;
  bool UseNavMove = true;  // off: the hero passes through everything
  vec2 ShotgunFirePoint{0}, GatlinFirePoint1{0}, GatlinFirePoint2{0}, RevolverFirePoint1{0}, RevolverFirePoint2{0};

  // Health.
  float Hp = 0;
  int MaxHp = 0;
  bool Invincible = false, HasDeathSave = false;
  int ShieldCount = 0;     // hits that will cost no health
  int CountPlayerHit = 0;  // hits taken, including those that a shield absorbed
  bool IsDead() const { return Hp <= 0; }
  bool HasWon = false;  // once the last boss has died: the hero can't be hurt
  void Win();
  float GetHpRatio() const { return MaxHp > 0 ? Hp / float(MaxHp) : 0; }
  int GetHpCeil() const;
  float GetColliderRadius() const;
  void TakeDamage(int damage, int sourceEntityId, DamageSource source);
  void Heal(float amount, HealSource source);  // percent of MaxHp
  void SetInvincible(float seconds);           // never shortens the time that is left
  void AddShield(int delta);
  TaskDeathHandler DeathTask;  // what can revive the hero
  int LastHurtBy = 0;          // Entity row

  // Experience.
  int Level = 1, ExpToNextLevel = 0;
  float Exp = 0;
  float GetExpRatio() const { return ExpToNextLevel > 0 ? Exp / float(ExpToNextLevel) : 0; }
  void AddExp(int amount);

  Calls<> OnExpChanged, OnLevelUp, OnPlayerCreated, OnHpChanged, OnMaxHpChanged;
  Calls<DamageSource, float> OnDamaged;
  Calls<HealSource, float> OnHealed;
  Calls<int> OnShieldChanged;
  Calls<int> OnRevived;  // the weapon that did it

  WeaponStateData MainWeaponState, SecondWeaponState;

  // The arena around a boss, which nobody leaves: a circle or a box.
  bool BarrierActive = false;
  vec2 BarrierCenter{0};
  std::vector<float> BarrierSize;  // radius; or half width and half depth
  vec2 ClampPosition(vec2 position) const;
  bool IsInBarrier(vec2 position, float margin) const;
  bool IsInBarrierInner(vec2 position) const;
  bool IsBeyondFence(vec2 position) const;  // the edges of a map are no fence
  vec2 GetRandomPosInBarrier(float minFactor, float maxFactor) const;

  void NotifyPlayerDead();
  void NotifyPlayerRevived();

  void OnInit() override;
  void OnEntered() override;
  void OnGameOver() override;
  void SaveResume(BattleResume& saved) const override;
  void RestoreHealth();  // of a resumed battle; call it last, since relearned skills change MaxHp
  void OnLateTick(float dt);

 private:
  struct Arena {
    vec2 center, half;
    bool round;
  };
  Arena arena() const;
  void RefreshExpToNextLevel();
  void OnStatsChanged();
  float stat(int index) const;

  Battle& battle_;
  float invincibleTime_ = 0, regenTimer_ = 0;
  FxHandle deathSaveEffect_ = 0;
};

}  // namespace game
