// Acts on entities for code that knows characters by their slot, such as controllers. Also links the health of
// characters: damage to one then hurts the other, as with a boss and its thrown head.
#pragma once

#include <map>
#include <vector>

namespace game {

class Battle;

class Go2Ecs {
 public:
  explicit Go2Ecs(Battle& battle) : battle_(battle) {}

  void DestroyEntityByGoIndex(int index);  // it dies as if it had been killed
  void SendAllAway();                      // all monsters, without counting as kills

  // Damage to index1 also hurts index2. Slot 0 means none. Links end when a slot is released.
  void LinkEntity2EntityHp(int index1, int index2);
  void UnLinkEntity2EntityHp(int index1, int index2);
  void UnLinkAll(int index);
  void TakeDamageEvent(int index, int value);

 private:
  Battle& battle_;
  std::map<int, std::vector<int>> links_;
};

}  // namespace game
