// A contact sheet: everything that lies at a path of the game's pictures, with names, for people to look at.
#pragma once

#include <filesystem>

#include "tools/art/pixels.h"

namespace art {

Picture readPng(const std::filesystem::path& path);

// The sprites of an atlas, one sheet or picture, or the first frames of all that a folder holds.
Picture show(const std::filesystem::path& made, const std::string& path);

}  // namespace art
