// A run of the program, from its first frame to its last.
//
// With a window, game frames follow real time and pictures follow the frames. A headless run plays frames as fast as it
// can. It doesn't depend on the machine or its clock: the same seed and input give the same run.
#pragma once

#include <cstdint>
#include <string>

#include "engine/base/delegate.h"
#include "engine/base/maths.h"

namespace engine {

struct Start {
  bool headless = false;
  bool patient = true;  // when headless: a frame waits for assets and requests, so that each takes one frame
  uint64_t seed = 1;
  ivec2 screen{1080, 1920};  // pixels; doesn't change when the window is resized
  std::string script;        // file with the script to play
  std::string data;          // folder for settings and saves; empty: a temporary one
  std::string title;         // of the window
};

// Calls `begin`, which creates the start-up object, then plays until quit(). Returns the program's exit code.
int run(const Start& start, Delegate<> begin);
const Start& started();

void quit();                 // after this frame
void drawEvery(int frames);  // 2 on weak devices: the game still steps 60 times a second
double frameSpent();         // seconds since this frame began; 0 when headless

// True when the game goes to the background, false when it returns; no frames run in between. Store everything that
// must outlast the run in onPause(true) and onQuit.
extern Calls<bool> onPause, onFocus;
extern Calls<> onQuit;

// For the engine's own folders.
bool atEnd(void (*work)());       // after onQuit; objects are destroyed there
void setBackground(bool hidden);  // between two frames

}  // namespace engine
