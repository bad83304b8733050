// Files that replace those of the content folder, by their name there: "Game/Hero/Avatar.txt". Main thread only.
#pragma once

#include <filesystem>
#include <map>
#include <string>

namespace engine {

std::map<std::string, std::filesystem::path>& addedContent();

}  // namespace engine
