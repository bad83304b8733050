// Tweens, waits and calls on one line of time.
//
//   sequence().append(scaleTo(card, 1.2f, 0.16f)).append(scaleTo(card, 1, 0.08f)).call(done).real();
//
// It starts by itself at the next pass of tweens. In one pass all that is due happens in order of time; at the same
// time tweens write their end value first, then calls come in order of adding. Sequences step in order of making.
#pragma once

#include <memory>

#include "engine/anim/tween.h"

namespace engine {

struct Timeline;

class Sequence {  // a name; copies name the same one. What has ended takes nothing more and may still be named
 public:
  Sequence& append(Tween tween);            // when all that is there has ended
  Sequence& join(Tween tween);              // together with the last one appended
  Sequence& insert(float at, Tween tween);  // seconds from the start
  Sequence& wait(float seconds);
  Sequence& call(Delegate<> call);  // where append() would start
  Sequence& insertCall(float at, Delegate<> call);
  Sequence& loop(int times = -1, bool backAndForth = false);  // −1: without end
  Sequence& real();                                           // goes on while the game stands still
  Sequence& id(std::string text);                             // for killTweens(); several may carry one
  Sequence& target(Ref<Thing> thing);                         // the same, and it ends when that has gone

  void kill();      // stops where it stands: no end value and no call, not even one due in the same pass
  void complete();  // jumps to the end, with all calls; an endless loop just stops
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
