// A contact sheet of everything at a path of the game's pictures, with names.
#pragma once

#include <filesystem>

#include "tools/art/pixels.h"

namespace art {

Picture readPng(const std::filesystem::path& path);

// Shows the sprites of an atlas, one sheet or picture, or the first frames of everything in a folder.
Picture show(const std::filesystem::path& made, const std::string& path);

}  // namespace art
