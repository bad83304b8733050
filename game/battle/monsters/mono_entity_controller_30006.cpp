// A boss that follows the hero for a while and then rushes at him three times.
#include "game/battle/monsters/monster_controller.h"

namespace game {

namespace {

class MonoEntityController30006 : public MonsterController {
  enum { Walk = 1, Rush, Aim };

  int GetDefaultStateID() const override { return Walk; }

  void OnInit() override {
    AddFollow({.state = Walk, .seconds = {3, 5}, .next = [this] {
                 ChargeTimes = 3;
                 ChangeState(Aim);
               }});
    AddCharge({.aim = Aim, .rush = Rush, .after = Walk, .creep = 0.2f, .speed = 3});
  }
};
const bool known = ClassHelper::registerClass<MonoEntityController, MonoEntityController30006>(30006);

}  // namespace

}  // namespace game
