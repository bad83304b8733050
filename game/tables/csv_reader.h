// The text of a table: the copy that came with the game, or a newer one that was downloaded since.
#pragma once

#include <filesystem>
#include <string>

namespace game::CsvReader {

std::string shipped(const std::string& path);  // in the content folder

// A plain text, such as the source of a table; empty when it can't be read.
std::string ReadCsvWithPath(const std::filesystem::path& fileFullPath);
inline std::string ReadCsvWithPath(const std::filesystem::path& fileFullName, const std::filesystem::path& directory) {
  return ReadCsvWithPath(directory / fileFullName);
}

// Empty unless there is a copy with the same columns as the shipped text.
std::string downloaded(const std::string& table, std::string_view shipped);

// Where downloaded copies lie, below FileUtils::GetPath(). Until it is set there are none.
void setDownloads(std::string folder);

}  // namespace game::CsvReader
