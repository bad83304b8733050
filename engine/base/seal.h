// Texts that only the holder of a key can read, and that nobody else can change unnoticed.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The key in this file; a new one, readable by its owner only, when there is none yet. None when neither works.
std::optional<std::string> keyFrom(const std::filesystem::path& file);

// The name is bound to the text, so that a sealed text can't be passed off as another entry's.
std::string seal(std::string_view key, std::string_view name, std::string_view text);
std::optional<std::string> unseal(std::string_view key, std::string_view name, std::string_view sealed);

}  // namespace engine
