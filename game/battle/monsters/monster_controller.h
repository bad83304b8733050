// What monsters with a mind have in common, whether they fight by states or by an act (acting_monster.h).
#pragma once

#include "game/battle/actors/mono_entity_controller_skeleton_base.h"

namespace game {

class MonsterController : public MonoEntityControllerSkeletonBase {
 protected:
  vec2 ToPlayer() const;  // the way to the hero
  void Face(vec2 way);    // right or left

  // A fan: the first bullet so many degrees beside the hero, each next one so much further on.
  void FireFan(const WeaponData& weapon, vec2 from, int count, float first, float spacing);
  void Scatter(const WeaponData& weapon);  // as many as the weapon fires, from where it stands
};

}  // namespace game
