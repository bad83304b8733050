// Files that the game reads directly. Without this check, players would find the mistakes.
#include <pugixml.hpp>

#include "engine/base/files.h"
#include "tools/content/check.h"

namespace content {

std::vector<Complaint> readLayouts(const std::filesystem::path& content) {
  std::vector<Complaint> complaints;
  for (const char* kind : {"layout", "material", "Fonts", "clips", "skeleton"}) {
    std::error_code none;  // a missing folder has nothing to check
    for (const auto& entry : std::filesystem::recursive_directory_iterator(content / kind, none)) {
      if (entry.path().extension() != ".xml") continue;
      const std::string text = engine::readFile(entry.path()).value_or("");
      const auto result = pugi::xml_document().load_buffer(text.data(), text.size());
      const auto end = text.begin() + std::min(result.offset, std::ptrdiff_t(text.size()));
      if (!result) {
        complaints.push_back({entry.path().lexically_normal().string(), 1 + int(std::count(text.begin(), end, '\n')),
                              "", std::string("can't be read: ") + result.description()});
      }
    }
  }
  return complaints;
}

}  // namespace content
