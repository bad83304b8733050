// A contact sheet: everything that lies at a path of the game's pictures, with names, for people to look at.
#pragma once

#include <filesystem>

#include "tools/art/pixels.h"

namespace art {

Picture readPng(const std::filesystem::path& path);

// The sprites of an atlas, or all pictures of a folder; large ones are shown smaller.
Picture show(const std::filesystem::path& made, const std::string& path);

}  // namespace art
