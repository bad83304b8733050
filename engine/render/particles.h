// Many small pictures that are born, drift and fade: sparks, dust, warnings.
//
// Each is settled at its birth; where it is by now follows from its age when it is drawn. A frame only counts births
// and deaths. What they look like stands in the layout:
//
//   <particles sprite="Game/Fx/F2/Star" rate="20" life="0.4 0.6" speed="1 3" size="0.5 1" fade="0 1 0 0; 1 0 -2 0"/>
#pragma once

#include "engine/base/random.h"
#include "engine/render/renderer.h"

namespace engine {

struct Range {  // each particle draws a value of its own
  float least, most;
  Range(float one) : least(one), most(one) {}
  Range(float from, float to) : least(from), most(to) {}
};
bool readValue(std::string_view text, Range& range);  // one number or two

class Particles final : public Renderer {
 public:
  static void describe(Fields<Particles>& f);

  int burst = 0;                        // at once, as it begins to play
  float rate = 0;                       // and then a second,
  float lasts = 0;                      // for so many seconds; 0: until it is stopped
  bool warm = false;                    // begins as if it had played for a while
  Range life = 1, speed = 0, size = 1;  // seconds; units a second; height of the picture
  Range angle{0, 360};                  // of the way they take, in degrees; 0 is up, 90 right
  Range turn = 0, spin = 0;             // degrees to begin with, and a second
  float around = 0;                     // radius of the disc in which they are born
  vec2 pull{0};                         // change of speed a second
  bool stay = false;                    // where they are when the object moves on
  Curve grow, fade;                     // factors of size and alpha over a life, 0 … 1; none: 1
  Colour colour;
  Pace time = Pace::Usual;

  // With all particles below. They play whenever their object becomes active, beginning with none.
  void play();
  void stop();  // those that live go on to their end
  void clear();
  bool playing() const;

  void draw(Brush& brush) const override;

 protected:
  void enabled() override;
  void late(float) override;

 private:
  struct One {
    float born, life, size, turn, spin;
    vec2 from, speed;
    vec3 origin;  // of the object then, in the world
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
  float age_ = 0, next_ = 0;  // since it began; when the next one is born
  bool gives_ = false;
  Random chance_{0};
};

}  // namespace engine
