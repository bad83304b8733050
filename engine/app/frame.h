// The game loop: a frame is 1/60 s of game, in sixteen steps that always come in the same order.
//
// Each folder of the engine fills the steps that are its own (Step); a game hangs functions of its own at three places
// (Phase). Rules that count per frame therefore mean the same everywhere, and a run with the same seed and input
// repeats. An exception ends the call that it leaves and nothing else.
#pragma once

#include <cstdint>
#include <functional>

#include "engine/base/at_start.h"
#include "engine/base/delegate.h"

namespace engine {

struct Clock {
  uint64_t frame = 0;
  float dt = 0, realDt = 1 / 60.f;  // of this frame: scaled and unscaled
  double time = 0, realTime = 0;    // their sums since the start
  float scale = 1;                  // a change counts from the next frame on
};
Clock& now();

enum class Phase { Update, Late, End };
void hang(Phase phase, Delegate<float> call);  // in order of hanging; the float is dt
void unhang(Phase phase, const Delegate<float>& call);

void post(std::function<void()> job);  // from any thread; runs in the step Outside

// For the engine's own folders and for whoever drives the frames.
enum class Step {
  Clock,        // the frame's number and length
  Outside,      // what other threads and the network have finished
  Input,        // keys and pointers, in order of arrival
  FirstFrames,  // components that have not had theirs
  Frames,       // every active component, oldest first
  Update,       // Phase::Update
  Routines,     // those whose wait is over, in order of start
  Tweens,
  Worlds,      // entities see the hero, the shots and the spawns of this frame
  Poses,       // clips and skeletons step; then their events are delivered
  Late,        // components again, after the others have moved
  LateHubs,    // Phase::Late
  End,         // Phase::End
  Layout,      // rectangles get their final size and place
  EndOfFrame,  // routines that wait for it
  Removal,     // what was destroyed during the frame runs its last hooks and is freed
  Count
};
bool fill(Step step, void (*work)(float dt));  // answers true, so that a constant can hold it before main() runs
void gameFrame();                              // all steps, once
void unhangAll();                              // at the end of a run; posted jobs go too
Step currentStep();

}  // namespace engine
