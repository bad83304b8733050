// What the player's records learn of a battle: where to go on when it is cut short, and what it has brought him.
//
// However a battle ends, it is settled by its report, and once. From the moment on in which all is decided the report
// stands in the record in place of the way back. When the battle is over it is sent; if the game doesn't live to see
// that, the next start sends it. Who leaves before that gets nothing, but how far he came counts.
#pragma once

namespace game {

class Battle;
enum class EReviveType;
struct GameOverData;
struct GameStartData;

void RecordStart(const GameStartData& start);
void Record(Battle& battle);           // from now on, as it goes
void RecordRevival(EReviveType type);  // paid for: if the game doesn't live to see the answer, he goes on from here
void Settle(const Battle& battle, GameOverData& over);
void GiveUp();            // a battle that was cut short
void ReportLastBattle();  // of an earlier run, if nobody knows yet that it has arrived

}  // namespace game
