// Monsters whose fight is one act, written from top to bottom: see stone_scatterer.cpp.
//
// Fight() begins with the monster and never ends by itself. Up to its first wait it reads what it needs of its row: one
// that lacks something doesn't come at all. When the monster falls, its act is dropped where it stands. `Together`
// (act.h) does two things at once, such as walking and shooting.
#pragma once

#include "game/battle/actors/act.h"
#include "game/battle/monsters/monster_controller.h"

namespace game {

class ActingMonster : public MonsterController {
 protected:
  virtual Act Fight() = 0;

  // What plays (motion.h).
  Act Event(std::string_view name = "");  // until it tells this, or anything; until its end if that never comes
  Act AnimationEnd();                     // of this round

  // Ways.
  Act Follow(float seconds, float speed = 1);  // walks to the hero, or only looks at him
  // The same, and lifts his arm in time: as it swings down, or so much later, what he throws may fly.
  Act FollowToThrow(float seconds, float speed = 1, float later = 0);
  static constexpr float Lifting = 0.75f;          // seconds
  Act WalkTo(vec2 place, float speed = 1);         // ends before it is there when something holds it up
  Act Dash(vec2 way, float seconds, float speed);  // straight ahead
  struct Flight {
    float seconds, height = 0;
    int curve = 2;  // of its height; a row of the table
  };
  Act Leap(vec2 to, Flight flight);                   // over everything, but not out of the arena
  Act ComeUp(vec2 place, float seconds, float size);  // is gone, and comes back there; a circle shows it

  // Aims at the hero, while a box fills that shows the way and it creeps on. `way` is where it will go; for the last
  // moment it no longer turns. The box stays until it has dashed or run there.
  struct Sights {
    float seconds, length;
    float creep = 0, unturned = 0;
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

  // Others whom it calls: CallId, CallCount at once, CallMaxCount in all. Of those that refill, whoever falls in the
  // battle makes room for another one.
  struct Crowd {
    int id, count, most;
    bool refills;
    int called = 0, fallen = 0;
  };
  Crowd GetCrowd(bool refills) const;
  bool HasRoom(const Crowd& crowd) const;
  Act Call(Crowd& crowd, float seconds, float nearest = 0.5f);  // into the arena, if there is room
  Act CallTo(const std::vector<vec2>& places, int entityId, float seconds, bool oneByOne = false);  // or all or none

  // In the arena; if that can be, one where all of him is seen, and so far away.
  vec2 AnotherPlace(float away = 10) const;

  struct Warning {  // ends with the act that shows it
    BattleView& view;
    FxHandle fx;
    ~Warning() { view.EndFx(fx); }
  };
  void Warn(FxHandle warning) { warnings_.push_back(warning); }  // ends by itself, or when he falls

  void OnEntityDeadBefore() override;

 private:
  Act LiftArm(float seconds);

  enum { Fighting = 1 };
  int GetDefaultStateID() const override { return Fighting; }
  void OnInit() override;

  bool IsSeenAt(vec2 place) const;  // not behind the displays
  void ClearWay();

  Stage stage_;
  FxHandle way_ = 0;  // that is shown
  std::optional<vec2> aim_;
  std::vector<FxHandle> warnings_;
};

}  // namespace game
