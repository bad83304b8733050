// The game server that comes with the game. It is a separate program, which starts when it is first needed and ends
// with the game. If it has died it is started again; if it fails to start, the next tries come after growing pauses. No
// frame waits for it, except in runs without a window, which must be repeatable.
//
// Its data are in "server" in the data folder, and resetting the game doesn't touch them.
#pragma once

#include <string>

namespace game::LocalServer {

std::string address();  // "http://127.0.0.1:40123/"; empty while it isn't running
bool IsStarting();      // it is running, but has no address yet
std::string signingText();
bool HasGoneBack();  // in this run: its database was damaged, so it has restored yesterday's copy
void stop();         // the next call of address() starts it again

}  // namespace game::LocalServer
