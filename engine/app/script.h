// Scripts: they play the game from a file, one command a line. People, tests and screenshots use the same commands.
//
//   key 27        # the back key, down for one frame
//   wait 2.5
//
// A command, called a word, is a function that returns a Routine. Its parameters are the arguments on the line. The
// next line begins when the routine has ended. Each folder adds the words for its own work:
//
//   Routine tap(std::string node) { … }
//   AT_START(word("tap", tap));
//
// Parameters are int, float, std::string, std::optional of these at the end, or Rest. The whole file is read before the
// game begins, so that mistyped lines are found at once. A word that fails throws a text that says why. Both end the
// run with the file, the line and exit code 1.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <tuple>

#include "engine/app/routine.h"
#include "engine/base/at_start.h"

namespace engine {

struct Rest {  // the rest of the line, unchanged
  std::string text;
};

class Arguments {  // read from left to right; throws if one is missing or of another type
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

// One line to run yourself. Throws where a line of a file would end the run.
Act readLine(std::string_view line);

// For the application.
bool readScript(const std::string& file);  // false if a line is wrong; that is logged
void playScript();                         // between two frames; a headless run quits after the last line
bool scriptFailed();

}  // namespace engine
