// A ribbon behind something that moves. It gets narrower and fainter towards its end.
#pragma once

#include <deque>

#include "engine/render/renderer.h"

namespace engine {

class Trail final : public Renderer {  // its material's picture runs along it, from the object to the end
 public:
  static void describe(Fields<Trail>& f);
  float width = 1;    // at the object
  float life = 0.3f;  // seconds that each point lasts
  Colour colour;
  Pace time = Pace::Usual;
  void clear();

  void draw(Brush& brush) const override;

 protected:
  void enabled() override;
  void late(float) override;

 private:
  struct Point {
    vec3 at;  // in the world
    float age;
  };
  std::deque<Point> points_;  // the newest first
};

}  // namespace engine
