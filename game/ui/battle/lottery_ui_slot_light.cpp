#include "game/ui/battle/lottery_ui_slot_light.h"

#include "engine/app/frame.h"

namespace game {

AT_START(registerComponent<LotteryUISlotLight>("LotteryUISlotLight"));

void LotteryUISlotLight::describe(Fields<LotteryUISlotLight>& f) {
  f.need(FIELDS(LotteryUISlotLight, Lights)).value(FIELDS(LotteryUISlotLight, _interval));
}

void LotteryUISlotLight::enabled() {
  _lightIdx = 0;
  _timer = _interval;  // starts in the next frame, since the lamps are activated after this
}

void LotteryUISlotLight::LightFlash() {
  _timer = 0;
  for (size_t i = 0; i < Lights.size(); ++i) Lights[i]->play(i % 2 == _lightIdx ? "1" : "2");
  _lightIdx = 1 - _lightIdx;
}

void LotteryUISlotLight::frame(float) {
  _timer += now().realDt;
  if (_timer >= _interval) LightFlash();
}

}  // namespace game
