// Plays clips on an object and everything below it, by the states of a graph:
// <clips graph="UI/Common/FrontEventCtrl"/>.
//
// A graph has layers that run side by side, each in one state. When a clip ends, it sets its last values once; after
// that, tweens and code control them again. An object that becomes active starts with the first state of each layer.
#pragma once

#include <map>

#include "engine/anim/dial.h"
#include "engine/anim/graph.h"
#include "engine/anim/poses.h"
#include "engine/base/delegate.h"
#include "engine/render/renderer.h"

namespace engine {

class Clips final : public Component, public Posing {
 public:
  static void describe(Fields<Clips>& f);
  void setGraph(std::string_view path);

  // Shows the state at once, at the position `from`: 0 is its start, 1 its end. Earlier events are skipped. Without a
  // layer, the first one that has the state is used. Returns false if there is no such state. Does nothing while the
  // object is inactive.
  bool play(std::string_view state, std::string_view layer = {}, float from = 0);
  std::string_view current(std::string_view layer = {}) const;

  void replace(std::string_view clip, std::string_view path);  // with the one in that file, for this object only

  float speed = 1;
  Pace time = Pace::Usual;
  Calls<Object*, std::string> onEvent;

  void pose() override;

 protected:
  void enabled() override;
  void disabled() override;

 private:
  struct Target {
    Ref<Object> object;
    Dial dial;
  };
  struct Move {  // of one value
    const Keys* keys;
    const Dial* dial;
  };
  struct Playing {  // of one layer
    int state = -1;
    const Clip* clip = nullptr;  // nullptr once it has ended
    float at = 0;                // seconds
    size_t event = 0;            // the next one to report
    std::vector<Move> moves;
    uint64_t run = 0;  // changes with every new state
  };
  struct Place {
    int layer, state;
  };
  Place find(std::string_view state, std::string_view layer = {}) const;
  const Clip* clipOf(Place place) const;
  const Dial* dialOf(const Clip::Track& track);
  bool begin();
  void restart();
  void go(Place to, float at);
  void enter(Place place, float at);
  void step(int layer, float seconds);
  void tell(int layer, float more);
  void show(const Playing& playing);

  Asset<Graph> graph_;
  bool on_ = false;
  std::vector<Playing> layers_;
  std::map<std::string, Asset<Graph>, std::less<>> replaced_;
  std::map<std::string, Target> targets_;  // by path and value
};

}  // namespace engine
