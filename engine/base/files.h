// Files that are either complete or absent.
#pragma once

#include <chrono>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::optional<std::string> readFile(const std::filesystem::path& path);

// Writes to a temporary file, syncs it to the disk and renames it over the old one: an interruption at any moment
// leaves the old file or the new one. Once this returns true, the new one survives a power cut. Creates missing
// folders. Any thread may call it.
bool writeFile(const std::filesystem::path& path, std::string_view bytes, unsigned rights = 0644);
// From then on, writeFile() doesn't wait for the sync, so that a busy disk can't hold up the end of a run. The system
// stores the files soon after, even if the program has ended; only a power cut could still cost them.
void waitForDiskUntil(std::chrono::steady_clock::time_point latest);
bool isDiskRefusing();  // the last write of some file failed: the disk is full or missing
void removeUnfinished(const std::filesystem::path& folder);  // temporary files that earlier runs left behind

// Renames a damaged file to "….bad", or "….bad2" and so on. Returns the new name, or none if the file couldn't be
// renamed.
std::optional<std::filesystem::path> keepAside(const std::filesystem::path& file);

// The folder for settings and saves of this run: writable, without "/" at the end. The application sets it once, at
// start.
std::filesystem::path dataFolder();
void setDataFolder(std::filesystem::path folder);

// What the build made from content/: layouts, tables, pictures, sounds. Read only. It is beside the folder of the
// program, so build/release/ and build/checked/ share one; a test may set another.
std::filesystem::path contentFolder();
void setContentFolder(std::filesystem::path folder);

}  // namespace engine
