// A canvas on a screen of 1080 x 1920, on which a pixel is a design unit, and a finger on it.
#pragma once

#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/base/files.h"
#include "engine/scene/template.h"
#include "game/resources/ui_resource_creator.h"
#include "tests/engine/ui/screen.h"

namespace game {

constexpr vec2 Middle(540, 960);  // of the screen

inline void pass(int frames) {
  while (frames-- > 0) gameFrame();
}

struct Finger {
  vec2 at{0};  // from the lower left corner
  void put(PointerEvent::Kind kind) { feedPointer({kind, 1, at}); }
  void press(vec2 place) {
    at = place;
    put(PointerEvent::Kind::Down);
    pass(1);
  }
  void move(vec2 by, int steps = 6) {
    for (int i = 0; i < steps; ++i) {
      at += by / float(steps);
      put(PointerEvent::Kind::Move);
      pass(1);
    }
  }
  void lift() {
    put(PointerEvent::Kind::Up);
    pass(1);
  }
  void tap(vec2 place) {  // returns after the click
    press(place);
    lift();
    pass(2);
  }
  void tap(const Object& object) {
    const auto corners = object.rect()->corners();
    tap(vec2(corners[0] + corners[2]) / 2.f);
  }
  void drag(vec2 from, vec2 by) {
    press(from);
    move(by);
    lift();
  }
};

inline void withFinger(const std::function<void(Object& canvas, Finger& finger)>& happens) {
  setContentFolder("build/content");
  onScreen({1080, 1920}, [&] {
    Finger finger;
    Object& canvas = makeCanvas();
    pass(1);
    happens(canvas, finger);
  });
}

inline Object& lay(const std::string& node, Object& canvas) {  // a layout written in the test
  const auto file = std::filesystem::temp_directory_path() / ("lay-" + std::to_string(::getpid()) + ".xml");
  writeFile(file, "<layout>" + node + "</layout>");
  const Template layout(file);
  EXPECT_EQ(layout.faults(), std::vector<std::string>());
  std::filesystem::remove(file);
  Object& made = instantiate(layout, &canvas);
  pass(2);
  return made;
}

template <class T>
T& show(std::string_view layout, Object& canvas) {
  T& made = *UIResourceCreator::Create<T>(layout, &canvas);
  pass(30);  // until its opening clips have ended
  return made;
}

}  // namespace game
