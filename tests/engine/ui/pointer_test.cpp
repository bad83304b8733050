// What fingers do to the UI: what they hit, and which events follow.
#include "engine/ui/pointer.h"

#include <gtest/gtest.h>

#include <sstream>

#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/ui/graphic.h"
#include "tests/engine/ui/screen.h"
#include "tests/heard.h"

using namespace engine;

namespace {

// What else happens while a key is being pressed, so that a case can destroy or switch off objects
// in the middle of an event.
std::function<void()> whenPressed;

// Adds one word such as "key.up!" or "lone.down2": the mark stands for a pointer that is dragging,
// the number for a finger other than 0.
void tell(const Component& who, const char* what, const Pointer& pointer) {
  heard += (heard.empty() ? "" : " ") + who.object().name + "." + what + (pointer.dragging ? "!" : "") +
           (pointer.id > 0 ? std::to_string(pointer.id) : "");
}

struct Key : Component, Presses, Hovers, Clicks {
  void down(Pointer& p) override {
    tell(*this, "down", p);
    // Comes after the report, because it may destroy this very key.
    if (whenPressed) whenPressed();
  }
  void up(Pointer& p) override { tell(*this, "up", p); }
  void enter(Pointer& p) override { tell(*this, "enter", p); }
  void exit(Pointer& p) override { tell(*this, "exit", p); }
  void click(Pointer& p) override { tell(*this, "click", p); }
};
// The list takes drags and the key does not, so a drag that starts on the key goes to the list
// above it in the tree.
struct List : Component, Drags {
  void touch(Pointer& p) override { tell(*this, "touch", p); }
  void beginDrag(Pointer& p) override { tell(*this, "begin", p); }
  void drag(Pointer& p) override { tell(*this, "drag", p); }
  void endDrag(Pointer& p) override { tell(*this, "end", p); }
};

Object& plate(const char* name, Object& parent, vec2 at, vec2 size) {  // at: of its centre, from the parent's
  Object& made = create(name, &parent);
  made.rect()->setAnchored(at);
  made.rect()->setSizeDelta(size);
  made.add<Area>();
  return made;
}

// "down 1 500 960": what, which finger, where. Each takes a frame.
void play(const std::string& script, Object& list) {
  std::istringstream words(script);
  PointerEvent event;
  // Stops at the end of the script or at the first group of four that can't be read.
  for (std::string word; words >> word >> event.pointer >> event.at.x >> event.at.y;) {
    // "wake" first switches the list on and then, like any word but "down" and "move", lifts the
    // finger.
    if (word == "wake") list.setActive(true);
    event.kind = word == "down"   ? PointerEvent::Kind::Down
                 : word == "move" ? PointerEvent::Kind::Move
                                  : PointerEvent::Kind::Up;
    feedPointer(event);
    gameFrame();
  }
}

}  // namespace

