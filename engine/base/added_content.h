// Files that go before those of the game, by the name that they have there: "Game/Hero/Avatar.txt". Main thread only.
#pragma once

#include <filesystem>
#include <map>
#include <string>

namespace engine {

std::map<std::string, std::filesystem::path>& addedContent();

}  // namespace engine
