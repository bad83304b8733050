// A door with clips and a hare with a skeleton. Everything that they report is written on a page.
#pragma once

#include <cmath>
#include <string>

#include "engine/anim/clips.h"
#include "engine/anim/skeleton.h"
#include "engine/app/frame.h"
#include "engine/base/files.h"
#include "engine/scene/template.h"

// Only one may live at a time, because its end destroys all objects.
struct Yard {
  std::string page;
  engine::Object& all;
  engine::Clips& door;
  engine::Skeleton& hare;

  // The folder has to be set before the template is loaded, which the comma ensures. `all` is
  // declared before the door and the hare, since they are looked up in it. The handlers keep a
  // pointer to this Yard, so it must not move.
  Yard()
      : all((engine::setContentFolder("tests/engine/anim/content"),
             engine::instantiate(*engine::load<engine::Template>("Yard")))),
        door(*all.below<engine::Clips>()),
        hare(*all.below<engine::Skeleton>()) {
    door.onEvent = engine::Delegate<engine::Object*, std::string>::with(
        {}, [this](engine::Object* of, const std::string& event) { write(of->name + ":" + event); });
    hare.onEvent = engine::Delegate<std::string>::with({}, [this](const std::string& event) { write(event); });
  }
  ~Yard() { engine::destroyAll(); }

  // Puts a space between words, but none at the start of the page or of a line.
  void write(const std::string& word) { page += (page.empty() || page.back() == '\n' ? "" : " ") + word; }
  engine::Delegate<> writes(const std::string& word) {
    return engine::Delegate<>::with({}, [this, word] { write(word); });
  }
  void frames(int count) {
    while (count-- > 0) engine::gameFrame();
  }
  int turn() const { return int(std::lround(engine::turnOf(*all.find("Door/Wing")))); }
  std::string ear() const {  // where its tip is
    // Only sideways and up, in whole numbers, so tiny rounding errors don't change a page.
    const engine::vec3 at = all.find("Hare/Tip")->position();
    return std::to_string(std::lround(at.x)) + " " + std::to_string(std::lround(at.z));
  }
};
