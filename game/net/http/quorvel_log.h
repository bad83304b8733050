// The log of the JSON clients: "[QuorvelLog][QuorvelMail]: message ". Only developer builds write more than errors.
//
//   QuorvelLog::LogFormat(Tag, "{0} pages", count);
//   QuorvelLog::LogError(Tag, reason);
#pragma once

#include "game/framework/glog.h"
#include "game/storage/json_text.h"

namespace game::QuorvelLog {

enum class DLogType { Log = 1, Warning, Error, Assert, NoLog = 999 };
inline DLogType MinLogType = DLogType::Log;
inline std::string LogTag = "QuorvelLog";
inline bool IsShow(DLogType level) { return level >= MinLogType; }

template <class... A>
void write(DLogType level, std::string_view tag, std::string_view format, const A&... args) {
  // With the default LogTag, the tag "QuorvelMail" and the message "3 pages", this gives
  // "[QuorvelLog][QuorvelMail]: 3 pages ".
  constexpr std::string_view Line = "[{0}][{1}]: {2} ";
  if (!IsShow(level)) return;
  if (tag.empty()) tag = "N";
  // The caller's format is filled in first, and the result then goes in as one argument of Line.
  const std::string message = Utils::FormatString(format, args...);
  if (level == DLogType::Log) GLog::Log(Line, LogTag, tag, message);
  if (level == DLogType::Warning) GLog::LogWarning(Line, LogTag, tag, message);
  if (level == DLogType::Error) GLog::LogError(Line, LogTag, tag, message);
}

template <class... A>
void LogFormat(std::string_view tag, std::string_view format, const A&... args) {
  write(DLogType::Log, tag, format, args...);
}
template <class... A>
void LogWarningFormat(std::string_view tag, std::string_view format, const A&... args) {
  write(DLogType::Warning, tag, format, args...);
}
template <class... A>
void LogErrorFormat(std::string_view tag, std::string_view format, const A&... args) {
  write(DLogType::Error, tag, format, args...);
}

// The value is passed as an argument and not as the format, so braces in it, as in JSON text,
// don't count as placeholders of this format.
inline void Log(std::string_view tag, const Arg& value = "Null") { LogFormat(tag, "{0}", value); }
inline void LogWarning(std::string_view tag, const Arg& value = "Null") { LogWarningFormat(tag, "{0}", value); }
inline void LogError(std::string_view tag, const Arg& value = "Null") { LogErrorFormat(tag, "{0}", value); }
inline void LogAssertion(std::string_view, const Arg& = "Null") {}  // writes nothing

// The level is tested here as well as in write(), because ToJson() would otherwise run before
// write() could turn the message down.
template <class T>
void LogJson(std::string_view tag, std::string_view key, const T& record) {
  if (IsShow(DLogType::Log)) LogFormat(tag, "{0} + {1}", key, ToJson(record));
}
// Writes two entries of different levels: if MinLogType is Error, the message is dropped and only
// the text of the exception remains.
inline void LogException(std::string_view tag, std::string_view message, const std::exception& exception) {
  Log(tag, message);
  LogErrorFormat(tag, "[Exception]{0}", exception.what());
}

}  // namespace game::QuorvelLog
