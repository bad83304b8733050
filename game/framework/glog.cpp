/*
 * Builds the text of log lines and hands it to the engine's log. write() gets its line from
 * lineOf(), which puts the stamp and level name before the message that appendMessage() formats.
 * Apart from the console flag in writeException(), nothing here checks whether logging is on: the
 * templates in the header do that before they call, and LogError(), LogErrorOnce() and Speaker go
 * without the check.
 */
#include "game/framework/glog.h"

#include "engine/base/log.h"

namespace game {

namespace {

struct LevelForm {
  const char* name;
  Severity severity;
};
// Indexed by Level, so the entries must stay in the order of that enum.
constexpr LevelForm levels[] = {{"Debug", Severity::Plain},     {"Info", Severity::Plain},
                                {"Warning", Severity::Warning}, {"Error", Severity::Error},
                                {"Exception", Severity::Error}, {"Assert", Severity::Plain}};
// Indexed by Tag, in the same order as the enum.
constexpr const char* tags[] = {"eBattle", "eUI", "eBattleStatus", "eFile", "eBuff", "eLogin"};

// A text without values may contain braces that aren't placeholders; it is then written as it is.
void appendMessage(std::string& line, const Arg& message, std::span<const Arg> args) {
  if (!message.isText()) return message.appendTo(line);
  const size_t before = line.size();
  try {
    AppendFormat(line, message.text(), args);
  } catch (const FormatError&) {
    // With values the braces were meant as placeholders, so the caller gets the exception.
    if (!args.empty()) throw;
    // Formatting may have appended a part before it failed; everything from the old end is
    // replaced, and the prefix stays.
    line.replace(before, std::string::npos, message.text());
  }
}

}  // namespace

std::string GLog::lineOf(int level, const Arg& message, std::span<const Arg> args) {
  const bool isKnown = level >= LOG_DEBUG && level <= LOG_ASSERT;
  // Format() accepts any number as level. One outside the enum, such as 9, is shown as Info
  // instead of reading past the table.
  std::string line = Utils::GetString("[", logStamp(), "][", levels[isKnown ? level : LOG_INFO].name, "] ");
  appendMessage(line, message, args);
  return line;
}

void GLog::write(Level level, const Arg& message, std::span<const Arg> args) {
  logAsItStands(levels[level].severity, lineOf(level, message, args));
}

void GLog::writeOnce(const Arg& message, std::span<const Arg> args) {
  std::string line;
  appendMessage(line, message, args);
  // The line has no time stamp, because with one the same mistake would give a different text each
  // time.
  reportOnce(Severity::Error, line);
}

void GLog::writeException(const std::exception& exception, const Arg& message, std::span<const Arg> args) {
  // Clearing FLAG_TO_CONSOLE through SetFlag() silences both the message and the exception's own
  // text.
  if (!(Instance().exceptionFlags_ & FLAG_TO_CONSOLE)) return;
  write(LOG_EXCEPTION, message, args);
  log(Severity::Exception, exception.what());
}

std::string GLog::tagged(Tag tag, std::string_view format) {
  // The tag becomes part of the format, and placeholders are filled later: eFile with "read {0}"
  // gives "eFile : read {0}".
  return std::string(tags[int(tag)]).append(" : ").append(format);
}

void GLog::SetFlag(int level, int flag) {
  if (level == LOG_EXCEPTION) exceptionFlags_ = flag;
}

void GLog::Awake() { Log("GLog.Awake"); }

namespace {
void speak(Severity severity, std::string_view format, const Arg& message) {
  // The message is passed as a value, so braces in it aren't taken for placeholders.
  log(severity, Utils::FormatString(format, message));
}
}  // namespace

void Speaker::Log(const Arg& message) { speak(Severity::Plain, "[>>] {0}", message); }
void Speaker::Warning(const Arg& message) { speak(Severity::Warning, "<color=yellow>[>>] {0}</color>", message); }
void Speaker::Error(const Arg& message) { speak(Severity::Error, "<color=red>[>>] {0}</color>", message); }
void Speaker::Highlight(const Arg& message) { speak(Severity::Plain, "<color=green>[>>] {0}</color>", message); }
void Speaker::Exception(const Arg& message) { speak(Severity::Error, "<color=red>[Exception] {0}</color>", message); }
void Speaker::Exception(const std::exception& exception) { Exception(exception.what()); }

}  // namespace game
