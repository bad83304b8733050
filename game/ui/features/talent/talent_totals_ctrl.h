// The hero's attack and health at the top of the talent page. What a talent adds flies there, and the number grows.
#pragma once

#include "engine/text/text.h"
#include "game/engine.h"

namespace game {

class TalentTotalsCtrl : public Component {
 public:
  static void describe(Fields<TalentTotalsCtrl>& f);
  void Refresh();
  void PlayGain(std::string_view gain, vec3 from);  // a gain that raises neither of them only rises and fades

 private:
  static vec2 Now();  // attack and health
  void Show(vec2 total);
  void StopGain();
  void CountUp(const Ref<Text>& raised);

  Ref<Text> TextAttack, TextHp;
  Ref<Text> Gain;  // the flying number
  Ref<Group> Fade;
  vec2 total_{0}, shown_{0};
};

}  // namespace game
