// A player who plays his first battle: he sees what there is to see and moves his thumb.
//
// He looks up four times a second. Standing on a warning he leaves it by the shortest way. When somebody is close he
// runs where there is the most room. Otherwise he fetches what lies nearest; if nothing does, he goes to meet the
// nearest of them. In the first chapter he takes the first card that he is shown; later he has learned to prefer what
// makes a weapon better that he has.
//
// He stands for all beginners, so chapters are made for him, and he is not changed to win them.
#pragma once

#include <map>

#include "game/battle/core/battle.h"
#include "game/battle/core/battle_view.h"

namespace game {

class Beginner : public BattleView {
 public:
  void Sit(Battle& battle) { battle_ = &battle; }  // before its first frame
  void Play();                                     // before each frame

 private:
  struct Warning {
    vec2 at, half;  // a circle has only the first half
    float angle;
    double until;
    bool round;
  };
  int liking(int card) const;
  vec2 lookUp();
  vec2 wayOutOf(const Warning& warning, vec2 here) const;
  vec2 roomiestWay(vec2 here) const;

  FxHandle ShowArrival(vec2 at, float seconds) override { return ShowWarningCircle(at, 1, seconds); }
  FxHandle ShowWarningCircle(vec2 at, float size, float seconds) override;
  FxHandle ShowWarningBox(const WarningBox& box) override;
  void TurnWarningBox(FxHandle fx, vec2 at, float angle) override;
  void EndFx(FxHandle fx) override { warnings_.erase(fx); }
  void OpenSkillChoice() override;
  void OpenLottery(const LotteryPanelData& present) override;

  Battle* battle_ = nullptr;
  std::map<FxHandle, Warning> warnings_;
  FxHandle last_ = 0;
  struct Somebody {
    vec2 at;
    float radius;
  };
  std::vector<Somebody> others_;
  vec2 way_{0};
  double nextLook_ = 0;
};

}  // namespace game
