// A bird that flies beside the hero and drops parcels in a circle around the hero.
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/util/math_vek.h"
#include "game/battle/weapons/weapon_base.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

// The bird is an effect that trails the hero and marks where parcels start. Where they fall
// follows from angle_, which OnUpdate() keeps turning whether shots are fired or not.
class Weapon_Pigeon : public WeaponBase {  // Owl Post, Moth Post
 protected:
  void OnInit() override {
    // place() is virtual and this runs after construction, so the choice of a subclass counts.
    beside_ = place();
    at_ = battle().player->Position + beside_;
    bird_ = battle().view.ShowFx({.id = whole("FollowFxId"), .at = at_});
  }
  void OnDeInit() override { battle().view.EndFx(bird_); }

  void OnUpdate(float dt) override {
    constexpr float near = 0.1f, share = 0.04f, lean = 14;
    angle_ += number("AngleSpeed") * dt;
    const vec2 way = battle().player->Position + beside_ - at_;
    const bool flies = glm::length(way) > near;
    // Each update closes 4% of the gap, so the bird slows down as it comes near, and it rests once
    // it is within 0.1.
    if (flies) at_ += way * share;
    battle().view.MoveFx(bird_, at_);
    battle().view.TurnFx(bird_, !flies ? 0 : way.x > 0 ? lean : -lean);
  }

  void Fire(int) override { drop(angle_); }

  virtual vec2 place() const { return {number("AngleSpeed") > 0 ? 1.5f : -1.5f, 2.5f}; }
  virtual const char* scatter() const { return "RandomRadius"; }

  void drop(float angle) {
    const vec2 hero = battle().player->Position;
    const float size = group_.GetStat(StatsGroup::BulletShapeRate);
    const vec2 aim = hero + MathVek::GetDirection(angle) * (number("Distance") * size);
    const vec2 target = aim + chance().inDisc() * (2 * size * number(scatter()));
    const vec2 way = MathVek::normalised(target - hero);
    // The path bends sideways by five times the horizontal scatter: a target 0.2 to the right of
    // the aim puts the middle point 1 unit away from the hero, and without such scatter it lies on
    // the hero.
    const vec2 middle = hero + 5 * (target.x - aim.x) * vec2(-way.y, way.x);
    battle().factory->CreateBulletEntity(BulletId(), group_, at_, true, BulletParam_Bezier{target, middle});

    // The circle is sized by the bullet that the parcel leaves behind when it ends, not by the
    // parcel.
    const int burst = CsvAssistant::GetBulletCsv().GetRowByKey(BulletId())->DestroyCreateBulletParams.whole("Id");
    // The circle stays for the straight way from the bird to the target: 6 units at a speed of 3
    // give 2 seconds.
    battle().view.ShowFx({.id = whole("CircleFxId"),
                          .at = target,
                          .scale = statsOf(burst).ShapeRadius,
                          .seconds = glm::distance(target, at_) / statsOf(BulletId()).Speed});
  }
  float angle_ = 0;  // where the next parcel falls

 private:
  BulletStats statsOf(int bulletId) const { return StatsGroup(group_).MergeBullet(bulletId).ToBulletStats(); }

  FxHandle bird_ = 0;
  vec2 at_{0}, beside_{0};
};

class Weapon_PigeonUpgrade : public Weapon_Pigeon {  // Night Mail: two birds, two at a time
  vec2 place() const override { return {0, 3}; }
  const char* scatter() const override { return "CircleRadius"; }
  // Each clip starts with the same opposite pair, 90 and -90. After the angle has turned by 30,
  // the next pair is 120 and -120.
  void OnReloadFinish(int) override { angle_ = 90; }
  void Fire(int) override { drop(angle_), drop(-angle_); }
};

AT_START(registerWeapon<Weapon_Pigeon>(4, "AngleSpeed Distance CircleFxId FollowFxId RandomRadius") &&
         registerWeapon<Weapon_PigeonUpgrade>(7, "AngleSpeed Distance CircleFxId FollowFxId CircleRadius"));

}  // namespace

}  // namespace game
