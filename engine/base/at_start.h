// AT_START(registerComponent<PausePanel>("PausePanel")); does so before main() begins: classes, script words and whoever
// wants to be told of something make themselves known from their own file.
#pragma once

#define AT_START(...) \
  [[maybe_unused]] const bool AT_START_NAME(__COUNTER__) = (static_cast<void>(__VA_ARGS__), true)
#define AT_START_NAME(number) AT_START_JOIN(number)
#define AT_START_JOIN(number) atStart##number
