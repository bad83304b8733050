// Files that are whole or not there.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::optional<std::string> readFile(const std::filesystem::path& path);

// Writes beside the file, flushes to the disk and renames over it: a break at any moment leaves the old file or the new
// one, and the new one once this has answered, even if the power fails. Creates missing folders. May be called from any
// thread.
bool writeFile(const std::filesystem::path& path, std::string_view bytes, unsigned rights = 0644);
bool isDiskRefusing();  // the last write of some file has failed: there is no room, or no disk
void removeUnfinished(const std::filesystem::path& folder);  // what writes of earlier runs have left there

// Renames a damaged file to "….bad", or "….bad2" and so on, and answers the new name; none when it had to stay.
std::optional<std::filesystem::path> keepAside(const std::filesystem::path& file);

// Where settings and saves of this run lie: writable, without "/" at the end. The application sets it once, at start.
std::filesystem::path dataFolder();
void setDataFolder(std::filesystem::path folder);

// What the build made of content/: layouts, tables, pictures, sounds. Read only. It lies beside the folder of the
// program, so build/release/ and build/checked/ share one; a test may name another.
std::filesystem::path contentFolder();
void setContentFolder(std::filesystem::path folder);

}  // namespace engine
