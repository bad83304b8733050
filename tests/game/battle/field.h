// A quiet battlefield for tests: the hero stands in the middle of an open arena, unarmed, and no monsters come.
//
//   Field field;
//   const int onion = field.monster({3, 0});
//   field.shot({0, 0}, {1, 0});
//   field.play(0.5f);
//   EXPECT_EQ(field.hp(onion), 90);
//   EXPECT_EQ(field.seen("number"), "number 10 at 3 0\n");
//
// Change rows before the battle begins, which is at the first call that needs it: field.wave(10001).ID …
#pragma once

#include <memory>

#include "game/battle/actors/mono_entity_controller.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go2ecs.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/entities/item_manager.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/item_components.h"
#include "game/battle/weapons/weapon_manager.h"
#include "game/tables/drop.h"
#include "game/tables/entity.h"
#include "game/tables/mission.h"
#include "game/tables/weapon.h"

namespace game {

constexpr int First = 10001, Second = 10002, Boss = 20103;  // two waves, and a boss for them

class Field {
 public:
  // Plain numbers, independent of the game's balance.
  static constexpr int Hero = 10001;   // 100 health, attack 10, 0.1 a frame
  static constexpr int Onion = 10101;  // 100 health, attack 10, radius 0.5, weight 1; stands still
  static constexpr int Darts = 10111;  // one dart a second at the nearest enemy
  static constexpr int Dart = 20111;   // radius 0.5, 0.2 a frame, for a second; one hit

  Field();
  ~Field();

  EntityRow& entity(int id);
  BulletRow& bullet(int id);
  WeaponRow& weapon(int id);
  WaveRow& wave(int id);
  MissionRow& mission();
  BattleItemRow& item(int id);
  static JsonObject json(std::string_view text);  // for cells of rows
  GameStartData start;

  Battle& battle();  // begins it if necessary
  Battle* operator->() { return &battle(); }
  void frames(int count);
  void play(float seconds) { frames(int(std::lround(seconds * 60))); }
  BattleResume saved();  // a record with which it can resume

  // Returns the slot.
  int monster(vec2 at, int id = Onion, EntityBehaviourType type = EntityBehaviourType::EnemyFollow);
  ecs::Entity shot(vec2 from, vec2 way, int id = Dart, bool isHero = true);
  ecs::Entity fire(const BulletParam& launch, vec2 from = vec2(0), int id = Dart, bool isHero = true);

  // State of the character in a slot; components of any entity.
  bool alive(int slot);
  int64_t hp(int slot);
  vec2 at(int slot);
  template <class C>
  C* of(int slot) {
    return battle().world.find<C>(battle().go->GetData(slot)->Entity);
  }
  template <class C>
  C* of(ecs::Entity entity) {
    return battle().world.find<C>(entity);
  }
  template <class C>
  int count() {
    int found = 0;
    battle().world.each<C>([&](auto&&...) { ++found; });
    return found;
  }

  // Whether a warning lies there, or lay there a moment ago.
  bool warned(vec2 at) const;

  // What was shown and played since the last call, one line each. Only lines with this beginning.
  std::string seen(std::string_view beginning = "");

 private:
  class View;
  std::unique_ptr<View> view_;
  std::unique_ptr<Battle> battle_;
};

}  // namespace game
