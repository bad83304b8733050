// Texts that only the holder of a key can read, and that nobody else can change without being noticed.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Reads the key from this file. If there is no file, makes a new key that only its owner can read. None if neither
// works.
std::optional<std::string> keyFrom(const std::filesystem::path& file);

// The name is bound to the text, so that a sealed text isn't accepted under another name.
std::string seal(std::string_view key, std::string_view name, std::string_view text);
std::optional<std::string> unseal(std::string_view key, std::string_view name, std::string_view sealed);

}  // namespace engine
