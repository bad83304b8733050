// Letters from the garden's inhabitants, after some chapters and after a long absence.
//
// Their texts are in the `Language` table: a key for the title, and the same key with "Text" appended for the body.
#include "server/mail.h"
#include "server/rules.h"
#include "server/server.h"

namespace server {

// Adds as much gold as a lost battle pays.
static void write(Player& player, const std::string& letter) {
  sendMail(player.server, player.id, letter, letter + "Text", {{Gold, finishGold(player) / 2}});
}

void writeAfterVictory(Player& player) {
  const std::map<int64_t, const char*> letters = {
      {1, "Letter_Moths"}, {3, "Letter_Scarecrow"}, {6, "Letter_Snail"}, {9, "Letter_Owl"}, {12, "Letter_Lamps"}};
  const auto letter = letters.find(player[Chapter]);
  if (letter != letters.end()) write(player, letter->second);
}

void writeAfterAbsence(Player& player) {
  const bool knowsThePost = player[Chapter] > 1;
  if (knowsThePost) write(player, "Letter_Away");
}

}  // namespace server
