// Which pictures, sounds and layouts there are, as far as their sources tell.
#include "engine/base/files.h"
#include "tools/content/check.h"

namespace content {

Assets assetsIn(const std::filesystem::path& content) {
  Assets assets;
  const std::string due = engine::readFile(content / "due.txt").value_or("");
  for (std::string_view line : game::split(due, '\n')) {
    if (line = game::trim(line); !line.empty() && line[0] != '#') assets.due.emplace(line);
  }
  if (const auto layouts = content / "layout"; std::filesystem::exists(layouts / "UI")) {
    assets.known["UI"] = [=](const std::string& path) { return std::filesystem::exists(layouts / (path + ".xml")); };
  }
  return assets;
}

}  // namespace content
