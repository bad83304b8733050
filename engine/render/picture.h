// The whole picture: the camera's view of the arena, and the canvases in front of it.
#pragma once

#include <filesystem>
#include <optional>
#include <string_view>

#include "engine/base/delegate.h"
#include "engine/base/maths.h"

namespace engine {

extern Calls<> onPicture;  // when a picture of the arena begins; pass the crowds their records here, and change nothing

// Draws the current state of the game and saves it as a PNG. Works without a window, too. The picture is as large as
// the screen, or shows a whole window of another size. Returns false and logs why if nothing can be drawn or saved.
bool savePicture(const std::filesystem::path& png, std::optional<ivec2> window = {});

// The icon in the title bar and in the system's list of windows. A headless run has neither.
void wearIcon(std::string_view atlas, std::string_view sprite);

// Limits the width in pixels that is drawn; the result is stretched over the screen. Weak graphics cards draw it
// faster.
void drawAtMost(int width);

}  // namespace engine
