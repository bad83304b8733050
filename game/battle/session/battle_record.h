// What the player's records learn of a battle: where to go on when it is cut short, and what it has brought him.
#pragma once

namespace game {

class Battle;
struct GameOverData;
struct GameStartData;

void RecordStart(const GameStartData& start);
void Record(Battle& battle);  // from now on, as it goes
void Settle(const Battle& battle, GameOverData& over);

}  // namespace game
