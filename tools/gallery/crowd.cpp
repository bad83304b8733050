// A battle at its limits to walk through: ./play --gallery crowd. Most shots hit nothing, so that the crowd stays.

#include "engine/base/random.h"
#include "engine/scene/object.h"
#include "game/arena/battle_scene.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/systems/bullet_components.h"
#include "game/battle/util/math_vek.h"
#include "tools/gallery/gallery.h"
#include "tools/gallery/thumb.h"

namespace game {

namespace {

// Keeps a battle full of monsters, shots and pickups. created fills it before the first frame;
// frame then steers the hero, updates the battle and fills the gaps that the update left. New
// things appear around the hero's present position, so the crowd goes along on a walk. The three
// loops of fill share the counter next_ to take turns between kinds.
class CrowdPage final : public Component {
 protected:
  void created() override {
    thumb_ = &object().add<Thumb>();
    battle_.camera->StartFollow();
    battle_.player->SetInvincible(1e9f);
    fill();
  }
  void frame(float dt) override {
    if (dt <= 0) return;
    battle_.player->MoveInput = thumb_->way();
    battle_.Update(dt);
    fill();
  }

 private:
  vec2 around(float reach) { return battle_.player->Position + chance().inDisc() * reach; }

  void fill() {
    constexpr int monsters[] = {10101, 10102, 10102, 10103};
    // Ends only because each new character takes a place from the pool.
    while (battle_.go->PoolCount() > 0) {
      battle_.factory->CreateCharacterEntity(monsters[next_++ % 4], around(40), EntityBehaviourType::EnemyFollow);
    }
    constexpr struct { int weapon, bullet; } shots[] = {{10111, 20111}, {10351, 20351}, {10011, 20011}};
    constexpr int mostShots = 4096, oneHits = 100;  // oneHits: one shot of this many can hit
    size_t flying = 0;
    // Adds up the shots of all tables with this component once; the loop below then counts on by
    // itself.
    battle_.world.eachTable<CBulletTransformData>([&](auto bullets, auto) { flying += bullets.size(); });
    for (; flying < mostShots; ++flying) {
      const auto [weapon, bullet] = shots[next_++ % std::size(shots)];
      const vec2 way = MathVek::GetDirection(MathVek::RandomAngle());
      const ecs::Entity shot = battle_.factory->CreateBulletEntity(bullet, battle_.stats->CreateForPlayerWeapon(weapon),
                                                                   around(80), true, BulletParam_Straight{way});
      // next_ has already gone up here, so a shot can hit if it is now a multiple of 100: 40 or 41
      // of 4096 in a row.
      if (next_ % oneHits != 0) battle_.world.add<CBulletNoCollision>(shot);
    }
    constexpr size_t mostPickups = 20480;
    constexpr int pickups[] = {100, 100, 100, 101, 102, 103, 110, 120, 130};
    while (battle_.itemWorld.size() < mostPickups) {
      const size_t kind = next_++ % 200;
      // Of 200 pickups in a row, 9 go through the list and 191 take its first entry. So 100 comes
      // 194 times and the other six once each.
      battle_.factory->CreateItemEntity(around(80), pickups[kind < std::size(pickups) ? kind : 0]);
    }
  }

  BattleScene scene_;
  Battle battle_{{}, scene_};
  size_t next_ = 0;
  Ref<Thumb> thumb_;
};

void open(std::string) { create("Crowd").add<CrowdPage>(); }

AT_START(addPage({"crowd", "a battle at its limits, to walk through", open}));

}  // namespace
}  // namespace game
