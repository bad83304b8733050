/*
 * Parses JSON and turns the parser's byte position into a line number for the error message.
 */
#include "engine/base/json.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

namespace engine {

nlohmann::ordered_json parseJson(std::string_view text) {
  try {
    return nlohmann::ordered_json::parse(text);
  } catch (const nlohmann::json::parse_error& failure) {
    // The parser counts bytes from 1; max() keeps a 0 from wrapping round.
    throw std::runtime_error(lineAt(text, std::max<size_t>(failure.byte, 1) - 1) + ": not valid JSON");
  }
}

std::string lineAt(std::string_view text, size_t at) {
  return "line " + std::to_string(1 + std::ranges::count(text.substr(0, std::min(at, text.size())), '\n'));
}

}  // namespace engine
