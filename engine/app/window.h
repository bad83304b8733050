// The window, what comes in through it, and the picture in it.
//
// The screen that the game sees keeps the shape it had at the start; in a window of another shape it is scaled, and
// what is left over stays black.
#pragma once

#include <cstdint>

#include "engine/base/delegate.h"
#include "engine/base/maths.h"

struct SDL_Window;

namespace engine {

// Who draws. Given once, before main() runs.
struct Painter {
  uint32_t (*prepare)() = nullptr;      // before the window is made; answers the SDL flags that it needs
  void (*open)(SDL_Window*) = nullptr;  // on the new window
  // Draws and shows one; reads the game and changes nothing in it. Answers whether the next one will look different
  // though no frame comes between.
  bool (*picture)(SDL_Window*) = nullptr;
};
bool paintWith(Painter painter);

// Opened by a run's first call. A headless run gets one that nobody sees, as large as the screen. None, and a line in
// the log, when the system has no place for it.
SDL_Window* window();

struct View {  // where the screen lies in a window, in the window's pixels from its upper left corner
  vec2 at, size;
};
View viewIn(vec2 window);

void showWindow();  // before all others
void hideWindow();

extern Calls<float> onPictureShown;  // in the window: seconds since the one before

// For the engine's own folders: what goes on while the window is hidden and no frame comes, again and again.
bool atRest(void (*work)());

// For run().
void leaveWindow();  // to the run before: this one opens its own
void takeWindowEvents();
bool drawPicture();      // as the painter does
double pictureLength();  // seconds from picture to picture on the display where the window is

}  // namespace engine
