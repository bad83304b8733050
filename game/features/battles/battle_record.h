// What the player's records keep of a battle: the data for resuming it if it is cut short, and its rewards.
//
// A battle that is won or lost is settled by its report, and only once. As soon as the outcome is decided, the report
// replaces the data for resuming. It is sent when the battle is over; if the game ends before that, the next start
// sends it. A player who leaves early gets nothing.
#pragma once

namespace game {

class Battle;
enum class EReviveType;
struct GameOverData;
struct GameStartData;

void RecordStart(const GameStartData& start);
void Record(Battle& battle);           // saves the battle as its waves begin, and when the hero is revived
void RecordRevival(EReviveType type);  // it is paid for: if the game ends now, the battle resumes with it
void Settle(const Battle& battle, GameOverData& over);
void GiveUp();            // on a battle that was cut short
void ReportLastBattle();  // from an earlier run, unless it is known to have arrived

}  // namespace game
