// The whole picture: the camera's view of the arena, and the canvases in front of it.
#pragma once

#include <filesystem>
#include <string_view>

#include "engine/base/at_start.h"
#include "engine/base/delegate.h"

namespace engine {

extern Calls<> onPicture;  // when a picture of the arena begins; pass the crowds their records here, and change nothing

// Draws the current state of the game and saves it as a PNG, as large as the screen. Works without a window, too.
// Returns false and logs why if nothing can be drawn or saved.
bool savePicture(const std::filesystem::path& png);

// The icon in the title bar and in the system's list of windows. A headless run has neither.
void wearIcon(std::string_view atlas, std::string_view sprite);

// Limits the width in pixels that is drawn; the result is stretched over the screen. Weak graphics cards draw it
// faster.
void drawAtMost(int width);

}  // namespace engine
