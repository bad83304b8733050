// The red dots of the main screen and what each stands for: it is lit as long as that waits for the player, and goes
// out with it. The pages behind them mark the same things one by one.
#pragma once

#include <string_view>
#include <vector>

namespace game {

struct RedDot {
  std::string_view on;  // the tab, icon or button that bears it
  int (*count)();       // of what waits; where that can't be counted, any other number than 0
};
extern const std::vector<RedDot> redDots;

int waitingBehind(std::string_view on);  // 0: its dot is out, or it never has one

}  // namespace game
