// What the player wants to tell those who made the game.
//
// Where this build has a host (`pages` in servers.json) that is a page of the web. Else he writes his letter here, and
// it is kept in a file beside his saves: nothing is sent anywhere.
#pragma once

#include <string>
#include <string_view>

namespace game {

void WriteToUs();

void CopyText(std::string_view text);  // and says so

// A notice with something that he may copy.
void OfferToCopy(std::string title, const std::string& about, std::string text);

}  // namespace game
