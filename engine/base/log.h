// The console. "<color=red>…</color>", as in texts, colours part of a line if it is a terminal.
//
// log() is for messages of the game; report() for messages of the engine, which a game can silence up to warnings. Any
// thread may call both. Lines are printed at once; the handlers of onLog receive them on the main thread.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/delegate.h"

namespace engine {

enum class Severity { Plain, Warning, Error, Exception };

void log(Severity severity, std::string_view text);
void logAsItStands(Severity severity, std::string_view text);  // for lines with time (logStamp()) and severity
void report(Severity severity, std::string_view text);
void reportOnce(Severity severity, std::string_view text);  // each text only once

extern Calls<Severity, std::string> onLog;
void logFrom(Severity least);  // drops the engine's messages below this; errors always stay
void logOff();                 // drops all of the engine's messages except errors

// For the application: the prefix of each line, and the delivery of other threads' lines to the handlers.
void setLogStamp(std::string (*stamp)());
std::string logStamp();  // the time as shown in the console
void deliverLog();

}  // namespace engine
