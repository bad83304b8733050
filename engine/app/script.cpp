/*
 * Reads a script and plays it between frames. readScript() turns the lines into Acts before the
 * game begins: readLine() looks up the first word in a map, and the reader found there takes the
 * arguments from what remains. playScript() then starts the next Act whenever the previous routine
 * has ended. Mistakes found while reading and exceptions left by routines both go to fail(), which
 * logs the file and line and marks the shared `script` as failed.
 */
#include "engine/app/script.h"

#include <algorithm>
#include <charconv>
#include <exception>
#include <map>
#include <stdexcept>
#include <vector>

#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/app/run.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/strings.h"

namespace engine {

namespace {

constexpr std::string_view Blank = " \t\r";

using Words = std::map<std::string, std::function<Act(Arguments&)>>;
Words& words() {  // filled before main(), see at_start.h
  static Words all;
  return all;
}

struct Line {
  int number;
  Act act;
};
struct Script {
  std::string file;
  std::vector<Line> lines;
  // One past the line begun last, so lines[next - 1] is the line a failure belongs to.
  size_t next = 0;
  Run doing;
  std::exception_ptr failure;
  bool failed = false;
};
Script script;

std::string_view withoutComment(std::string_view line) {  // a "#" inside a name doesn't begin a comment
  for (size_t at = line.find('#'); at != line.npos; at = line.find('#', at + 1)) {
    // `tap Item#2 # twice` is cut at the second "#", since the first follows no blank.
    if (at == 0 || Blank.find(line[at - 1]) != Blank.npos) return line.substr(0, at);
  }
  return line;
}

void fail(int line, const std::exception& why) {
  log(Severity::Error, script.file + ": line " + std::to_string(line) + ": " + why.what());
  script.failed = true;
}

// Reports the exception of a word that has ended, if it left one.
void noticeFailure() {
  if (!script.failure) return;
  try {
    // Rethrowing gives access to the text inside an exception_ptr. The exchange clears it, so that
    // a failure is reported once.
    std::rethrow_exception(std::exchange(script.failure, nullptr));
  } catch (const std::exception& why) {
    fail(script.lines[script.next - 1].number, why);
  }
}

template <class T>
void number(Arguments& from, T& value) {
  std::string text;
  from.take(text);
  const auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), value);
  // Refuses what from_chars lets pass: "12x" stops before the end, as does "2.5" for an int, and
  // "inf" parses but isn't finite.
  if (failure != std::errc() || end != text.data() + text.size() || !std::isfinite(double(value))) {
    throw std::invalid_argument("\"" + text + "\" is no " + (std::is_integral_v<T> ? "whole " : "") + "number");
  }
}

constexpr std::pair<std::string_view, int> namedKeys[] = {{"up", keys::Up},
                                                          {"down", keys::Down},
                                                          {"left", keys::Left},
                                                          {"right", keys::Right},
                                                          {"enter", keys::Enter},
                                                          {"back", keys::Back},
                                                          {"page-up", keys::PageUp},
                                                          {"page-down", keys::PageDown},
                                                          {"pad-up", keys::PadUp},
                                                          {"pad-down", keys::PadDown},
                                                          {"pad-left", keys::PadLeft},
                                                          {"pad-right", keys::PadRight},
                                                          {"pad-a", keys::PadA},
                                                          {"pad-b", keys::PadB},
                                                          {"pad-start", keys::PadStart},
                                                          {"pad-previous", keys::PadLeftShoulder},
                                                          {"pad-next", keys::PadRightShoulder}};

// `name`: a code, a letter or a name. Held for one frame, or for these seconds.
Routine key(std::string name, std::optional<float> seconds) {
  // Numbers are tried first: "27" is code 27, and "7" is code 7, not that of the character. Then
  // "w" gives its character code 119, and "up" is looked up in the table.
  int code = 0;
  const auto [end, failure] = std::from_chars(name.data(), name.data() + name.size(), code);
  if (failure != std::errc() || end != name.data() + name.size()) {
    const auto* named = std::ranges::find(namedKeys, name, &std::pair<std::string_view, int>::first);
    if (named == std::end(namedKeys) && name.size() != 1) throw std::runtime_error("there is no key \"" + name + "\"");
    code = name.size() == 1 ? name[0] : named->second;
  }
  feedKey(code, true);
  if (seconds) {
    co_await realSeconds(*seconds);
  } else {
    co_await nextFrame();
  }
  feedKey(code, false);
}

