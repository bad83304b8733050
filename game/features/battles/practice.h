// Whom the newest chapter beats again and again knows it better each time: from the third defeat on each one makes him
// stronger there, so that bad luck alone holds nobody up for long.
#pragma once

namespace game {

struct PlayerAttributes;

int practiceIn(int chapter);  // percent of attack and health
void addPractice(PlayerAttributes& hero, int chapter);

}  // namespace game