// A move of 5 is still a click, one of 20 a drag: the key then gets its "up" at once and no click,
// but its "exit" only when the finger has left it. Without anything to drag, a finger may leave
// the key and come back and still click, but lifting it elsewhere gives only an "up". A key
// destroyed while pressed hears nothing more, and one that slept in between is entered anew but
// not clicked.
TEST(Pointers, SendWhatComponentsWaitFor) {
  const struct {
    const char *what, *script, *expected;
    // Left out by most cases, for which nothing else happens on a press.
    std::function<void(Object& list, Object& key)> pressed = {};
  } cases[] = {
      {"a click", "down 0 540 960 up 0 540 960", "key.enter key.down list.touch key.up key.click key.exit"},
      {"a trembling finger", "down 0 540 960 move 0 545 960 up 0 545 960",
       "key.enter key.down list.touch key.up key.click key.exit"},
      {"a drag that starts on a key", "down 0 540 960 move 0 540 980 move 0 540 1100 up 0 540 1100",
       "key.enter key.down list.touch key.up! list.begin! list.drag! key.exit! list.drag! list.end!"},
      {"a drag beside it", "down 0 540 1200 move 0 540 960 up 0 540 960",
       "list.touch key.enter list.begin! list.drag! list.end! key.exit!"},
      {"off a key that nothing can drag, and back", "down 0 100 100 move 0 300 100 move 0 100 110 up 0 100 110",
       "lone.enter lone.down lone.exit lone.enter lone.up lone.click lone.exit"},
      {"released elsewhere", "down 0 100 100 up 0 300 100", "lone.enter lone.down lone.exit lone.up"},
      {"two fingers", "down 1 540 960 down 2 100 100 up 1 540 960 up 2 100 100",
       "key.enter1 key.down1 list.touch1 lone.enter2 lone.down2 key.up1 key.click1 key.exit1 lone.up2 lone.click2 "
       "lone.exit2"},
      {"a mouse that only passes", "move 0 540 960 move 0 0 0", "key.enter key.exit"},
      {"the key goes as it is pressed", "down 0 540 960 up 0 540 960", "key.enter key.down list.touch",
       [](Object&, Object& key) { destroy(key); }},
      {"all falls asleep and wakes", "down 0 540 960 move 0 0 0 wake 0 540 960 up 0 540 960",
       "key.enter key.down key.enter key.exit", [](Object& list, Object&) { list.setActive(false); }},
  };
  for (const auto& c : cases) {
    onScreen({1080, 1920}, [&] {
      Object& canvas = makeCanvas();
      // On this screen the list covers 240 to 840 across and 560 to 1360 upwards, the key in its
      // middle 440 to 640 and 910 to 1010. The lone key covers 50 to 150 both ways and has no list
      // above it.
      Object& list = plate("list", canvas, {0, 0}, {600, 800});
      list.add<List>();
      Object& key = plate("key", list, {0, 0}, {200, 100});
      key.add<Key>();
      plate("lone", canvas, {-440, -860}, {100, 100}).add<Key>();
      // Set for every case, also to nothing, since a function left from the last case would refer
      // to objects that are gone.
      whenPressed = c.pressed ? [&] { c.pressed(list, key); } : std::function<void()>();
      heard.clear();
      play(c.script, list);
      EXPECT_EQ(heard, c.expected) << c.what;
    });
  }
}

namespace {

// Turns away the left half of a screen 540 wide, the middle line included: the test touches at
// exactly 270, which is not more than 270.
struct Hole : Component, Filter {
  bool takes(vec2 screen) override { return screen.x > 270; }
};

}  // namespace

TEST(Pointers, HitTheTopmostThatTakesThem) {
  onScreen({540, 960}, [] {  // half the design size
    Object& back = makeCanvas("back");
    Object& front = makeCanvas("front", 1);
    Object& low = plate("low", back, {0, 0}, {1000, 1000});
    Object& high = plate("high", front, {0, 0}, {200, 200});
    // In pixels of the screen, not in units of the canvas, where the middle is 540 960.
    const vec2 centre{270, 480};
    const auto name = [](vec2 at) {
      const Object* object = hit(at);
      return object ? object->name : "nobody";
    };
    // The steps build on each other: once the front canvas is on the layer "UI", it stays above
    // the back one, although that has the higher order.
    const struct {
      const char* what;
      std::function<void()> happens;
      const char* expected;
    } cases[] = {
        {"the higher canvas", [] {}, "high"},
        {"its order counts", [&] { back.get<Canvas>()->order = 2; }, "low"},
        {"the layer more", [&] { front.get<Canvas>()->layer = "UI"; }, "high"},
        {"a later sibling",
         [&] {
           plate("later", front, {0, 0}, {200, 200});
         },
         "later"},
        {"one that takes no touches", [&] { front.find("later")->get<Area>()->touch = false; }, "high"},
        {"what can't be seen is still touched", [&] { front.add<Group>().alpha = 0; }, "high"},
        {"scaled to nothing", [&] { high.setScale(vec3(0)); }, "low"},
        {"cut by a mask",
         [&] {
           // The mask on the canvas itself does not cut off the middle, even after its rectangle
           // was given a size of 0.
           high.setScale(vec3(1)), front.add<Mask>(), front.rect()->setSizeDelta({0, 0});
         },
         "high"},
        {"cut by a smaller mask",
         [&] {
           // The window is 100 wide and lies 300 to the right. The plate keeps its place in the
           // middle while it moves below the window, so the mask cuts it off where the finger is.
           Object& window = create("window", &front);
           window.add<Mask>();
           window.rect()->setAnchored({300, 0});
           high.setParent(&window, Keep::World);
         },
         "low"},
        {"a canvas of the arena", [&] { back.get<Canvas>()->world = true; }, "nobody"},
        {"and back", [&] { back.get<Canvas>()->world = false; }, "low"},
        {"let through by its filter", [&] { low.add<Hole>(); }, "nobody"},
    };
    for (const auto& c : cases) {
      // No frame runs in between, so a hit has to take account of a change at once.
      c.happens();
      EXPECT_EQ(name(centre), c.expected) << c.what;
    }
  });
}
