// An animated figure: <skeleton data="Game/Skeleton/S20203" play="Move"/>. Its file lists its animations, see figure.h.
//
// Animations play on tracks. A higher track overwrites the bones and slots that it moves and leaves the others to lower
// tracks. An animation that has ended holds its last pose until another one replaces it.
#pragma once

#include <memory>

#include "engine/anim/figure.h"
#include "engine/anim/poses.h"
#include "engine/base/delegate.h"
#include "engine/render/brush.h"
#include "engine/render/renderer.h"

namespace engine {

// An animation on a track. The reference is valid until another one is set on that track. An entry that was replaced or
// cleared no longer reports anything.
struct Entry {
  float speed = 1;
  float mix = -1;      // seconds to blend it in; −1: as in the file
  Calls<> onComplete;  // at the end of every round
  Calls<std::string> onEvent;
};

class Skeleton final : public Renderer, public Posing {
 public:
  Skeleton();
  static void describe(Fields<Skeleton>& f);
  void setFigure(std::string_view path);  // shown at rest

  bool has(std::string_view animation) const;
  float duration(std::string_view animation) const;  // seconds; 0 if there is no such animation

  using Visual::set;  // properties of its material

  // set() replaces everything on the track. queue() adds to its end: the animation starts when the one before it has
  // finished its round, or with a delay, when that one has played for this time.
  Entry& set(int track, std::string_view animation, bool loop);
  Entry& queue(int track, std::string_view animation, bool loop, float delay = 0);
  Entry* current(int track);  // nullptr if nothing plays there
  void clearTracks();         // keeps the pose

  bool setSkin(std::string_view name);  // false, without a change, if there is no such skin
  void resetSlots();                    // to the rest state, until the next pose
  void resetPose();                     // the same for the whole figure
  void apply();                         // updates the pose now, not only in its step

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
  struct Look {  // of one slot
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
    float age = 0, mix = 0;                      // seconds since the first one started; usual seconds of blending
    Pose before;                                 // the pose to blend from; empty: no blending
    uint64_t left = 0;                           // bones that the last animation moved and that return to rest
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
  uint64_t loose_ = 0;                // bones moved by cleared animations
  bool posed_ = false;                // an animation has set the pose
  bool moves_ = false;                // false: the pose doesn't change until something is played
  std::vector<Axes> axes_;            // for each bone: maps positions at rest to current ones
  std::vector<Ref<Object>> objects_;  // for each bone, its object or null

  struct Part {
    size_t slot;
    Picture picture;
  };
  std::vector<Part> parts_;                  // back to front
  std::vector<const std::string*> dressed_;  // what the slots showed when parts_ was made
};

}  // namespace engine
