#include "game/ui/battle/lottery_ui_slot_light.h"

#include "engine/app/frame.h"

namespace game {

AT_START(registerComponent<LotteryUISlotLight>("LotteryUISlotLight"));

void LotteryUISlotLight::describe(Fields<LotteryUISlotLight>& f) {
  f.need(FIELDS(LotteryUISlotLight, Lights)).value(FIELDS(LotteryUISlotLight, _interval));
}

void LotteryUISlotLight::enabled() {
  lightIdx_ = 0;
  timer_ = _interval;  // starts in the next frame, since the lamps are activated after this
}

void LotteryUISlotLight::LightFlash() {
  timer_ = 0;
  for (size_t i = 0; i < Lights.size(); ++i) Lights[i]->play(i % 2 == lightIdx_ ? "1" : "2");
  lightIdx_ = 1 - lightIdx_;
}

void LotteryUISlotLight::frame(float) {
  timer_ += now().realDt;
  if (timer_ >= _interval) LightFlash();
}

}  // namespace game
