// The icon packages, as fluent-emoji-flat.json and game-icons.json in one folder. Read when first needed.
#pragma once

#include <filesystem>
#include <string>

namespace art {

struct Icon {
  std::string body;  // SVG elements
  float size = 0;    // of the square that they lie in
};

void setIconFolder(std::filesystem::path folder);
Icon findIcon(const std::string& package, const std::string& name);  // throws when there is none; for any thread

}  // namespace art
