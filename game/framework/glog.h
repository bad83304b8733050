// The game's log: "[09:05:07.042][Info] Load 3".
//
// Only developer builds log, but errors are always written. A message that isn't logged is never formatted, so logging
// from hot code only costs a check. The first argument is a format (format.h); other values are written as they are.
//
//   GLog::Log("ChangeStrategy id : {0}", state);
//   GLog::Log(GLog::Tag::eFile, "read {0}", name);
//
// Main thread only. Other threads call engine::log().
#pragma once

#include <exception>

#include "game/framework/app_build_config.h"
#include "game/framework/format.h"
#include "game/framework/singleton.h"

namespace game {

class GLog : public SingleClass<GLog> {
 public:
  enum class Tag { eBattle, eUI, eBattleStatus, eFile, eBuff, eLogin };
  enum Level { LOG_DEBUG, LOG_INFO, LOG_WARNING, LOG_ERROR, LOG_EXCEPTION, LOG_ASSERT };
  enum Flag { FLAG_AUTO_FLUSH = 1, FLAG_TO_CONSOLE = 2, FLAG_TO_FILE = 4, FLAG_TO_ALL = 6, FLAG_STACKTRACE = 1024 };

  template <class... A>
  static void Log(const Arg& message, const A&... args) {
    writeIfEnabled(LOG_INFO, message, args...);
  }
  template <class... A>
  static void Log(Tag tag, std::string_view format, const A&... args) {
    if (Instance().enabled()) write(LOG_INFO, tagged(tag, format), std::array<Arg, sizeof...(A)>{Arg(args)...});
  }
  template <class... A>
  static void LogDebug(const Arg& message, const A&... args) {
    writeIfEnabled(LOG_DEBUG, message, args...);
  }
  template <class... A>
  static void LogWarning(const Arg& message, const A&... args) {
    writeIfEnabled(LOG_WARNING, message, args...);
  }
  template <class... A>
  static void LogError(const Arg& message, const A&... args) {  // even if logging is switched off
    write(LOG_ERROR, message, std::array<Arg, sizeof...(A)>{Arg(args)...});
  }
  static void LogException(const std::exception& exception) { LogException(exception, "Exception: "); }
  template <class... A>
  static void LogErrorOnce(const Arg& message, const A&... args) {  // for mistakes in the content that would repeat
    writeOnce(message, std::array<Arg, sizeof...(A)>{Arg(args)...});
  }
  template <class... A>
  static void LogException(const std::exception& exception, const Arg& message, const A&... args) {
    if (Instance().enabled()) writeException(exception, message, std::array<Arg, sizeof...(A)>{Arg(args)...});
  }
  template <class... A>
  static bool Assert(bool condition, const A&...) {  // writes nothing
    return condition;
  }

  template <class... A>
  static std::string Format(int level, const Arg& message, const A&... args) {  // the whole line; empty if off
    return Instance().enabled() ? lineOf(level, message, std::array<Arg, sizeof...(A)>{Arg(args)...}) : "";
  }

  bool enabled() const { return AppBuildConfig::IsDebugBuild() && enabled_; }
  bool IsValid() const { return enabled(); }
  void enabled(bool on) { enabled_ = on; }
  void SetFlag(int level, int flag);  // only for LOG_EXCEPTION; flags of other levels have no effect

  void Awake() override;

 private:
  template <class... A>
  static void writeIfEnabled(Level level, const Arg& message, const A&... args) {
    if (Instance().enabled()) write(level, message, std::array<Arg, sizeof...(A)>{Arg(args)...});
  }
  static std::string lineOf(int level, const Arg& message, std::span<const Arg> args);
  static void write(Level level, const Arg& message, std::span<const Arg> args);
  static void writeOnce(const Arg& message, std::span<const Arg> args);
  static void writeException(const std::exception& exception, const Arg& message, std::span<const Arg> args);
  static std::string tagged(Tag tag, std::string_view format);

  bool enabled_ = true;
  int exceptionFlags_ = FLAG_AUTO_FLUSH | FLAG_TO_ALL | FLAG_STACKTRACE;
};

// Shorter names for the same log. Texts are written as they are, including braces.
namespace GlogExtension {

inline void Log(const Arg& message) { GLog::Log("{0}", message); }
inline void Warning(const Arg& message) { GLog::LogWarning("{0}", message); }
inline void Error(const Arg& message) { GLog::LogError("{0}", message); }
inline void Exception(const std::exception& exception) { GLog::LogException(exception); }
inline void LogYellow(const Arg& message) { GLog::Log("<color=yellow>[>>] {0}</color>", message); }
inline void LogRed(const Arg& message) { GLog::Log("<color=red>[>>] {0}</color>", message); }
inline void LogGreen(const Arg& message) { GLog::Log("<color=green>[>>] {0}</color>", message); }
inline void LogBlue(const Arg& message) { GLog::Log("<color=blue>[>>] {0}</color>", message); }

}  // namespace GlogExtension

// Coloured lines on the console, in every build.
namespace Speaker {

void Log(const Arg& message);
void Warning(const Arg& message);
void Error(const Arg& message);
void Highlight(const Arg& message);
void Exception(const Arg& message);
void Exception(const std::exception& exception);

}  // namespace Speaker
}  // namespace game
