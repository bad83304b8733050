// Gear that reacts to kills.
#include <algorithm>

#include "game/battle/entities/go_manager.h"
#include "game/battle/systems/components.h"
#include "game/battle/weapons/gear_skill.h"

namespace game {

namespace {

using S = StatsGroup;

// Kills during the rest of Cd seconds are lost, not saved up for later.
class Weapon_OnKillMonster_FireBullet : public GearSkill {  // Seed-Pod Charm, Pepper Mill
 protected:
  void OnInit() override {
    hearKills([this](vec2 at) {
      if (isRested(number("Cd"))) fire(at);
    });
  }
};

// ---- effects after a number of kills

class Weapon_KillCounter : public GearSkill {
 protected:
  // Every KillCount kills raise the level by one and call OnKillCountEnough. A negative MaxLevel
  // means no limit; at the limit the test stops before ++kills_, so kills are no longer counted.
  void OnInit() override {
    hearKills([this](vec2) {
      const int most = whole("MaxLevel"), needs = whole("KillCount");
      if ((most >= 0 && level_ >= most) || ++kills_ < needs) return;
      kills_ -= needs;
      // Raised before the call, so that subclasses see level 1 the first time.
      ++level_;
      OnKillCountEnough();
    });
  }
  virtual void OnKillCountEnough() = 0;

  int level_ = 0;
  Boost boost_{*this};

 private:
  int kills_ = 0;
};

// Gives the total for the level, which replaces the last one: Value 0.02 at level 3 gives 1.06.
class Weapon_KillCounter_ApRate : public Weapon_KillCounter {  // Counting Gloves
  void OnKillCountEnough() override { boost_.give({{S::ApRate, 1 + number("Value") * float(level_)}}); }
};

// Goes down from 1: Value 0.02 at level 3 gives 0.94.
class Weapon_KillCounter_CdTimeRate : public Weapon_KillCounter {  // Nimble Fingers
  void OnKillCountEnough() override { boost_.give({{S::CdTimeRate, 1 - number("Value") * float(level_)}}); }
};

class Weapon_KillCounter_HpRecover : public Weapon_KillCounter {  // Dewdrop Charm, Garden Shears
  void OnKillCountEnough() override { hero().Heal(number("Value"), HealSource::Skill); }
};

// Value is the boost's time in seconds here. Reaching the count again before it ends restarts the
// time.
class Weapon_KillCounter_RapidMarch : public Weapon_KillCounter {  // Running Socks
  void OnKillCountEnough() override {
    std::vector<StatsItem> changes = {{S::EntityMoveSpeedRate, number("MoveSpeedRate") + 1}};
    if (has("Upgrade")) {
      changes.push_back({S::ApReducePercentBullet, number("ApReducePercentBullet")});
      changes.push_back({S::ApReducePercentCollision, number("ApReducePercentCollision")});
    }
    boost_.give(changes, number("Value"));
  }
};

// Tin Girdle: no second shield until a hit has used up the first.
class Weapon_KillCounter_TitaniumBelt : public Weapon_KillCounter {
  void OnInit() override {
    // Without the base call no kills would be counted.
    Weapon_KillCounter::OnInit();
    hear(hero().OnShieldChanged, [this](int) {
      isShielded_ = false;
      if (has("Upgrade")) hero().SetInvincible(number("InvincibleTime"));
    });
  }
  void OnKillCountEnough() override {
    // exchange marks the shield as given and tells whether it was marked already. If so, the kills
    // are used up and the level raised all the same, but no shield is added.
    if (!std::exchange(isShielded_, true)) hero().AddShield(whole("AddtionShieldCount"));
  }

  bool isShielded_ = false;
};

// ---- effects of killing an elite or a boss

class Weapon_OnKillBossOrElite : public GearSkill {
 protected:
  void OnInit() override {
    hear(battle().KillEvents, [this](const std::vector<HitEventData>& kills) {
      // Kills come in batches; two bosses in one batch trigger the effect once.
      if (std::ranges::any_of(kills, ComponentFlags::ContainBossAndElite, &HitEventData::HitEntityComponentFlags)) {
        OnKillBossOrElite();
      }
    });
  }
  virtual void OnKillBossOrElite() = 0;
};

// Boosts the hero from the kill of an elite or boss until the next damage. give gets no seconds,
// so the boost doesn't run out by itself, and further such kills give the same list and don't
// stack.
class UntilHit : public Weapon_OnKillBossOrElite {
 protected:
  void OnInit() override {
    Weapon_OnKillBossOrElite::OnInit();
    hear(hero().OnDamaged, [this](auto...) { pride_.end(); });
  }
  void OnKillBossOrElite() final { pride_.give(changes()); }
  virtual std::vector<StatsItem> changes() const = 0;

