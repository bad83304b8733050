// Whom the newest chapter beats again and again knows it better each time: from the second defeat on each one makes him
// stronger there, and more so than the one before, so that the seventh try is the last. In chapters that he has cleared
// he knows his way: who goes back to one to grow should win there.
#pragma once

namespace game {

struct PlayerAttributes;

int practiceIn(int chapter);  // percent of attack and health
void addPractice(PlayerAttributes& hero, int chapter);

}  // namespace game
