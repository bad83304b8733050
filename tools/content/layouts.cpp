// Files that the game reads directly. Without this check, players would find the mistakes.
#include <nlohmann/json.hpp>
#include <pugixml.hpp>

#include "engine/base/files.h"
#include "engine/base/json.h"
#include "tools/content/check.h"

namespace content {

namespace {

// pugixml gives the mistake as an offset into the text, from which lineAt() derives the position.
// An empty result means no mistake.
std::string mistakeInXml(std::string_view text) {
  const auto result = pugi::xml_document().load_buffer(text.data(), text.size());
  return result ? "" : engine::lineAt(text, size_t(result.offset)) + ": " + result.description();
}

std::string mistakeInJson(std::string_view text) {
  try {
    engine::parseJson(text);
    // Only std::runtime_error becomes a complaint; parseJson() must report mistakes that way, as
    // other exceptions would leave readLayouts() and end the whole check.
    return "";
  } catch (const std::runtime_error& mistake) {
    return mistake.what();
  }
}

}  // namespace

std::vector<Complaint> readLayouts(const std::filesystem::path& content) {
  std::vector<Complaint> complaints;
  for (const char* kind : {"layout", "material", "Fonts", "clips", "skeleton"}) {
    std::error_code none;  // a missing folder has nothing to check
    // If the folder can't be opened, the iterator equals the end iterator and the loop is skipped.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(content / kind, none)) {
      const auto type = entry.path().extension();
      if (type != ".xml" && type != ".json") continue;
      // A file that can't be read goes to the parser as an empty text.
      const std::string text = engine::readFile(entry.path()).value_or("");
      const std::string mistake = type == ".xml" ? mistakeInXml(text) : mistakeInJson(text);
      if (!mistake.empty()) complaints.push_back({entry.path().lexically_normal().string(), 0, "", mistake});
    }
  }
  return complaints;
}

}  // namespace content
