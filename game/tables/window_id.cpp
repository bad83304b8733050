/*
 * Converts between window numbers and names by splitting the text of GAME_WINDOWS once, at the
 * first use. A name's position in the resulting vector is its number.
 */
#include "game/tables/window_id.h"

#include <algorithm>
#include <vector>

namespace game {

namespace {

#define TEXT(...) #__VA_ARGS__
// The extra step expands GAME_WINDOWS first; TEXT alone would give the text "GAME_WINDOWS".
#define TEXT_OF(...) TEXT(__VA_ARGS__)

const std::vector<std::string_view>& names() {
  static const std::vector<std::string_view> all = [] {
    std::vector<std::string_view> found;
    for (std::string_view rest = TEXT_OF(GAME_WINDOWS); !rest.empty();) {
      const size_t end = std::min(rest.find(','), rest.size());
      found.push_back(rest.substr(0, end));
      // The preprocessor turns the line breaks and indentation between two names into a single
      // space.
      rest.remove_prefix(std::min(end + 2, rest.size()));  // skips a comma and a space
    }
    return found;
  }();
  return all;
}

}  // namespace

std::string_view nameOf(WindowID window) {
  return size_t(window) < names().size() ? names()[size_t(window)] : "unknown window";
}

std::optional<WindowID> findWindow(std::string_view name) {
  const auto found = std::find(names().begin(), names().end(), name);
  return found == names().end() ? std::nullopt : std::optional(WindowID(found - names().begin()));
}

}  // namespace game
