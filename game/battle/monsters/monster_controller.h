// The common base of monsters with a controller, whether they fight by states or by an act (acting_monster.h).
#pragma once

#include "game/battle/actors/mono_entity_controller_skeleton_base.h"
#include "game/battle/weapons/bullet_param.h"

namespace game {

class MonsterController : public MonoEntityControllerSkeletonBase {
 protected:
  vec2 ToPlayer() const;             // direction to the hero
  float AimFrom(vec2 from) const;    // angle from there to the hero
  void Face(vec2 way);               // right or left
  static vec2 Within(float radius);  // a random offset
  vec2 Beside(vec2 offset) const;    // a place next to it; x points where it faces
  vec2 AtHand(vec2 offset) const;    // the same; x points to the hero's side, or right if the hero is straight ahead

  // Bullets of a weapon. All angles are in degrees, as in MathVek.
  void Fire(const WeaponData& weapon, vec2 from, const BulletParam& launch = BulletParam_Const{});  // default: at rest
  void FireFan(const WeaponData& weapon, vec2 from, float aim, int count, float spacing);           // centred on aim
  void FireRing(const WeaponData& weapon, vec2 from, float first, int count);
  void Scatter(const WeaponData& weapon);          // as many as the weapon fires, from where it stands
  static float ReachOf(const WeaponData& weapon);  // of a round bullet
};

}  // namespace game
