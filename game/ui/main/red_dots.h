// The red dots of the main screen and their meaning. A dot is visible as long as something waits for the player. The
// pages behind them mark the same things individually.
#pragma once

#include <string_view>
#include <vector>

namespace game {

struct RedDot {
  std::string_view on;  // the tab, icon or button with the dot
  int (*count)();       // the number of things; if they can't be counted, any number other than 0
};
extern const std::vector<RedDot> redDots;

int waitingBehind(std::string_view on);  // 0: the dot is hidden, or doesn't exist

}  // namespace game
