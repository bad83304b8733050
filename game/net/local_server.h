// The game server that comes with the game: a program of its own, which starts when it is first asked for and ends with
// the game; one that has died is started again. What it keeps lies in "server" in the data folder, where no reset of
// the game reaches.
#pragma once

#include <string>

namespace game::LocalServer {

std::string address();  // "http://127.0.0.1:40123/"; empty when it does not come up, which is logged
std::string signingText();
void stop();  // it starts anew when it is asked for again

}  // namespace game::LocalServer
