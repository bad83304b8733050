// Handles files and folders anywhere. Failures are logged; the result is then none, an empty text or false. The game
// only writes to its own folder, with FileUtils (game/files/file_utils.h).
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace game {

namespace FileHelper {

std::string ShareReadFile(const std::filesystem::path& path);                         // the whole text
std::optional<std::vector<std::string>> ReadFile(const std::filesystem::path& path);  // all lines
inline std::string ReadFileToBytes(const std::filesystem::path& path) { return ShareReadFile(path); }
bool CreateFile(const std::filesystem::path& folder, std::string_view content, const std::string& fileName);
void DeleteFile(const std::filesystem::path& path);       // and its folder with its description, if that is empty then
void DeleteMeta(const std::filesystem::path& path);       // "Fox.png.meta", in which an editor describes "Fox.png"
void DeleteAssetFile(const std::filesystem::path& path);  // both

}  // namespace FileHelper

namespace DirectoryHelper {

bool ForceCreateDirectory(const std::filesystem::path& path);  // returns whether it exists now
void ClearDirectory(const std::filesystem::path& path);        // deletes the folder with everything in it

}  // namespace DirectoryHelper
}  // namespace game