 private:
  Boost pride_{*this, Boost::Shown};
};

class Weapon_OnKillBossOrElite_RecoverHp : public UntilHit {  // Sunday Poncho
  std::vector<StatsItem> changes() const override { return {{S::HpAutoRecoverPercent, number("Value")}}; }
};

class Weapon_OnKillBossOrElite_ApRate : public UntilHit {  // Trophy Gloves
  std::vector<StatsItem> changes() const override { return {{S::ApRate, number("Value") + 1}}; }
};

// These rates go in as the row has them, without the 1 that Trophy Gloves add.
class Weapon_OnKillBossOrElite_MoveSpeedAndCdTime : public UntilHit {  // Victory Gloves
  std::vector<StatsItem> changes() const override {
    std::vector<StatsItem> all = {{S::EntityMoveSpeedRate, number("MoveSpeedRate")}};
    if (has("Upgrade")) all.push_back({S::CdTimeRate, number("CdTimeRate")});
    return all;
  }
};

// Tool Belt: shields that burst.
class Weapon_OnKillBossOrElite_WaistMechanicalArmor : public Weapon_OnKillBossOrElite {
  void OnInit() override {
    Weapon_OnKillBossOrElite::OnInit();
    hear(hero().OnShieldChanged, [this](int) {
      // shields_ counts the charges of this belt that haven't burst yet. With none left, a change
      // of the hero's shields doesn't concern it.
      if (shields_ == 0) return;
      add(-1);
      fire(hero().Position);
      if (!has("Upgrade")) return;
      const float sooner = number("CdRate"), stronger = number("ApRate"), faster = number("SpeedRate");
      fury_.give({{S::CdTimeRate, sooner}, {S::ApRate, stronger}, {S::EntityMoveSpeedRate, faster}},
                 number("BuffDuration"));
    });
  }
  void OnDeInit() override {
    // The base ends fury_; the loop then takes back the look of each charge left, one at a time as
    // add needs it.
    Weapon_OnKillBossOrElite::OnDeInit();
    while (shields_ > 0) add(-1);
  }
  void OnKillBossOrElite() override {
    // With MaxTriggerCount charges waiting, a further kill gives nothing.
    if (shields_ >= whole("MaxTriggerCount")) return;
    add(1);
    hero().AddShield(1);
  }
  // ChangeBuffEffect is told only the direction, not a number, so shields must be 1 or -1 to keep
  // the look in step with shields_.
  void add(int shields) {
    shields_ += shields;
    battle().go->PlayerData().ChangeBuffEffect(shields > 0);
  }

  int shields_ = 0;
  Boost fury_{*this};
};

// Weapon_KillCounter reads KillCount and MaxLevel for its subclasses, so each of them has both in
// its string.
AT_START(registerWeapon<Weapon_KillCounter_ApRate>(9, "KillCount MaxLevel Value") &&
         registerWeapon<Weapon_KillCounter_CdTimeRate>(10, "KillCount MaxLevel Value") &&
         registerWeapon<Weapon_KillCounter_HpRecover>(11, "KillCount MaxLevel Value") &&
         registerWeapon<Weapon_OnKillMonster_FireBullet>(12, "BulletId Cd") &&
         registerWeapon<Weapon_OnKillBossOrElite_RecoverHp>(13, "Value") &&
         registerWeapon<Weapon_OnKillBossOrElite_ApRate>(14, "Value") &&
         registerWeapon<Weapon_KillCounter_RapidMarch>(
             16, "KillCount MaxLevel Value MoveSpeedRate [Upgrade ApReducePercentBullet ApReducePercentCollision]") &&
         registerWeapon<Weapon_OnKillBossOrElite_MoveSpeedAndCdTime>(21, "MoveSpeedRate [Upgrade CdTimeRate]") &&
         registerWeapon<Weapon_KillCounter_TitaniumBelt>(
             26, "KillCount MaxLevel AddtionShieldCount [Upgrade InvincibleTime]") &&
         registerWeapon<Weapon_OnKillBossOrElite_WaistMechanicalArmor>(
             27, "MaxTriggerCount BulletId [Upgrade BuffDuration ApRate SpeedRate CdRate]"));

}  // namespace

}  // namespace game
