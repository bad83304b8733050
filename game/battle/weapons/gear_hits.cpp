// Gear that reacts to hits, healing or health of the hero, and a charm that reacts to critical hits.
#include "game/battle/entities/go_manager.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/systems/components.h"
#include "game/battle/weapons/gear_skill.h"

namespace game {

namespace {

using S = StatsGroup;

// Each bullet that hurts the hero takes a tenth off the padding. The count goes into the resume
// string, so a resumed battle goes on with the same padding.
class Weapon_OnBeHitted_ShellCoat : public GearSkill {  // Padded Jacket: weaker after each shot that it stops
 public:
  std::string GetResumeString() const override { return R"({"Count":)" + std::to_string(shots_) + "}"; }

 protected:
  void OnInit() override {
    // shots_ goes on counting after the padding is gone, so a saved count can be above 10; cut to
    // 10, it has the same effect.
    shots_ = std::clamp(GetResumeData().whole("Count"), 0, most);
    soften();
    hear(hero().OnDamaged, [this](DamageSource source, float) {
      if (source != DamageSource::Bullet) return;
      ++shots_;
      soften();
      // Asked after soften, so the tenth shot, which ends the padding, fires nothing.
      if (has("Upgrade") && padding_.isOn()) fire(hero().Position);
    });
  }

 private:
  void soften() {
    // After 3 shots 0.7 is given, after 10 or more the boost ends. Each give replaces the last, so
    // the values don't add up.
    const float left = float(most - shots_) / most;
    left > 0 ? padding_.give({{S::ApReducePercentBullet, left}}) : padding_.end();
  }

  static constexpr int most = 10;
  Boost padding_{*this};
  int shots_ = 0;
};

// Only a hit that fires starts the rest of CdTime seconds; hits during the rest neither fire nor
// prolong it.
class Weapon_OnBeHitted_RadiationResistantCombatSuit : public GearSkill {  // Nettle Shirt
 protected:
  void OnInit() override {
    hear(hero().OnDamaged, [this](auto...) {
      if (isRested(number("CdTime"))) fire(hero().Position);
    });
  }
};

class Weapon_JetPowerShoes : public GearSkill {  // Puddle Boots
 protected:
  void OnInit() override {
    hear(hero().OnDamaged, [this](auto...) {
      // Another hit in that time restarts the seconds and doesn't stack, as the changes are the
      // same.
      tougher_.give({{S::ApReducePercentOutGame, number("ApReducePercent")}}, number("ApReducePercentDuration"));
    });
    if (!has("Upgrade")) return;
    hearKills([this](vec2) { stronger_.give({{S::ApRate, number("ApRate")}}, number("ApRateDuration")); });
  }

 private:
  Boost tougher_{*this}, stronger_{*this};
};

// Dusk Sash: makes the hero invincible for a moment after a hit.
class Weapon_EternalTechnologyBelt : public GearSkill {
 public:
  std::string GetResumeString() const override {
    // rest_ keeps falling below 0, so only a positive one means resting. What is saved is the time
    // since the rest began: with 12 left of an interval of 30, Cd is 18, and OnInit turns that
    // back into 12.
    const bool resting = rest_ > 0;
    const float since = resting ? number("ShadowInterval") - rest_ : 0;
    return R"({"Cd":)" + std::to_string(since) + R"(,"IsInShadowState":)" + (resting ? "true}" : "false}");
  }

 protected:
  void OnInit() override {
    const JsonObject before = GetResumeData();
    const float interval = number("ShadowInterval");
    if (before.whole("IsInShadowState")) rest_ = interval - std::clamp(float(before.number("Cd")), 0.f, interval);
    hear(hero().OnDamaged, [this](auto...) {
      if (!isRested(number("ShadowInterval"))) return;
      const float seconds = number("ShadowDuration");
      hero().SetInvincible(seconds);
      battle().go->PlayerData().SetInvincibleEffect(true);
      std::vector<StatsItem> changes = {{S::EntityMoveSpeedRate, number("MoveSpeedRate")}};
      if (has("UpgradeRed_ApRate")) changes.push_back({S::ApRate, number("UpgradeRed_ApRate")});
      shadow_.give(changes, seconds);
    });
  }

 private:
  Boost shadow_{*this};
};

// Gives the total for all meals so far, since each give replaces the one before: with RecoverMeat
// 0.1 the third meal gives 0.3. After MaxTimes meals the boost stays as it is.
class Weapon_OnHealing_BoneWaistSupport : public GearSkill {  // Lunch Belt: each meal makes the next one better
 protected:
  void OnInit() override {
    hear(hero().OnHealed, [this](HealSource source, float) {
      if (source != HealSource::Meat || meals_ >= whole("MaxTimes")) return;
      const auto meals = float(++meals_);
      std::vector<StatsItem> changes = {{S::HpRecoverPercent_Meat, number("RecoverMeat") * meals}};
      if (has("Upgrade")) changes.push_back({S::EntityMoveSpeedRate, 1 + number("MoveSpeedRate") * meals});
      fed_.give(changes);
    });
  }

