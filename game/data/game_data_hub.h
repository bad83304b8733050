// How fast time goes, and whether it stands still.
//
// Whoever opens something over a battle holds a pause and releases it when he closes: time goes on with the last one.
//
//   std::optional<PauseHold> pause;
//   pause.emplace();
#pragma once

namespace game::GameDataHub {

void SetPause(bool pause);
bool IsPaused();
void ResetPause();  // drops all that are held

void SetStill(bool still);       // time stands, but nobody has paused it: IsPaused doesn't tell
void SetTimeScale(float value);  // how fast time goes while it does; 1 as a rule
float TimeScale();

}  // namespace game::GameDataHub

namespace game {

class PauseHold {  // the same for as long as it lives
 public:
  PauseHold() { GameDataHub::SetPause(true); }
  ~PauseHold() { GameDataHub::SetPause(false); }
  PauseHold(const PauseHold&) = delete;
};

class TimeHold {  // time stands still for as long as it lives, such as for a blink in which something great happens
 public:
  TimeHold() { GameDataHub::SetStill(true); }
  ~TimeHold() { GameDataHub::SetStill(false); }
  TimeHold(const TimeHold&) = delete;
};

}  // namespace game
