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
  struct Total {
    int Ap = 0, MaxHp = 0;
  };
  static Total Now();
  void Show(const Total& total);

  Ref<Text> TextAttack, TextHp;
  Ref<Text> Gain;   // the flying number
  Ref<Group> Haze;  // fades it
  Total shown_;
};

}  // namespace game
