// The window, its input, and the picture in it.
//
// The game's screen keeps the shape that it had at the start. In a window of another shape it is scaled, and leaves
// margins (engine/render/margins.h).
#pragma once

#include <cstdint>

#include "engine/base/delegate.h"
#include "engine/base/maths.h"

struct SDL_Window;

namespace engine {

// The renderer. It registers once, before main() runs.
struct Painter {
  uint32_t (*prepare)() = nullptr;      // before the window is created; returns the SDL flags that it needs
  void (*open)(SDL_Window*) = nullptr;  // on the new window
  // Draws and shows a picture; reads the game and changes nothing in it. Returns whether the next picture will differ
  // even if no frame runs in between.
  bool (*picture)(SDL_Window*) = nullptr;
};
bool paintWith(Painter painter);

// Opened by the first call of a run. A headless run gets an invisible one, as large as the screen. If the system can't
// open one, returns nullptr and logs why.
SDL_Window* window();

struct View {  // the screen's rectangle in the window, in pixels from the upper left corner
  vec2 at, size;
};
View viewIn(vec2 window);

void showWindow();  // in front of all others
void hideWindow();

void vibrate(float strength, float seconds);  // the gamepad, if the player uses one; strength: up to 1

extern Calls<float> onPictureShown;  // only with a window: seconds since the picture before

// For the engine's own folders: called again and again while the window is hidden and no frames run.
bool atRest(void (*work)());

// For run().
void leaveWindow();  // the next call of window() opens a new one
void takeWindowEvents();
bool drawPicture();      // returns what Painter::picture does
double pictureLength();  // seconds for each picture on the window's display

}  // namespace engine
