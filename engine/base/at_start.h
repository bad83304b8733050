// AT_START(registerComponent<PausePanel>("PausePanel")); makes that call before main() begins, so that classes, script
// words and listeners can register themselves from their own file.
#pragma once

#define AT_START(...) [[maybe_unused]] const bool AT_START_NAME(__COUNTER__) = (static_cast<void>(__VA_ARGS__), true)
#define AT_START_NAME(number) AT_START_JOIN(number)
#define AT_START_JOIN(number) atStart##number
