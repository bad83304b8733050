// The picture: what the camera sees of the arena, and the canvases above it.
#pragma once

#include <filesystem>
#include <string_view>

#include "engine/base/at_start.h"
#include "engine/base/delegate.h"

namespace engine {

extern Calls<> onPicture;  // as one of the arena begins; crowds are given their records here, and nothing changes

// Draws the game as it stands and writes that as a PNG, as large as the screen. Works without a window, too; false, and
// a line in the log, when nothing can be drawn or written.
bool savePicture(const std::filesystem::path& png);

// In the title bar, and where one switches between windows. A headless run has neither.
void wearIcon(std::string_view atlas, std::string_view sprite);

// On the screen the picture is at most so many pixels wide, and spread over the rest: weak cards draw it faster.
void drawAtMost(int width);

}  // namespace engine
