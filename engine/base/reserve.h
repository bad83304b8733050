// Some room for the day on which the disk is full: a file of nothing. When small files are refused it is given up, so
// that what a player wins still reaches the disk; it comes back once there is room again.
#pragma once

#include <cstddef>
#include <filesystem>

namespace engine {

void keepReserve(const std::filesystem::path& folder);  // there; an empty one ends it

// For whoever writes files (files.cpp). Any thread may call these.
bool giveUpReserve(size_t size);  // for so many bytes: whether there may be room for them now
void takeReserveBack();
bool isReserveGone();

}  // namespace engine
