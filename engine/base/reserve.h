// A reserve for the day on which the disk is full: a file without content. If there is no room for a small file, the
// reserve is deleted, so that the player's progress still reaches the disk. It is made again once there is room.
#pragma once

#include <cstddef>
#include <filesystem>

namespace engine {

void keepReserve(const std::filesystem::path& folder);  // an empty path ends it

// For the code that writes files (files.cpp). Any thread may call these.
bool giveUpReserve(size_t size);  // size: bytes to write. Returns whether there may be room for them now
void takeReserveBack();
bool isReserveGone();

}  // namespace engine
