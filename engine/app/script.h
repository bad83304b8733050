// The scripted player: plays the game from a file, one command a line. People, tests and pictures use the same words.
//
//   key 27        # the back key, down for one frame
//   wait 2.5
//
// A word is a function that returns a Routine, and its parameters are what the word takes; the next line begins when
// the routine has ended. Each folder adds the words it can carry out:
//
//   Routine tap(std::string node) { … }
//   AT_START(word("tap", tap));
//
// Parameters are int, float, std::string, std::optional of these at the end, or Rest. The whole file is read before the
// game begins, so a mistyped line is found at once. A word that can't do its work throws a text that says why. Both end
// the run with the file, the line and exit code 1.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <tuple>

#include "engine/app/routine.h"
#include "engine/base/at_start.h"

namespace engine {

struct Rest {  // of the line, as it stands
  std::string text;
};

class Arguments {  // taken from left to right; throws when one is missing or of another kind
 public:
  explicit Arguments(std::string_view line) : rest_(line) {}
  bool empty() const { return rest_.empty(); }
  void take(int& value);
  void take(float& value);
  void take(std::string& value);
  void take(Rest& value);
  template <class T>
  void take(std::optional<T>& value) {
    if (!empty()) take(value.emplace());
  }

 private:
  std::string_view rest_;
};

using Act = std::function<Routine()>;
bool addWord(std::string name, std::function<Act(Arguments&)> read);

template <class... A>
bool word(std::string name, Routine (*act)(A...)) {
  return addWord(std::move(name), [act](Arguments& given) -> Act {
    std::tuple<A...> values;
    std::apply([&](A&... value) { (given.take(value), ...); }, values);
    return [act, values] { return std::apply(act, values); };
  });
}

// One line for whoever plays it himself. Throws where a file's line would end the run.
Act readLine(std::string_view line);

// For the application.
bool readScript(const std::string& file);  // false when a line can't be done; that is logged
void playScript();                         // between two frames; quits after the last line of a headless run
bool scriptFailed();

}  // namespace engine
