// The icon packages: fluent-emoji-flat.json and game-icons.json in one folder, read on first use.
#pragma once

#include <filesystem>
#include <string>

namespace art {

struct Icon {
  std::string body;  // SVG elements
  float size = 0;    // side of the square around them
};

void setIconFolder(std::filesystem::path folder);
Icon findIcon(const std::string& package, const std::string& name);  // throws if there is none; any thread may call it

}  // namespace art
