// Monsters whose fight is one act, written from top to bottom. See stone_scatterer.cpp for an example.
//
// Fight() starts when the monster appears and never returns. Read whatever it needs from its row before the first wait:
// if something is missing there, the monster doesn't appear at all. When the monster dies, its act is dropped at once.
// `Together` (act.h) runs two acts at the same time, such as walking and shooting.
//
// A boss that nobody hurts for half a minute also comes closer to the hero, whatever its act does. Otherwise a battle
// could go on for ever, for instance if the hero stands in a corner and neither can reach the other.
#pragma once

#include "game/battle/actors/act.h"
#include "game/battle/monsters/monster_controller.h"

namespace game {

class ActingMonster : public MonsterController {
 protected:
  static constexpr int ChargeSound = 40, StompSound = 42, VolleySound = 44;

  virtual Act Fight() = 0;

  // Waiting for animations (motion.h).
  Act Event(std::string_view name = "");  // until it sends this event, or any; at the latest until it ends
  Act AnimationEnd();                     // of the current round

  // Movement.
  Act Follow(float seconds, float speed = 1);  // towards the hero; at speed 0 it only turns
  // The same, and raises its arm. The arm swings down `later` seconds after this ends: throw at that moment.
  Act FollowToThrow(float seconds, float speed = 1, float later = 0);
  static constexpr float Lifting = 0.75f;          // seconds
  Act WalkTo(vec2 place, float speed = 1);         // ends early if something blocks the way
  Act Dash(vec2 way, float seconds, float speed);  // straight ahead
  struct Flight {
    float seconds, height = 0;
    int curve = 2;     // of its height; row of the Curve table
    float growth = 0;  // how much larger it is halfway: 0.2 is a fifth
  };
  Act Leap(vec2 to, Flight flight);                   // over everything, but not out of the arena
  Act ComeUp(vec2 place, float seconds, float size);  // disappears and comes up there; a circle warns of it

  // Aims at the hero and may creep on, while a warning box fills. `way` receives the direction.
  struct Sights {
    float seconds, length;
    float creep = 0;
    float still = 0;     // the last seconds, in which the box is gone
    float unturned = 0;  // the last seconds, in which it no longer turns after the hero
  };
  Act Aim(Sights sights, vec2& way);

  // Aims for a moment, then rushes straight ahead.
  struct Rush {
    float creep, speed;
    float seconds = 1.3f;
    enum { Anywhere, InArena, ToArenaEdge } where = Anywhere;
    std::string_view aims = "Skill02_1", runs = "Skill02_2";  // animations
  };
  Act Charge(Rush rush) {
    co_await Aim(rush);
    co_await Run(rush);
  }
  Act Aim(Rush rush);
  Act Run(Rush rush);

  // Monsters that it summons: CallId, CallCount at once, CallMaxCount in all. If the crowd refills, every monster
  // that ends makes room for another one.
  struct Crowd {
    int id, count, most;
    bool refills;
    int called = 0, fallen = 0;
  };
  Crowd GetCrowd(bool refills) const;
  bool HasRoom(const Crowd& crowd) const;
  Act Call(Crowd& crowd, float seconds, float nearest = 0.5f);  // into the arena, if there is room
  Act CallTo(const std::vector<vec2>& places, int entityId, float seconds, bool oneByOne = false);  // else all or none

  // A place in the arena; if possible, one that is `away` from here.
  vec2 AnotherPlace(float away = 10) const;

  struct Warning {  // ends with the act that shows it
    BattleView& view;
    FxHandle fx;
    ~Warning() { view.EndFx(fx); }
  };

  bool IsIgnored() const { return unhurt_ > Patience; }  // nobody has hurt it for long

  void OnEntityDeadBefore() override;

 private:
  static constexpr float Patience = 30;  // seconds
  void CloseIn(float deltaTime);

  Act LiftArm(float seconds);

  enum { Fighting = 1 };
  int GetDefaultStateID() const override { return Fighting; }
  void OnInit() override;

  Stage stage_;
  int64_t hp_ = 0;
  float unhurt_ = 0;     // seconds
  bool rushes_ = false;  // from its aim on
};

}  // namespace game
