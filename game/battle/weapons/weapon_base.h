// A weapon of the hero, or the effect of a piece of equipment: one object for each Weapon row that the hero has.
//
// The base class keeps the stats up to date and runs the clip. A derived class decides what one pull of the trigger
// does. It registers under the weapon_class_id of its rows, in its own .cpp:
//
//   class Weapon_Garlic : public WeaponBase { void Fire(int trajectory) override; … };
//   AT_START(registerWeapon<Weapon_Garlic>(3, "EffectId [Scale]"));
//
// After the number come the keys of Params that the class reads. Those in brackets are optional.
#pragma once

#include <optional>

#include "game/battle/core/player_state.h"
#include "game/battle/stats/stats_group.h"
#include "game/battle/weapons/launcher_creator.h"
#include "game/events/subscriptions.h"
#include "game/framework/class_registry.h"
#include "game/tables/json_object.h"

namespace game {

class Battle;
struct WeaponRow;

class WeaponBase {
 public:
  virtual ~WeaponBase() = default;

  void Init(Battle& battle, const WeaponRow& row, bool managerEnable);
  void OnManagerEnable();
  void Update(float deltaTime);
  void DeInit();

  int WeaponId() const;
  bool IsMainHand = true;
  void SetAutoTriggerStateEvent(WeaponStateData* receiver);   // for the display of the weapon in hand
  virtual std::string GetResumeString() const { return {}; }  // what to save so that a battle can resume

 protected:
  virtual void OnInit() {}
  virtual void OnDeInit() {}
  virtual void OnUpdate(float) {}
  virtual void OnStatsChanged();  // also called once before OnInit
  virtual void Fire(int trajectory) = 0;
  virtual void OnPlayerWeaponFired() {}
  virtual void OnReloadFinish([[maybe_unused]] int trajectory) {}

  class WeaponClip {
   public:
    explicit WeaponClip(WeaponBase& owner);
    int Trajectory;  // shots left
    float GetReloadTime() const;
    void SetAdditionReloadTime(float seconds);  // shortens reloading by that
    void Start();
    void Update(float deltaTime);
    WeaponStateData* display = nullptr;

   private:
    void PullTrigger();
    WeaponBase& owner_;
    float reloadCounter_, fireCounter_, shorter_ = 0;
    bool started_ = false, reloading_ = false;
    const bool onlyFireOnReloadFinish_;
  };

  Battle& battle() const { return *battle_; }
  const WeaponRow& config() const { return *row_; }
  int BulletId() const;

  // Values from Params of its row. Only use keys that the class has registered.
  bool has(std::string_view key) const { return param(key); }
  float number(std::string_view key, float otherwise = 0) const;
  int whole(std::string_view key) const { return int(number(key)); }

  // Calls `answer` until the weapon is removed.
  template <class... A, class F>
  void hear(Calls<A...>& calls, F answer) {
    heard_.add(calls, std::move(answer));
  }

  JsonObject GetResumeData() const;                   // of a resumed battle: what GetResumeString returned
  bool IsCustomizedWeapon(int customizedType) const;  // it is the weapon in the hero's hand, and of this type

  StatsGroup group_;
  game::WeaponStats weaponStats_;
  LauncherCreator creator_;
  std::optional<WeaponClip> clip_;  // none: it doesn't fire by itself

 private:
  const JsonObject::Member* param(std::string_view key) const;

  Battle* battle_ = nullptr;
  const WeaponRow* row_ = nullptr;
  Subscriptions heard_;
};

template <class T>
bool registerWeapon(int classId, const char* keys = "") {
  return ClassHelper::registerClass<WeaponBase, T>(classId, keys);
}

}  // namespace game
