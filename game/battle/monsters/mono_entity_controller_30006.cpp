// A boss that follows the hero for a while and then rushes at him three times. One whose row names a weapon fires it
// at the end of each rush.
#include "game/battle/monsters/monster_controller.h"
#include "game/tables/entity.h"

namespace game {

namespace {

class MonoEntityController30006 : public MonsterController {
  enum { Walk = 1, Rush, Aim };

  int GetDefaultStateID() const override { return Walk; }

  void OnInit() override {
    std::function<void()> fire;
    if (row().ControllerParam.has("WeaponId")) {
      fire = [this, weapon = GetWeaponData("WeaponId")] { Scatter(weapon); };
    }
    AddFollow({.state = Walk,
               .seconds = {3, 5},
               .next =
                   [this] {
                     ChargeTimes = 3;
                     ChangeState(Aim);
                   },
               .animation = "Move"});
    AddCharge({.aim = Aim,
               .rush = Rush,
               .after = Walk,
               .creep = 0.2f,
               .speed = 3,
               .atEnd = fire,
               .aimAnimation = "Skill02_1",
               .rushAnimation = "Skill02_2"});
  }
};
const bool known = ClassHelper::registerClass<MonoEntityController, MonoEntityController30006>(30006);

}  // namespace

}  // namespace game
