// A second folder like contentFolder(), whose files go before those of the game. Empty: there is none.
#pragma once

#include <filesystem>

namespace engine {

std::filesystem::path& addedContent();  // set before the first asset is loaded

}  // namespace engine
