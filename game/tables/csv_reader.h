// Reads the text of a table: the copy that came with the game, or a newer one that was downloaded.
#pragma once

#include <filesystem>
#include <string>

namespace game::CsvReader {

std::string shipped(const std::string& path);  // from the content folder

// Reads a plain text, such as the source of a table; empty if it can't be read.
std::string ReadCsvWithPath(const std::filesystem::path& fileFullPath);
inline std::string ReadCsvWithPath(const std::filesystem::path& fileFullName, const std::filesystem::path& directory) {
  return ReadCsvWithPath(directory / fileFullName);
}

// Empty unless there is a downloaded copy with the same columns as the shipped text.
std::string downloaded(const std::string& table, std::string_view shipped);

// Sets the folder of downloaded copies, relative to FileUtils::GetPath(). Until then, none are used.
void setDownloads(std::string folder);

}  // namespace game::CsvReader
