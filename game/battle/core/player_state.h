// The hero of a battle: his health, level and experience, what protects him, and what he shares with controller,
// joystick, weapons and displays.
//
// Position is written by his controller once a frame. Systems read it once at their start and keep no copy. Who wants
// to move him moves his slot (GoManager::DoNavAgentMove).
#pragma once

#include <algorithm>
#include <optional>
#include <string>

#include "engine/base/delegate.h"
#include "game/battle/actors/task_death_handler.h"
#include "game/battle/core/battle_module.h"
#include "game/battle/core/battle_view.h"

namespace game {

class Battle;
struct EntityRow;

enum class DamageSource { Collision, Bullet };
struct Blow {  // that he has taken
  vec2 from;
  int slot = -1;  // whose, if he was touched
};
enum class HealSource { Editor, Skill, Meat, LevelUp, Reborn };

struct WeaponStateData {  // the clip of a weapon that he holds, for its display
  int Trajectory = 0, MaxTrajectory = 0;
  float ReloadCounter = 0, ReloadTime = 0;
  bool Reloading = false;
  int WeaponId = 0, WeaponSkillId = 0;
};

class BattlePlayerState : public BattleModule {
 public:
  explicit BattlePlayerState(Battle& battle);

  const EntityRow* const Row;
  int PlayerGoIndex = -1;  // his slot

  // Where he is and where he is going.
  const vec2 BornPosition{0};
  vec2 Position{0};
  vec2 MoveInput{0};        // of the joystick; its length is how far it is pushed
  vec2 MoveDirection{0};    // the same, as of this frame
  vec2 AimDirection{1, 0};  // the last way he went
  bool FaceRight = true;
  bool UseNavMove = true;  // off: he goes through everything
  vec2 ShotgunFirePoint{0}, GatlinFirePoint1{0}, GatlinFirePoint2{0}, RevolverFirePoint1{0}, RevolverFirePoint2{0};

  // Health.
  float Hp = 0;
  int MaxHp = 0;
  bool Invincible = false, HasDeathSave = false;
  int ShieldCount = 0;     // hits that cost nothing
  int CountPlayerHit = 0;  // how often he was hit, also when a shield took it
  bool IsDead() const { return Hp <= 0; }
  bool HasWon = false;  // from the fall of the last boss on: he stands, and nothing hurts him any more
  void Win();
  float GetHpRatio() const { return MaxHp > 0 ? Hp / float(MaxHp) : 0; }
  // 0 from a quarter of his health on.
  float GetDanger() const { return HasWon ? 0 : std::max(1 - 4 * GetHpRatio(), 0.f); }
  int GetHpCeil() const;
  float GetColliderRadius() const;
  void TakeDamage(int damage, int sourceEntityId, DamageSource source, std::optional<Blow> blow = {});
  void Heal(float amount, HealSource source);  // percent of his health
  void SetInvincible(float seconds);           // a longer one that runs already stays
  void AddShield(int delta);
  TaskDeathHandler DeathTask;    // who can wake him
  float Ache = 0;                // what he lost just now, as a share of his health; it wears off within a second
  int LastHurtBy = 0;            // Entity row
  std::optional<Blow> LastBlow;  // none: that came from nowhere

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
  vec2 GetRandomPosInBarrier(float minFactor, float maxFactor) const;

  void NotifyPlayerDead();
  void NotifyPlayerRevived();

  void OnInit() override;
  void OnEntered() override;
  void OnGameOver() override;
  void SaveResume(BattleResume& saved) const override;
  void RestoreHealth();  // of a battle that goes on; last, since what he learns anew changes it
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
  float InvincibleTime = 0, RegenTimer = 0;
  FxHandle DeathSaveEffect = 0;
};

}  // namespace game
