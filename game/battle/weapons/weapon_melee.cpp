// Weapons for close combat: shears that strike to both sides, a rolling pin that sweeps, an umbrella that sends out
// blades of wind.
#include <algorithm>
#include <cmath>
#include <queue>

#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/systems/components.h"
#include "game/battle/util/math_vek.h"
#include "game/battle/weapons/weapon_base.h"
#include "game/tables/choices.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

using Hits = const std::vector<HitEventData>&;

// Each weapon here hits by means of bullets that strike() starts at the hero; the subclass only
// chooses the bullet, its stats and its launch. The arm moves only if the held item is a
// customized one.
class MeleeWeapon : public WeaponBase {
 protected:
  MeleeWeapon(int held, const char* swing) : held_(held), swing_(swing) {}

  void OnPlayerWeaponFired() override {  // moves the hero's arm
    // The exchange hands over the old flag, so the first swing sends false and later ones send
    // true.
    if (IsCustomizedWeapon(held_)) battle().listener.Broadcast(swing_, std::exchange(swung_, true), true);
  }

  const BattlePlayerState& hero() const { return *battle().player; }
  // The position is read at the time of the call, so a blade that was queued earlier leaves from
  // where the hero stands now.
  void strike(int bulletId, const StatsGroup& group, const BulletParam& launch, vec2 beside = vec2(0)) {
    battle().factory->CreateBulletEntity(bulletId, group, hero().Position + beside, true, launch);
  }

 private:
  const int held_;
  const char* const swing_;
  bool swung_ = false;
};

// ---- the shears

class Weapon_KnifeLight : public MeleeWeapon {  // Garden Shears, Moon Shears
 public:
  Weapon_KnifeLight() : MeleeWeapon(HeldWeapon::Knife, "IG_E_CWF_Ktn") {}

 protected:
  void OnInit() override {
    right_ = hero().FaceRight;
    if (!has("UpgradeLeech") && !has("ExtraLeechPercent")) return;
    addOwn(BulletId());
    // The deputy is added without addOwn(), so bullets that it leaves behind are not followed.
    if (has("DeputyBulletId")) own_.push_back(whole("DeputyBulletId"));
    hear(battle().HitEvents, [this](Hits hits) { OnHits(hits); });
  }

  void OnReloadFinish(int) override {
    right_ = hero().FaceRight;
    thirsty_ = true;
    clip_->Trajectory += whole("ExtraTrajectory");
  }

  void Fire(int trajectory) override {
    const float size = group_.GetStat(StatsGroup::BulletShapeRate);
    const float width = CsvAssistant::GetBulletCsv().GetRowByKey(BulletId())->ShapeParam[0] * size;
    // The side flips after each strike and is kept between shots: 3 strikes that start right go
    // right, left, right, and the next shot begins left. A reload turns it back to where the hero
    // faces.
    for (int i = 0; i < trajectory; ++i, right_ = !right_) {
      // The centre lies half a unit plus half the width away, so a larger strike grows outwards: a
      // width of 3 gives 0.5 + 1.5 = 2.
      const vec2 side(right_ ? 1 : -1, 0), beside = side * (0.5f + width / 2);
      strike(BulletId(), group_, BulletParam_OffsetWithPlayer{}, beside);
      if (has("DeputyBulletId")) {
        const float rate = group_.GetStat(StatsGroup::ApRate) * number("DeputyBulletApRate");
        // The rate is set on a copy, since group_ is still needed unchanged for the strikes that
        // follow.
        strike(whole("DeputyBulletId"), StatsGroup(group_).SetStat(StatsGroup::ApRate, rate),
               BulletParam_Straight{side}, beside);
      }
      battle().view.ShowFx({.id = whole("FxId"),
                            .scale = size,
                            .on = hero().PlayerGoIndex,
                            .angle = right_ ? 180.f : 0.f});  // it was painted pointing left
    }
  }

 private:
  void OnHits(Hits hits) {  // the first hit after each reload heals the hero
    const auto isOwn = [this](int bullet) { return std::ranges::find(own_, bullet) != own_.end(); };
    if (!thirsty_ || std::ranges::none_of(hits, isOwn, &HitEventData::BulletEntityId)) return;
    thirsty_ = false;
    battle().player->Heal(number("ExtraLeechPercent") + number("UpgradeLeech"), HealSource::Skill);
  }
  void addOwn(int bulletId) {  // and those that it leaves behind
    const BulletRow* row = CsvAssistant::GetBulletCsv().GetRowByKey(bulletId);
    if (!row || std::ranges::find(own_, bulletId) != own_.end()) return;
    // The id is listed before the call below, which ends the recursion when bullets lead back to
    // each other: if 10 leaves 11 and 11 leaves 10, both are listed once.
    own_.push_back(bulletId);
    addOwn(row->DestroyCreateBulletParams.whole("Id"));
  }

  std::vector<int> own_;  // bullets
  bool right_ = false, thirsty_ = false;
};

// ---- the rolling pin

class Weapon_BaseballBat : public MeleeWeapon {  // Rolling Pin, Golden Pin
 public:
  Weapon_BaseballBat() : MeleeWeapon(HeldWeapon::BaseballBat, "IG_E_CWF_BB") {}