 private:
  Boost fed_{*this};
  int meals_ = 0;
};

// Kettle Belt: hurts monsters by as much as it heals the hero.
class Weapon_OnHealing_WaistRadiationFilter : public GearSkill {
 protected:
  void OnInit() override {
    hear(hero().OnHealed, [this](HealSource, float healed) {
      // Set before fire, which shoots with group_. A heal of 7.9 makes ApRoot 7, and the next heal
      // overwrites it.
      group_.SetStat(S::ApRoot, std::trunc(healed)).SetStat(S::Ap, 0);
      fire(hero().Position);
    });
  }
};

class ByHealth : public GearSkill {  // one effect from half of the hero's health up, another below
 protected:
  void OnInit() override {
    // Weighed at once, as otherwise there would be no effect until the health first changes.
    weigh();
    hear(hero().OnHpChanged, [this] { weigh(); });
  }
  virtual std::vector<StatsItem> changes(bool isHale) const = 0;

 private:
  // Exactly half counts as hale. This runs at every change of health, but give returns early while
  // the list stays the same.
  void weigh() { boost_.give(changes(hero().GetHpRatio() >= 0.5f)); }

  Boost boost_{*this};
};

class Weapon_WaistChangeGenerator : public ByHealth {  // Rope Belt
  std::vector<StatsItem> changes(bool isHale) const override {
    // The row holds only the gain: 0.1 becomes a rate of 1.1.
    if (isHale) return {{S::EntityMoveSpeedRate, number("MoveSpeedRate") + 1}};
    if (has("Upgrade")) return {{S::ApReducePercentOutGame, number("ApReducePercentOutGame")}};
    return {};
  }
};

class Weapon_EternalTechnologyGlove : public ByHealth {  // Golden Mitts
  std::vector<StatsItem> changes(bool isHale) const override {
    if (isHale) return {{S::ApRate, number("ApRate")}};
    return {};
  }
};

// A further critical hit overwrites the bleeding with a fresh one instead of adding to it.
class Weapon_CritBleed : public GearSkill {  // Thorn Charm
 protected:
  void OnInit() override {
    hear(battle().HitEvents, [this](const std::vector<HitEventData>& hits) {
      constexpr int64_t lifeless = ComponentFlags::CWall | ComponentFlags::CRoadblock;
      for (const HitEventData& hit : hits) {
        const auto is = [&](int64_t flags) { return ComponentFlags::ContainFlags(hit.HitEntityComponentFlags, flags); };
        if (!hit.IsCrit || !is(ComponentFlags::CEntityEnemy) || is(lifeless)) continue;
        if (auto* bleed = battle().world.find<CDebuffBleed>(hit.Entity)) *bleed = wound();
      }
    });
  }

 private:
  // Reads the hero's attack at the moment of the hit: with ApConstValue 10, ApRateValue 0.05 and
  // an attack of 250, harm is 22.5, which int cuts to 22.
  CDebuffBleed wound() const {
    const float harm = number("ApConstValue") + battle().stats->PlayerGroup.GetAp() * number("ApRateValue");
    return {WeaponId(), number("Interval"), int(harm), number("During"), number("Interval")};
  }
};

// The && calls these in order, and one that returned false would keep those after it from being
// registered. The strings name keys that the classes read, so a new key belongs there too.
AT_START(
    registerWeapon<Weapon_CritBleed>(8, "During Interval [ApRateValue ApConstValue]") &&
    registerWeapon<Weapon_OnBeHitted_ShellCoat>(17, "[Upgrade BulletId]") &&
    registerWeapon<Weapon_OnHealing_BoneWaistSupport>(18, "MaxTimes RecoverMeat [Upgrade MoveSpeedRate]") &&
    registerWeapon<Weapon_WaistChangeGenerator>(19, "MoveSpeedRate [Upgrade ApReducePercentOutGame]") &&
    registerWeapon<Weapon_JetPowerShoes>(22,
                                         "ApReducePercent ApReducePercentDuration [Upgrade ApRate ApRateDuration]") &&
    registerWeapon<Weapon_OnBeHitted_RadiationResistantCombatSuit>(24, "BulletId CdTime") &&
    registerWeapon<Weapon_OnHealing_WaistRadiationFilter>(25, "BulletId") &&
    registerWeapon<Weapon_EternalTechnologyBelt>(35,
                                                 "MoveSpeedRate ShadowInterval ShadowDuration [UpgradeRed_ApRate]") &&
    registerWeapon<Weapon_EternalTechnologyGlove>(36, "ApRate"));

}  // namespace

}  // namespace game
