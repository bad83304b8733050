// Tweens, waits and calls on one timeline.
//
//   sequence().append(scaleTo(card, 1.2f, 0.16f)).append(scaleTo(card, 1, 0.08f)).call(done).real();
//
// It starts by itself in the next pass of tweens. Within a pass everything happens in order of time. At the same time,
// tweens first set their end values, then calls run in the order in which they were added. Sequences advance in order
// of creation.
#pragma once

#include <memory>

#include "engine/anim/tween.h"

namespace engine {

struct Timeline;

class Sequence {  // a handle; copies refer to the same one. After its end, calls on it do nothing
 public:
  Sequence& append(Tween tween);            // starts at the current end
  Sequence& join(Tween tween);              // starts together with the last appended one
  Sequence& insert(float at, Tween tween);  // seconds from the start
  Sequence& wait(float seconds);
  Sequence& call(Delegate<> call);  // at the current end
  Sequence& insertCall(float at, Delegate<> call);
  Sequence& loop(int times = -1, bool backAndForth = false);  // −1: endless
  Sequence& real();                                           // continues while the game is paused
  Sequence& id(std::string text);                             // for killTweens(); several may share one
  Sequence& target(Ref<Thing> thing);                         // the same; it ends when the target is destroyed

  void kill();      // stops at once: no end values and no more calls, even if due in this pass
  void complete();  // jumps to the end and makes all calls; an endless loop just stops
  bool running() const;

 private:
  friend Sequence sequence();
  Timeline& line();
  std::shared_ptr<Timeline> line_;
};

Sequence sequence();
void killTweens(std::string_view id);
void killTweens(Ref<Thing> target);

}  // namespace engine
