// Monsters whose fight is one act, written from top to bottom: see mono_entity_controller_30055.cpp.
//
// Fight() begins with the monster and never ends by itself. Up to its first wait it reads what it needs of its row: one
// that lacks something doesn't come at all. When the monster falls, its act is dropped where it stands.
#pragma once

#include "game/battle/actors/act.h"
#include "game/battle/monsters/monster_controller.h"

namespace game {

class ActingMonster : public MonsterController {
 protected:
  virtual Act Fight() = 0;

  Act Wait(float seconds);
  Act Follow(float seconds);  // walks to the hero

  // Aims at him for a moment, while a box shows the way and it creeps on; then it rushes straight ahead.
  struct Rush {
    float creep, speed;
    bool toArenaEdge = false;  // not only for the usual time
  };
  Act Charge(Rush rush);

  // Circles show where others are about to come: as many as there is room for, or all or none.
  Act Call(int entityId, std::vector<vec2> places, float seconds, bool oneByOne = false);
  std::vector<vec2> PlacesInArena(int count) const;

 private:
  enum { Fighting = 1 };
  int GetDefaultStateID() const override { return Fighting; }
  void OnInit() override;
  void OnUpdate(float deltaTime) override;

  Stage stage_;
  bool fell_ = false;
};

}  // namespace game
