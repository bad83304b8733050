// The game server that comes with the game: a program of its own, which starts when it is first asked for and ends with
// the game. One that has died is started again, one that doesn't come up is tried again after longer and longer pauses.
// No frame waits for it; a headless run does, so that it repeats.
//
// What it keeps lies in "server" in the data folder, where no reset of the game reaches.
#pragma once

#include <string>

namespace game::LocalServer {

std::string address();  // "http://127.0.0.1:40123/"; empty while it isn't up
bool IsStarting();      // it may be soon
std::string signingText();
bool HasGoneBack();  // in this run: its database was damaged, and it has gone on with yesterday's
void stop();         // it starts anew when it is asked for again

}  // namespace game::LocalServer
