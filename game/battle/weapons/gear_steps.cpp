// Gear that does something as the hero walks.
#include "game/battle/entities/entity_factory.h"
#include "game/battle/weapons/gear_skill.h"

namespace game {

namespace {

class Weapon_OnMoveDistance_RadiationPropulsionShoe : public GearSkill {  // Marching Boots
 protected:
  void OnInit() override {
    constexpr int ring = 1;  // EventId of the bullets that it reacts to
    // Without this the first step would be measured from 0, 0.
    before_ = hero().Position;
    if (!has("Upgrade")) return;
    hear(battle().factory->BulletEvent, [this](int event) {
      if (event == ring) swift_.give({{StatsGroup::EntityMoveSpeed, number("MoveSpeed")}}, number("Duration"));
    });
  }
  void OnUpdate(float dt) override {
    // The base counts down swift_; without this call the boost would not run out.
    GearSkill::OnUpdate(dt);
    const vec2 now = hero().Position;
    walked_ += glm::distance(now, std::exchange(before_, now));
    const float enough = number("Distance") * number("Distance");  // 4 in its row means 16 units
    if (walked_ < enough) return;
    // Keeps the surplus for the next bullet: 16.3 walked leaves 0.3. One update fires at most
    // once.
    walked_ -= enough;
    fire(now);
  }

 private:
  Boost swift_{*this};
  vec2 before_{0};
  float walked_ = 0;
};

class Weapon_OnMoveDuration_RecoverHp : public GearSkill {  // Strolling Clogs
 protected:
  void OnInit() override { before_ = hero().Position; }
  void OnUpdate(float dt) override {
    constexpr float step = 0.01f;
    // Leaves before_ alone, so slow movement adds up until it reaches 0.01. Only the dt of an
    // update that gets past this line counts as walking.
    if (glm::distance(hero().Position, before_) < step) return;
    before_ = hero().Position;
    if ((seconds_ += dt) < number("Duration")) return;
    seconds_ -= number("Duration");
    hero().Heal(number("Value"), HealSource::Skill);
  }

 private:
  vec2 before_{0};
  float seconds_ = 0;
};

// The trail lasts as long as the piece: OnInit shows it on the hero and OnDeInit ends it by its
// handle. A boost or isRested in this class would need the base OnUpdate, which this one doesn't
// call.
class Weapon_EternalTechnologyShoe : public GearSkill {  // Ember Boots
 protected:
  void OnInit() override {
    before_ = hero().Position;
    soles_ = battle().view.ShowFx({.id = whole("TrailId"), .scale = config().ShapeRate, .on = hero().PlayerGoIndex});
  }
  void OnDeInit() override {
    GearSkill::OnDeInit();
    battle().view.EndFx(soles_);
  }
  // Steps count squared, so at twice the speed the prints lie twice as close.
  void OnUpdate(float) override {
    const vec2 now = hero().Position, step = now - std::exchange(before_, now);
    // left_ starts at 0, so the first update makes a print at once. With FireDistance 2 each print
    // costs 4: steps of 0.5 take off 0.25 each, so 16 steps or 8 units; steps of 1 need 4 steps or
    // 4 units.
    if ((left_ -= glm::dot(step, step)) > 0) return;
    left_ += number("FireDistance") * number("FireDistance");
    battle().factory->CreateBulletEntity(BulletId(), group_, now, true, BulletParam_Const{now});
  }

 private:
  FxHandle soles_ = 0;
  vec2 before_{0};
  float left_ = 0;
};

AT_START(registerWeapon<Weapon_OnMoveDuration_RecoverHp>(15, "Duration Value") &&
         registerWeapon<Weapon_OnMoveDistance_RadiationPropulsionShoe>(
             23, "Distance BulletId [Upgrade MoveSpeed Duration]") &&
         registerWeapon<Weapon_EternalTechnologyShoe>(34, "TrailId FireDistance"));

}  // namespace

}  // namespace game
