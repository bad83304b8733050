// Many small pictures that appear, drift and fade: sparks, dust, warnings.
//
// All properties of a particle are fixed when it appears. Its position is computed from its age when it is drawn, so a
// frame only counts new and expired particles. The layout describes them:
//
//   <particles sprite="Game/Fx/F2/Star" rate="20" life="0.4 0.6" speed="1 3" size="0.5 1" fade="0 1 0 0; 1 0 -2 0"/>
#pragma once

#include "engine/base/random.h"
#include "engine/render/renderer.h"

namespace engine {

struct Range {  // each particle gets a random value in it
  float least, most;
  Range(float one) : least(one), most(one) {}
  Range(float from, float to) : least(from), most(to) {}
};
bool readValue(std::string_view text, Range& range);  // one or two numbers

class Particles final : public Renderer {
 public:
  static void describe(Fields<Particles>& f);

  int burst = 0;                        // particles at the start
  float rate = 0;                       // further particles a second …
  float lasts = 0;                      // … for this many seconds; 0: until stop()
  bool warm = false;                    // starts as if it had played for a while
  Range life = 1, speed = 0, size = 1;  // seconds; units a second; height of the picture
  Range angle{0, 360};                  // direction of movement in degrees; 0: up, 90: right
  Range turn = 0, spin = 0;             // rotation: degrees at the start; degrees a second
  float around = 0;                     // radius of the disc in which they appear
  vec2 pull{0};                         // acceleration
  Curve grow, fade;                     // factors of size and alpha over a lifetime, 0 … 1; empty: 1
  Colour colour;
  Pace time = Pace::Usual;

  // Includes all particles below. They also start when their object is activated.
  void play();
  void stop();  // existing particles live on to their end
  void clear();

  void draw(Brush& brush) const override;

 protected:
  void enabled() override;
  void late(float) override;

 private:
  struct One {
    float born, life, size, turn, spin;
    vec2 from, speed;
  };
  void restart();
  void step(float seconds);
  void bear();
  template <class Do>
  void all(Do each) const {
    for (Particles* one : object().allBelow<Particles>()) each(*one);
  }

  Watched<Picture> picture_{*this};
  std::vector<One> ones_;
  float age_ = 0, next_ = 0;  // seconds since the start; time of the next particle
  bool gives_ = false;
  Random chance_{0};
};

}  // namespace engine
