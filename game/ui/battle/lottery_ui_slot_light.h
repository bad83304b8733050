// The lamps around the lucky dip. Odd and even ones light up in turn.
#pragma once

#include "engine/anim/clips.h"
#include "game/engine.h"

namespace game {

class LotteryUISlotLight : public Component {
 public:
  static void describe(Fields<LotteryUISlotLight>& f);
  void Show(bool on) { object().setActive(on); }

 protected:
  void enabled() override;
  void frame(float) override;

 private:
  void LightFlash();

  std::vector<Ref<Clips>> Lights;
  float _interval = 0.5f, timer_ = 0;  // seconds
  size_t lightIdx_ = 0;
};

}  // namespace game
