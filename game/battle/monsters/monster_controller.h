// What monsters with a mind have in common: they follow the hero, rush at him, call others, fire.
//
// Each of these is a state, or two, made from a few numbers. A controller joins some of them and says what comes after
// what: see those in this folder. They all walk at the speed of their row, or so many times as fast.
#pragma once

#include <functional>

#include "game/battle/actors/mono_entity_controller_skeleton_base.h"

namespace game {

class MonsterController : public MonoEntityControllerSkeletonBase {
 protected:
  vec2 ToPlayer() const;  // the way to the hero
  void Face(vec2 way);    // right or left

  // To the hero for some seconds, drawn from the range; then `next` decides.
  struct Follow {
    int state;
    vec2 seconds;
    std::function<void()> next;
    std::string_view animation = {};
  };
  void AddFollow(const Follow& follow);

  // A box shows where it is about to run while it aims and creeps on; then it rushes straight ahead. It does so as
  // often as ChargeTimes says and then goes on with another state.
  struct Charge {
    int aim, rush, after;  // the states; it begins with aim
    float creep, speed;
    bool toArenaEdge = false;  // not only for the usual time
    std::function<void()> atEnd = {};
    std::string_view aimAnimation = {}, rushAnimation = {};
  };
  void AddCharge(const Charge& charge);
  int ChargeTimes = 0;

  // Circles show where others are about to come.
  struct Call {
    int state, after;
    int id, count;
    float seconds;
    std::function<vec2()> place;
    std::function<bool()> may;  // else it goes on at once
    bool oneByOne = false;      // as many as there is room for; else all or none
    std::string_view animation = {};
  };
  void AddCall(const Call& call);

  // A fan: the first bullet so many degrees beside the hero, each next one so much further on.
  void FireFan(const WeaponData& weapon, vec2 from, int count, float first, float spacing);
  void Scatter(const WeaponData& weapon);  // as many as the weapon fires, from where it stands

 private:
  FxHandle warning_ = 0;
  vec2 way_{0};               // of its charge
  std::vector<vec2> places_;  // where others are about to come
};

}  // namespace game
