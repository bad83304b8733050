// The console.
//
// log() is for what the game has to say; report() for the engine's own lines, which a game can silence up to warnings.
// Both may be called from any thread. Lines are printed at once; the handlers of onLog hear them on the main thread.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/delegate.h"

namespace engine {

enum class Severity { Plain, Warning, Error, Exception };

void log(Severity severity, std::string_view text);
void logAsItStands(Severity severity, std::string_view text);  // for lines that say the time themselves: see logStamp()
void report(Severity severity, std::string_view text);
void reportOnce(Severity severity, std::string_view text);  // and never the same again

extern Calls<Severity, std::string> onLog;
void logFrom(Severity least);  // the engine's own lines below this are dropped; errors never are
void logOff();                 // all of the engine's lines but errors

// For the application: what stands before each line, and the moment at which lines of other threads reach the handlers.
void setLogStamp(std::string (*stamp)());
std::string logStamp();  // the time as the console shows it
void deliverLog();

}  // namespace engine