 protected:
  void Fire(int) override {
    constexpr int quarterFx = 1077, fullFx = 1078, golden = 2;  // golden: added to the ids
    const BulletStats sweep = StatsGroup(group_).MergeBullet(BulletId()).ToBulletStats();
    // The sign mirrors the sweep. With an aim of 90, an offset of 45 and a MaxAngle of 90, it runs
    // from 45 to 135 when the hero faces right and from 135 to 45 otherwise.
    const float clockwise = hero().FaceRight ? 1.f : -1.f, whole = number("MaxAngle");
    const float start = MathVek::GetAngle(hero().AimDirection) - clockwise * number("RightOffsetAngle");
    strike(BulletId(), group_, BulletParam_Sector{start, whole, clockwise * sweep.Speed});
    // The picture turns for as long as the sweep takes: 90 degrees at a speed of 360 last 0.25
    // seconds.
    battle().view.ShowFx({.id = (whole > 180 ? fullFx : quarterFx) + (has("GoldFx") ? golden : 0),
                          .scale = 1.1f * sweep.ShapeRadius,
                          .seconds = whole / sweep.Speed,
                          .on = hero().PlayerGoIndex,
                          .angle = start,
                          .turn = clockwise * whole});
  }
};

// ---- the umbrella

class Weapon_Lightsaber : public MeleeWeapon {  // Comet Brolly, Storm Brolly
 public:
  Weapon_Lightsaber() : MeleeWeapon(HeldWeapon::Lightsaber, "IG_E_CWF_LSB") {}

 protected:
  void OnStatsChanged() override {
    MeleeWeapon::OnStatsChanged();
    // The key's value is merged as a multiple of the configured rate, so 3 over 2 goes in as 1.5.
    // Without the key the result is a plain copy of group_.
    const auto stronger = [this](const char* key) {
      StatsGroup group = group_;
      return has(key) ? group.MergeStat(StatsGroup::ApRate, number(key) / config().ApRate) : group;
    };
    spinGroup_ = stronger("UpgradePurple_ApRate"), heavyGroup_ = stronger("UpgradeRed_ApRate");
  }

  void Fire(int) override {
    const float aim = MathVek::GetAngle(hero().AimDirection);
    // A spin takes the place of the slash, while the heavy strike below comes on top of either.
    if (isDue("UpgradePurple", spinCounter_)) {
      strike(whole("UpgradePurple_SpinAttackId"), spinGroup_, BulletParam_OffsetWithPlayer{});
      // The first corner is the diagonal of the quadrant that is aimed at: an aim of 100 gives 45
      // + 90 * 1 = 135, followed by 225, 315 and 405. The max() keeps an aim of 0 in the first
      // quadrant.
      const float corner = 45 + 90 * std::max(std::ceil(aim / 90) - 1, 0.f);
      for (int i = 0; i < 4; ++i) corners_.push(corner + 90 * float(i));
      cornerWait_ = 0;
    } else {
      slash(aim, true);
    }
    if (isDue("UpgradeRed", heavyCounter_)) {
      strike(whole("UpgradeRed_BulletId"), heavyGroup_, BulletParam_Const{hero().Position});
    }
  }

  void OnUpdate(float dt) override {
    constexpr float apart = 0.2f;
    if (!corners_.empty() && (cornerWait_ -= dt) <= 0) {
      // Adding to the wait instead of setting it carries the overshoot along, so delays don't pile
      // up from one corner to the next.
      cornerWait_ += apart;
      slash(corners_.front(), false);
      corners_.pop();
    }
    for (Echo& echo : echoes_) echo.wait -= dt;
    // All echoes wait equally long, so the oldest is in front and the loop can stop at the first
    // one that isn't due.
    while (!echoes_.empty() && echoes_.front().wait <= 0) {
      const Echo echo = echoes_.front();
      echoes_.pop_front();
      fan(whole("OffHand_BulletId"), spinGroup_, echo.heading);
      spinCounter_ += echo.counts, heavyCounter_ += echo.counts;
    }
  }

 private:
  struct Echo {  // of the other hand
    float heading, wait;
    bool counts;  // towards the next special strike
  };

  // With a need of 3, three calls return false and the fourth returns true. Echoes of the other
  // hand raise the counter between calls, and because the need is subtracted, an excess counts
  // towards the next time: 4 becomes 1.
  bool isDue(const char* key, int& counter) const {  // true whenever enough strikes were made
    if (!has(key)) return false;
    const int needs = whole(key);
    const bool due = counter >= needs;
    counter += due ? -needs : 1;
    return due;
  }
  void slash(float heading, bool counts) {
    constexpr float later = 0.3f;
    fan(BulletId(), group_, heading);
    // The slashes into the corners pass false, so their echoes don't bring the next special strike
    // closer.
    if (has("OffHand_BulletId")) echoes_.push_back({heading, later, counts});
  }
  void fan(int bulletId, const StatsGroup& group, float heading) {
    const int blades = weaponStats_.Trajectory;
    for (int i = 0; i < blades; ++i) {
      // The fan is centred on the heading: with a spacing of 10, 3 blades are off by -10, 0 and
      // 10, and 2 blades by -5 and 5.
      const float off = (float(i) - float(blades - 1) / 2) * number("AngularSpacing");
      strike(bulletId, group, BulletParam_Straight{MathVek::GetDirection(heading + off)});
    }
  }

  StatsGroup spinGroup_, heavyGroup_;
  int spinCounter_ = 0, heavyCounter_ = 0;
  std::queue<float> corners_;  // directions in which to strike next
  float cornerWait_ = 0;
  std::deque<Echo> echoes_;
};

AT_START(
    registerWeapon<Weapon_KnifeLight>(
        1, "FxId [DeputyBulletId DeputyBulletApRate ExtraTrajectory ExtraLeechPercent UpgradeLeech]") &&
    registerWeapon<Weapon_BaseballBat>(30, "MaxAngle RightOffsetAngle [GoldFx]") &&
    registerWeapon<Weapon_Lightsaber>(31,
                                      "AngularSpacing [OffHand_BulletId UpgradePurple UpgradePurple_ApRate "
                                      "UpgradePurple_SpinAttackId UpgradeRed UpgradeRed_ApRate UpgradeRed_BulletId]"));

}  // namespace

}  // namespace game
