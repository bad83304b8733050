/*
 * Sorts the command line into a Start and a rest for the program. takeOptions() goes through the
 * list once; an option with a value moves the index on, and a wrong or missing value throws.
 */
#include "engine/app/options.h"

#include <charconv>
#include <random>
#include <stdexcept>

#include "engine/app/link.h"

namespace engine {

namespace {

template <class T>
bool read(std::string_view text, T& value) {
  const auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), value);
  // The number must fill the whole text: "12" is read, "12x" and "" are not.
  return failure == std::errc() && end == text.data() + text.size();
}

// "800x600" gives 800 and 600. Both sides must be within 100 … 10000.
bool readScreen(std::string_view text, ivec2& screen) {
  const size_t cross = text.find('x');
  return cross != text.npos && read(text.substr(0, cross), screen.x) && read(text.substr(cross + 1), screen.y) &&
         std::min(screen.x, screen.y) >= 100 && std::max(screen.x, screen.y) <= 10000;
}

}  // namespace

Start takeOptions(std::vector<std::string>& options) {
  Start start;
  bool seeded = false;
  std::vector<std::string> others;
  for (size_t i = 0; i < options.size(); ++i) {
    const std::string& option = options[i];
    // Moves i on to the value, so check(), which quotes options[i], must come after it.
    const auto value = [&]() -> const std::string& {
      if (i + 1 == options.size()) throw std::invalid_argument(option + " wants a value");
      return options[++i];
    };
    const auto check = [&](bool good) {
      if (!good) throw std::invalid_argument(option + " can't be \"" + options[i] + "\"");
    };
    if (option == "--headless") {
      start.headless = true;
    } else if (option == "--seed") {
      check(seeded = read(value(), start.seed));
    } else if (option == "--screen") {
      check(readScreen(value(), start.screen));
    } else if (option == "--script") {
      start.script = value();
    } else if (option == "--data") {
      check(!(start.data = value()).empty());
    } else if (option == "--link") {
      constexpr size_t Most = 2000;  // so that a running game can read it in one go
      check(value().size() <= Most && options[i].find('\n') == std::string::npos);
      givenLink() = options[i];
    } else {
      others.push_back(option);
    }
  }
  if (start.headless && start.script.empty()) {
    throw std::invalid_argument("--headless wants a --script, since nobody else could end the game");
  }
  // A headless run without --seed keeps the seed that Start begins with, so it repeats.
  if (!seeded && !start.headless) start.seed = std::random_device()();  // a different game each time
  // Reached only without an error: a throw leaves the caller's list as it was, though givenLink()
  // may be set by then.
  options = std::move(others);
  return start;
}

}  // namespace engine
