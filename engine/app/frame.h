// The game loop: a frame is 1/60 s of game time, in fifteen steps that always run in the same order.
//
// Each folder of the engine adds its work to steps (Step); a game can hang functions at three places (Phase). So rules
// that count frames mean the same everywhere, and a run with the same seed and input repeats. An exception ends only
// the call that it leaves.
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
  float scale = 1;                  // a change takes effect in the next frame
};
Clock& now();

enum class Phase { Update, Late, End };
void hang(Phase phase, Delegate<float> call);  // called in the order of hanging, with dt
void unhang(Phase phase, const Delegate<float>& call);

void post(std::function<void()> job);  // from any thread; runs in the step Outside

// For the engine's own folders and for the code that runs the frames.
enum class Step {
  Clock,        // the frame's number and length
  Outside,      // what other threads and the network have finished
  Input,        // keys and pointers, in order of arrival
  FirstFrames,  // components that haven't run yet
  Frames,       // every active component, oldest first
  Update,       // Phase::Update
  Routines,     // those that are due, in order of start
  Tweens,
  Poses,       // clips and skeletons advance, then deliver their events
  Late,        // components again, after the others have moved
  LateHubs,    // Phase::Late
  End,         // Phase::End
  Layout,      // rectangles get their final size and place
  EndOfFrame,  // routines that wait for it
  Removal,     // objects destroyed in this frame run their last hooks and are freed
  Count
};
bool fill(Step step, void (*work)(float dt));  // returns true, so that AT_START can call it
void gameFrame();                              // all steps, once
void unhangAll();                              // at the end of a run; also drops posted jobs
Step currentStep();

}  // namespace engine
