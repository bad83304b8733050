// Temporary effects on characters: slowness, bleeding, haste. Bullets and weapons start them by overwriting the
// character's components; these systems apply them and let them run out.
#include <algorithm>

#include "engine/bulk/rows.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/dps_meter.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/systems/systems.h"

namespace game {

using ecs::None;

// Three sources of slowness run side by side, each with its own time and rate. The slow effect
// ends only when all three times are used up, and that call is made after the loop, from the slots
// gathered in it.
void SDeBuffDeceleration(ecs::World& world, float dt) {
  static std::vector<int> slowed, recovered;  // rows; slots
  recovered.clear();
  // A running time that passes zero becomes exactly 0 and its rate 1; one that has already ended
  // is left alone.
  const auto run = [dt](float& time, float& rate) {
    if (time > 0 && (time -= dt) < 0) time = 0, rate = 1;
  };
  world.eachTable<CDebuffDeceleration, CId>(None<CDestroyDelay>{}, [&](auto, auto slows, auto ids) {
    // Only rows with a time still running are taken, so a character counts as recovered just in
    // the frame in which its last time ends, not in every frame after it.
    bulk::rowsWhere(slowed, slows.size(), [slows](size_t i) {
      return std::max({slows[i].BleedTime, slows[i].PendantTime, slows[i].ForceFiledTime}) > 0;
    });
    for (const int row : slowed) {
      CDebuffDeceleration& slow = slows[size_t(row)];
      run(slow.BleedTime, slow.BleedRate);
      run(slow.PendantTime, slow.PendantRate);
      run(slow.ForceFiledTime, slow.ForceFiledRate);
      const bool over = slow.BleedTime <= 0 && slow.PendantTime <= 0 && slow.ForceFiledTime <= 0;
      if (over) recovered.push_back(ids[size_t(row)].Index);
    }
  });
  for (const int slot : recovered) battleOf(world).go->GetData(slot)->SetSlowEffect(false);
}

// The first damage comes at once, the last one may come in the frame in which the bleeding ends.
void SDeBuffBleed(ecs::World& world, float dt) {
  constexpr int BleedFx = 2;
  struct Drop {
    vec2 at;
    int value, weaponId, slot;
    bool isPlayer, isThing;
  };
  static std::vector<int> bleeding;
  static std::vector<Drop> drops;
  drops.clear();
  Battle& battle = battleOf(world);
  world.eachTable<CDebuffBleed, CDestroy, CHp, Translation, CId>(
      [&](auto, auto bleeds, auto marks, auto hps, auto places, auto ids) {
        bulk::rowsWhere(bleeding, bleeds.size(), [bleeds](size_t i) { return bleeds[i].Time > 0; });
        for (const int index : bleeding) {
          const auto row = size_t(index);
          CDebuffBleed& bleed = bleeds[row];
          // Whoever is already marked takes no more damage, and so the assignment below can't
          // clear an earlier mark.
          if (marks[row].Destroy) continue;
          bleed.Time -= dt;
          if ((bleed.IntervalCounter -= dt) <= 0) {
            const bool isPlayer = ids[row].Index == battle.player->PlayerGoIndex;
            const bool isThing = ComponentFlags::ContainFlags(ids[row].ComponentFlags, ComponentFlags::Things);
            drops.push_back({places[row].Value, bleed.Value, bleed.WeaponId, ids[row].Index, isPlayer, isThing});
            // The player's loss goes through TakeDamage after the loop instead.
            if (!isPlayer) marks[row].Destroy = (hps[row].Value -= bleed.Value) <= 0;
            // Adding keeps the overshoot: with an Interval of 0.5, a counter at −0.02 becomes
            // 0.48. There is at most one hit in a frame, however long it was.
            bleed.IntervalCounter += bleed.Interval;
          }
          if (bleed.Time <= 0) bleed.Time = bleed.IntervalCounter = 0;
        }
      });
  for (const Drop& drop : drops) {
    if (drop.isPlayer) {
      battle.player->TakeDamage(drop.value, 0, DamageSource::Bullet);
    } else if (drop.weaponId != 0 && !drop.isThing) {
      // Weapon id 0 and hits on things stay out of the meter, yet they are still shown below.
      battle.meter->AddWeaponDamage(drop.weaponId, drop.value, drop.slot);
    }
    battle.view.ShowFx({.id = BleedFx, .at = drop.at});
    battle.view.ShowFloatingText(drop.at, drop.value, FloatingTextType::DamageNormal);
  }
}

void SBuffAcceleration(ecs::World& world, float dt) {
  world.eachTable<CBuffAcceleration>([dt](auto, auto hastes) {
    for (CBuffAcceleration& haste : hastes) haste.Time -= haste.Time > 0 ? dt : 0;
  });
}

void SBuffIntermittentCharge(ecs::World& world, float dt) {
  world.each<CBuffIntermittentCharge, CBuffAcceleration>(
      [dt](CBuffIntermittentCharge& charge, CBuffAcceleration& haste) {
        charge.Counter += dt;
        if (charge.Counter <= charge.CdTime) return;
        // Taking off one period rather than setting 0 keeps the rhythm: with a CdTime of 5, 5.02
        // leaves 0.02.
        charge.Counter -= charge.CdTime;
        // Replaces a haste that still runs instead of prolonging it. SBuffAcceleration stands
        // earlier in the order, so the new time loses nothing until the next frame.
        haste = {charge.DuringTime, charge.Rate};
      });
}

}  // namespace game
