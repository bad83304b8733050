// From slots to entities, for controllers and whoever else knows characters by their slot. Also links the health of
// some: what hurts one then hurts the others, such as a boss and his thrown head.
#pragma once

#include <map>
#include <vector>

namespace game {

class Battle;

class Go2Ecs {
 public:
  explicit Go2Ecs(Battle& battle) : battle_(battle) {}

  void DestroyEntityByGoIndex(int index);  // it dies as if it had been killed
  void SendAllAway();                      // all that fight; nobody has killed them

  // The health of index2 follows what index1 suffers. Slot 0 is nobody. Links go when a slot is given back.
  void LinkEntity2EntityHp(int index1, int index2);
  void UnLinkEntity2EntityHp(int index1, int index2);
  void UnLinkAll(int index);
  void TakeDamageEvent(int index, int value);

 private:
  Battle& battle_;
  std::map<int, std::vector<int>> links_;
};

}  // namespace game
