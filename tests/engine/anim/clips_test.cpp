/*
 * Plays the clips of the door from Yard and checks what they do to its wing and which events they
 * tell. Each case in the table gets a new Yard, whose page collects the events as they come; the
 * state and the wing's angle are added at the end, so a missing, extra or misplaced event fails as
 * well. The other tests cover how clips get along with code that switches, moves or turns the same
 * objects.
 */
#include <gtest/gtest.h>

#include "engine/ui/graphic.h"
#include "tests/engine/anim/yard.h"

using namespace engine;

// Open lasts six frames and turns the wing to 60; Swing follows it round and round, between 60 and 66.
TEST(Clips, GoFromStateToState) {
  struct {
    const char *what, *page;
    std::function<void(Yard&)> happens;
  } const cases[] = {
      {"the first state stands from the start", "Shut 0", [](Yard&) {}},
      {"a state that ends is followed by the next one", "Door:creak Door:half Door:open Door:bump Swing 60",
       [](Yard& yard) {
         yard.door.play("Open");
         // Six frames of Open and one whole round of Swing, which is back at 60.
         yard.frames(12);
       }},
      {"a played state shows at once", "Open 30", [](Yard& yard) { yard.door.play("Open", {}, 0.5f); }},
      {"from its end on the events have gone by", "Swing 60",
       [](Yard& yard) {
         yard.door.play("Open", "Base Layer", 1);
         yard.frames(1);
       }},
      {"a state that has been left tells nothing any more", "Door:creak Shut 0",
       [](Yard& yard) {
         yard.door.onEvent +=
             Delegate<Object*, std::string>::with({}, [&](Object*, std::string) { yard.door.play("Shut"); });
         // All events of Open are now due in the same frame, and the first one already leaves the
         // state.
         yard.door.speed = 9;  // plays all of it in one frame
         yard.door.play("Open");
         yard.frames(2);
       }},
      {"an unknown state changes nothing", "Shut 0", [](Yard& yard) { EXPECT_FALSE(yard.door.play("Vanish")); }},
      {"an inactive object plays nothing and begins anew", "Shut 0",
       [](Yard& yard) {
         yard.door.play("Swing");
         yard.door.object().setActive(false);
         EXPECT_TRUE(yard.door.play("Open"));
         yard.door.object().setActive(true);
       }},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    Yard yard;
    one.happens(yard);
    yard.write(std::string(yard.door.current()));
    yard.write(std::to_string(yard.turn()));
    EXPECT_EQ(yard.page, one.page);
  }
}

namespace {

struct Opener : Component {  // opens the door beside it, whichever of the two is enabled first
  void enabled() override { object().get<Clips>()->play("Open", {}, 1); }
};

}  // namespace

TEST(Clips, CanBePlayedByWhatIsSwitchedOnWithThem) {
  Yard yard;
  Object& door = create("Door", &yard.all);
  create("Wing", &door);
  // While the door is inactive, nothing is enabled, so both components wake together below.
  door.setActive(false);
  door.add<Opener>();
  door.add<Clips>().setGraph("Door");
  door.setActive(true);
  EXPECT_EQ(std::lround(turnOf(door.child(0))), 60);
}

TEST(Clips, ShiftThingsFromWhereverTheyArePut) {
  Yard yard;
  Object& wing = *yard.all.find("Door/Wing");
  yard.door.play("Open");
  yard.frames(3);
  wing.setPosition({5, 0, 0});
  yard.frames(20);
  // The wing was put at height 0 in the middle of Open and still rises by 6, while x stays 5: the
  // shift is added to the new place.
  EXPECT_EQ(wing.position(), vec3(5, 6, 0));
}

TEST(Clips, LetGoWhenTheyHaveEnded) {
  Yard yard;
  Object& wing = *yard.all.find("Door/Wing");
  // Lets Shut end first, since a running state would still turn the wing.
  yard.frames(2);
  wing.setEuler({0, 0, 20});
  yard.frames(2);
  EXPECT_EQ(yard.turn(), 20);
}
