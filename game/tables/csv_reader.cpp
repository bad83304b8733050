/*
 * Fetches a table's text from the content folder or from a folder of downloads, and decrypts both
 * with FileUtils::DesDecrypt(). A downloaded copy is used only if its first two lines equal those
 * of the shipped text, which the caller passes in already decrypted. A file that can't be read
 * gives an empty string.
 */
#include "game/tables/csv_reader.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "game/files/file_utils.h"

namespace game::CsvReader {

namespace {

std::string downloads;

// The first two lines, which declare the columns and their types. None if the text has fewer than three lines.
std::optional<std::string_view> head(std::string_view text) {
  // Without any line break, first + 1 wraps round to 0 and the second search finds nothing either.
  const size_t first = text.find('\n'), second = text.find('\n', first + 1);
  if (first == std::string_view::npos || second == std::string_view::npos) return std::nullopt;
  return text.substr(0, second);
}

}  // namespace

std::string shipped(const std::string& path) {
  const auto bytes = engine::readFile(engine::contentFolder() / path);
  return bytes ? FileUtils::DesDecrypt(*bytes) : "";
}

std::string ReadCsvWithPath(const std::filesystem::path& fileFullPath) {
  return engine::readFile(fileFullPath).value_or("");
}

std::string downloaded(const std::string& table, std::string_view shipped) {
  if (downloads.empty()) return "";
  const std::string file = downloads + "/" + table + ".bytes";
  const auto bytes = FileUtils::ReadFile(file, false);
  if (!bytes) return "";
  std::string text = FileUtils::DesDecrypt(*bytes);
  const auto served = head(text), own = head(shipped);
  // If the shipped text has no head, own is empty and no copy can match.
  if (served && served == own) return text;
  engine::log(
      engine::Severity::Error,
      !served ? "Streaming csv asset head length less then 3. Make sure data download complete. Csv asset path: " + file
              : "Streaming csv asset equals local asset failed. LocalHead: " + std::string(own.value_or("")) +
                    ", StreamingHead: " + std::string(*served) + ". Csv asset path: " + file);
  return "";
}

// An empty folder turns downloads off again.
void setDownloads(std::string folder) { downloads = std::move(folder); }

}  // namespace game::CsvReader
