// A figure that moves: <skeleton data="Game/Skeleton/S20203" play="Move"/>. What it can do stands in its file, see
// figure.h.
//
// Animations play on tracks. A higher one overwrites the bones and slots that it moves, and leaves the others to those
// below. An ended animation holds its last pose until another one replaces it.
#pragma once

#include <memory>

#include "engine/anim/figure.h"
#include "engine/anim/poses.h"
#include "engine/base/delegate.h"
#include "engine/render/brush.h"
#include "engine/render/renderer.h"

namespace engine {

// An animation on a track. It can be named until another one is set there. One that has been replaced or cleared tells
// nothing any more.
struct Entry {
  float speed = 1;
  float mix = -1;      // seconds over which it comes in; −1: as the file says
  Calls<> onComplete;  // at the end of every round
  Calls<std::string> onEvent;
};

class Skeleton final : public Renderer, public Posing {
 public:
  Skeleton();
  static void describe(Fields<Skeleton>& f);
  void setFigure(std::string_view path);  // at rest

  bool has(std::string_view animation) const;
  float duration(std::string_view animation) const;  // seconds; 0 when there is none

  using Visual::set;  // of its material

  // Instead of all that is on the track; or behind it, when the one before has ended its round or, with a delay, has
  // played so long.
  Entry& set(int track, std::string_view animation, bool loop);
  Entry& queue(int track, std::string_view animation, bool loop, float delay = 0);
  Entry* current(int track);  // none when nothing plays there
  void clearTracks();         // the pose stays

  bool setSkin(std::string_view name);  // false, and nothing changes, when there is none
  void resetSlots();                    // as at rest, until the next pose
  void resetPose();                     // the whole figure
  void apply();                         // the pose now, not only in its step
  void scatter();  // it bursts: its parts fly apart, bounce and lie there, until it has a new figure

  float speed = 1;
  Pace time = Pace::Usual;
  Watched<Colour> colour{*this};
  Calls<std::string> onEvent;  // of all entries

  void pose() override;
  void draw(Brush& brush) const override;

 protected:
  void created() override;
  void enabled() override;
  void disabled() override;

 private:
  struct Look {  // of a slot
    const std::string* shows;
    Colour colour;
  };
  struct Pose {
    std::vector<Stand> bones;
    std::vector<Look> slots;
  };
  struct Playing;
  struct Track {
    std::vector<std::shared_ptr<Playing>> line;  // the first one plays, the others wait
    float age = 0, mix = 0;                      // seconds since it came, and over which it usually does
    Pose before;                                 // what it comes out of; nothing: it is there at once
    uint64_t left = 0;                           // bones that moved before and are to come to rest
  };
  void build();
  const Animation* find(std::string_view animation) const;
  std::shared_ptr<Playing> made(std::string_view animation, bool loop) const;
  void begin(Track& track, const Playing* before);
  void advance(Track& track, float seconds);
  void tell(const std::shared_ptr<Playing>& one, float more);
  void show(const Track& track);
  void settle();
  void dress();

  Asset<Figure> figure_;
  std::string skin_, play_;
  std::map<int, Track> tracks_;
  Pose pose_;
  uint64_t loose_ = 0;                // bones that cleared animations have moved
  bool posed_ = false;                // by any animation so far
  bool moves_ = false;                // else nothing changes until something is played
  std::vector<Axes> axes_;            // of each bone: from places at rest to those that they have now
  std::vector<Ref<Object>> objects_;  // of each bone that has one

  struct Part {
    size_t slot;
    Picture picture;
  };
  Axes flung(size_t slot, vec2 middle) const;
  float scattered_ = -1;                     // seconds since it burst; below 0: it is whole
  std::vector<Part> parts_;                  // back to front
  std::vector<const std::string*> dressed_;  // what the slots showed when they were chosen
};

}  // namespace engine
