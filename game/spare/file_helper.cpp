/*
 * Reads, writes and deletes files and folders, and logs most failures instead of throwing.
 * Deleting a file also tidies up its folder and the ".meta" file beside that folder.
 */
#include "game/spare/file_helper.h"

#include "engine/base/files.h"
#include "engine/base/strings.h"
#include "game/framework/glog.h"

namespace game {

namespace {

// Logs a failure and returns whether there was none. Deleting something that doesn't exist isn't
// an error to std::filesystem.
bool isDone(const std::error_code& failure, const char* what, const std::filesystem::path& path) {
  if (failure) GLog::LogError("{0} {1}: {2}", what, path.string(), failure.message());
  return !failure;
}

}  // namespace

std::string FileHelper::ShareReadFile(const std::filesystem::path& path) {
  const auto text = readFile(path);
  if (!text) GLog::LogError("can't read {0}", path.string());
  // An unreadable file and an empty one both return ""; ReadFile tells them apart.
  return text.value_or("");
}

std::optional<std::vector<std::string>> FileHelper::ReadFile(const std::filesystem::path& path) {
  const auto text = readFile(path);
  if (!text) {
    GLog::LogError("can't read {0}", path.string());
    return std::nullopt;
  }
  std::vector<std::string> lines;
  for (const std::string_view line : split(*text, '\n'))
    lines.emplace_back(line.ends_with('\r') ? line.substr(0, line.size() - 1) : line);
  // "a\r\nb\n" is split into "a", "b" and "", and the last is dropped. Just one is: "a\n\n" keeps
  // an empty second line.
  if (lines.back().empty()) lines.pop_back();  // after the last line break
  return lines;
}

bool FileHelper::CreateFile(const std::filesystem::path& folder, std::string_view content,
                            const std::string& fileName) {
  if (!DirectoryHelper::ForceCreateDirectory(folder)) return false;
  const bool isWritten = writeFile(folder / fileName, content);
  if (!isWritten) GLog::LogError("can't write {0}", (folder / fileName).string());
  return isWritten;
}

void FileHelper::DeleteFile(const std::filesystem::path& path) {
  std::error_code failure;
  std::filesystem::remove(path, failure);
  if (!isDone(failure, "can't delete", path)) return;
  const std::filesystem::path folder = path.parent_path();
  // If the folder can't be examined, is_empty returns false and the folder stays. That includes a
  // bare file name, whose parent path is empty. Folders further up aren't checked.
  if (!std::filesystem::is_empty(folder, failure)) return;
  std::filesystem::remove(folder, failure);
  DeleteMeta(folder);
}

void FileHelper::DeleteMeta(const std::filesystem::path& path) {
  if (path.empty()) return;  // ".meta" would be another file
  std::error_code failure;
  std::filesystem::remove(path.string() + ".meta", failure);
  isDone(failure, "can't delete the description of", path);
}

void FileHelper::DeleteAssetFile(const std::filesystem::path& path) {
  // The description goes first: left in the folder, it would keep DeleteFile from finding the
  // folder empty.
  DeleteMeta(path);
  DeleteFile(path);
}

bool DirectoryHelper::ForceCreateDirectory(const std::filesystem::path& path) {
  std::error_code failure;
  // A folder that exists already is no failure, so this can be called before every write.
  std::filesystem::create_directories(path, failure);
  return isDone(failure, "can't make the folder", path);
}

void DirectoryHelper::ClearDirectory(const std::filesystem::path& path) {
  std::error_code failure;
  // Removes the folder itself too, not just its contents.
  std::filesystem::remove_all(path, failure);
  isDone(failure, "can't delete the folder", path);
}

}  // namespace game
