#include "game/ui/features/equip/stitches.h"

#include <algorithm>

#include "game/sound/sound_manager.h"
#include "game/tables/constants.h"

namespace game {

namespace {

constexpr int Steps = 8;  // the number of sounds, and of steps shown at most
constexpr float Arrival = 0.32f, FromStepToStep = 0.07f;

AT_START(registerComponent<StitchesCtrl>("StitchesCtrl"));

void play(int sound) { SoundManager::Instance().PlayUI(sound); }

}  // namespace

void StitchesCtrl::Sew(int before, int after, Show show) {
  Stop();
  object().get<Clips>()->play("Sew");
  show(before);
  const int more = after - before, steps = std::min(more, Steps);
  Sequence count = sequences_.Get();
  for (int step = 1; step <= steps; ++step) {
    const int level = before + more * step / steps;
    // The notes rise from step to step, and also from one single upgrade to the next.
    const int note = steps == 1 ? (after - 2) % Steps : step - 1;
    count.insertCall(Arrival + FromStepToStep * float(step - 1), Delegate<>::with(this, [=] {
                       show(level);
                       play(Const::Sound::Equip_Stitch + note);
                     }));
  }
  if (steps > 2) {
    count.insertCall(Arrival + FromStepToStep * float(steps),
                     Delegate<>::with(this, [] { play(Const::Sound::Equip_Sewn); }));
  }
  count.real();
}

}  // namespace game
