// A run of the program, from its first frame to its last.
//
// With a window, game frames follow real time and pictures follow the frames. Headless they come one after the other as
// fast as they go, nothing depends on the machine or its clock, and the same seed and input give the same run.
#pragma once

#include <cstdint>
#include <string>

#include "engine/base/delegate.h"
#include "engine/base/maths.h"

namespace engine {

struct Start {
  bool headless = false;
  bool patient = true;  // headless, a frame waits for what is being loaded or asked for, so that each costs one frame
  uint64_t seed = 1;
  ivec2 screen{1080, 1920};  // pixels; stays as it is when the window is resized
  std::string script;        // file for the scripted player
  std::string data;          // folder of settings and saves; none: an empty one that goes with the run
  std::string title;         // of the window
};

// Calls begin, which creates the start-up object, then plays until quit(). Answers the program's exit code.
int run(const Start& start, Delegate<> begin);
const Start& started();

void quit();                 // after this frame
void drawEvery(int frames);  // on weak devices 2: the game still steps 60 times a second
double frameSpent();         // seconds since this frame began; 0 when headless

// True when the game goes to the background and false when it comes back; no frames in between. What has to outlast the
// run is stored in onPause(true) and onQuit.
extern Calls<bool> onPause, onFocus;
extern Calls<> onQuit;

// For the engine's own folders.
bool atEnd(void (*work)());       // after onQuit; objects are destroyed there
void setBackground(bool hidden);  // between two frames

}  // namespace engine
