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

void SetTimeScale(float value);  // speed of time while it isn't paused; normally 1
float TimeScale();

}  // namespace game::GameDataHub

namespace game {

class PauseHold {  // pauses for as long as it lives
 public:
  PauseHold() { GameDataHub::SetPause(true); }
  ~PauseHold() { GameDataHub::SetPause(false); }
  PauseHold(const PauseHold&) = delete;
};

}  // namespace game
