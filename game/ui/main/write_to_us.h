// Lets the player write to the makers of the game.
//
// If this build has a host (`pages` in servers.json), a web page opens. Otherwise the player writes a letter here,
// which is kept in a file beside the saves: nothing is sent.
#pragma once

#include <string>
#include <string_view>

namespace game {

void WriteToUs();

void CopyText(std::string_view text);  // and tells the player

// A notice with a text that the player can copy.
void OfferToCopy(std::string title, const std::string& about, std::string text);

}  // namespace game
