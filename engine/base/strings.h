// Small functions for texts, and for bytes as texts.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

std::string_view trim(std::string_view text);
std::vector<std::string_view> split(std::string_view text, char separator);  // empty pieces too

std::string toHex(std::string_view bytes);  // two digits each, in capitals
std::string toBase64(std::string_view bytes);
std::optional<std::string> fromBase64(std::string_view text);

}  // namespace engine
