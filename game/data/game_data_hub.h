// How fast game time passes, and whether it is paused.
//
// A panel that opens over a battle holds a pause and releases it when it closes. Time goes on after the last release.
//
//   std::optional<PauseHold> pause;
//   pause.emplace();
#pragma once

namespace game::GameDataHub {

void SetPause(bool pause);
bool IsPaused();
void ResetPause();  // drops all pauses that are held

void SetStill(bool still);       // stops time without a pause: IsPaused doesn't report it
void SetTimeScale(float value);  // speed of time while it isn't stopped; normally 1
float TimeScale();

}  // namespace game::GameDataHub

namespace game {

class PauseHold {  // pauses for as long as it lives
 public:
  PauseHold() { GameDataHub::SetPause(true); }
  ~PauseHold() { GameDataHub::SetPause(false); }
  PauseHold(const PauseHold&) = delete;
};

class TimeHold {  // stops time for as long as it lives, such as for a moment that deserves attention
 public:
  TimeHold() { GameDataHub::SetStill(true); }
  ~TimeHold() { GameDataHub::SetStill(false); }
  TimeHold(const TimeHold&) = delete;
};

}  // namespace game
