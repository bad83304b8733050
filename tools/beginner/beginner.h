// A simulated beginner. It sees the screen and moves its thumb.
//
// It looks up four times a second. If it stands on a warning, it leaves by the shortest way. If a monster is close, it
// runs where there is the most room. Otherwise it fetches the nearest pickup, or walks towards the nearest monster if
// there is none. In the first chapter it takes the first card on offer; later it prefers cards that improve a weapon
// that it has.
//
// It represents all beginners: chapters are balanced for it, so don't change it to make it win.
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
    vec2 at, half;  // a circle only uses half.x
    float angle;
    double until;
    bool round;
  };
  int liking(int card) const;
  vec2 lookUp();
  vec2 wayOutOf(const Warning& warning, vec2 here) const;
  vec2 roomiestWay(vec2 here) const;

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
