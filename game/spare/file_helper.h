// Nothing uses this yet: what the game writes lies in its own folder, see FileUtils (game/files/file_utils.h).
//
// Files and folders anywhere. Whatever fails is logged with its reason and answers nothing, an empty text or false.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace game {

namespace FileHelper {

std::string ShareReadFile(const std::filesystem::path& path);                         // all of its text
std::optional<std::vector<std::string>> ReadFile(const std::filesystem::path& path);  // its lines
inline std::string ReadFileToBytes(const std::filesystem::path& path) { return ShareReadFile(path); }
bool CreateFile(const std::filesystem::path& folder, std::string_view content, const std::string& fileName);
void DeleteFile(const std::filesystem::path& path);  // and its folder, if that is empty then

}  // namespace FileHelper

namespace DirectoryHelper {

bool ForceCreateDirectory(const std::filesystem::path& path);  // whether it is there now
void ClearDirectory(const std::filesystem::path& path);        // away with it, and all that is in it

}  // namespace DirectoryHelper
}  // namespace game