Routine push(float x, float y, float seconds) {  // the stick
  feedStick({x, y});
  co_await realSeconds(seconds);
  feedStick(vec2(0));
}

Routine wait(float seconds) { co_await realSeconds(seconds); }

Routine away() {
  // onPause gets true and then false with no frame in between.
  setBackground(true);
  setBackground(false);
  co_return;
}

Routine scale(float factor) {
  now().scale = factor;
  co_return;
}

Routine end() {
  // This routine ends without a wait, so playScript() would otherwise go on to the next line in
  // the same call.
  script.next = script.lines.size();
  quit();
  co_return;
}

AT_START(word("key", key) && word("stick", push) && word("wait", wait) && word("away", away) && word("scale", scale) &&
         word("quit", end));

}  // namespace

void Arguments::take(int& value) { number(*this, value); }
void Arguments::take(float& value) { number(*this, value); }

void Arguments::take(std::string& value) {
  if (empty()) throw std::invalid_argument("something is missing at the end");
  // If no blank follows, npos is cut to the length of the rest. Trimming the remainder lets
  // empty() tell whether another argument follows, however many blanks lie between.
  const size_t end = std::min(rest_.find_first_of(Blank), rest_.size());
  value = rest_.substr(0, end);
  rest_ = trim(rest_.substr(end));
}

void Arguments::take(Rest& value) { value.text = std::exchange(rest_, {}); }

bool addWord(std::string name, std::function<Act(Arguments&)> read) {
  // A name added twice keeps the later reader.
  words()[std::move(name)] = std::move(read);
  return true;
}

Act readLine(std::string_view line) {
  Arguments rest(line);
  std::string name;
  rest.take(name);
  const auto known = words().find(name);
  if (known == words().end()) {
    std::string all;
    for (const auto& [word, reader] : words()) all += " " + word;
    throw std::invalid_argument("there is no word \"" + name + "\" among" + all);
  }
  // Only reads the arguments; with word(), the routine is made when the Act is called.
  Act act = known->second(rest);
  if (!rest.empty()) throw std::invalid_argument("\"" + name + "\" takes less than that");
  return act;
}

bool readScript(const std::string& file) {
  script = {.file = file};
  if (file.empty()) return true;
  const auto text = readFile(file);
  if (!text) {
    log(Severity::Error, file + ": can't be read");
    return false;
  }
  std::string_view rest = *text;
  for (int line = 1; !rest.empty(); ++line) {
    const size_t end = std::min(rest.find('\n'), rest.size());
    const std::string_view command = trim(withoutComment(rest.substr(0, end)));
    // The last line may lack its newline; then end + 1 lies beyond the text and is cut to its
    // size.
    rest.remove_prefix(std::min(end + 1, rest.size()));
    if (command.empty()) continue;
    try {
      script.lines.push_back({line, readLine(command)});
    } catch (const std::invalid_argument& wrong) {
      // Reading goes on, so that one attempt can report several wrong lines.
      fail(line, wrong);
    }
  }
  return !script.failed;
}

void playScript() {
  if (script.file.empty()) return;
  // A word that ends without waiting is followed by the next at once: `scale 2` and `wait 1` both
  // begin in one call, and the wait then ends the loop until a later frame.
  while (!script.doing.running()) {
    noticeFailure();
    if (script.failed || script.next == script.lines.size()) {
      // With a window, the game goes on after the last line.
      if (script.failed || started().headless) quit();
      return;
    }
    const Line& line = script.lines[script.next++];
    try {
      Routine act = line.act();
      // Set before start(), which runs the routine to its first wait and may already meet the
      // exception. The pointer stays valid because `script` is global.
      act.body.promise().failure = &script.failure;
      script.doing = start(std::move(act));
    } catch (const std::exception& why) {  // from a word that isn't a routine
      fail(line.number, why);
    }
  }
}

bool scriptFailed() {
  noticeFailure();  // a word may have failed in the last frame
  return script.failed;
}

}  // namespace engine
