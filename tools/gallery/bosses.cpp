// Shows each boss fighting in its arena for half a minute: ./play --gallery bosses. Add a row or controller number to
// see only that boss. The hero is invulnerable and walks by itself until you steer it.
#include "engine/scene/object.h"
#include "game/arena/battle_scene.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go2ecs.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/flush_barrier.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/glog.h"
#include "game/tables/entity.h"
#include "tools/gallery/gallery.h"
#include "tools/gallery/thumb.h"

namespace game {

namespace {

// Plays a queue of bosses in a single battle. open fills shown first and then creates the page,
// whose frame takes the next boss from it. In each round frame clears the arena, begin puts up a
// new barrier with one boss, and from then on the barrier and the battle are updated together.
std::vector<const EntityRow*> shown;

class BossesPage final : public Component {
 protected:
  void created() override {
    thumb_ = &object().add<Thumb>();
    battle_.camera->StartFollow();
    battle_.player->SetInvincible(1e9f);
  }

  void frame(float dt) override {
    constexpr float each = 30, falling = 4, turn = 50;  // seconds; degrees a second
    if (dt <= 0) return;
    left_ -= dt;
    // Clears on each frame of the last 4 seconds, so what appears meanwhile goes too. A round
    // lasts 34 seconds: 30 to fight and 4 to fall.
    if (left_ < falling) clear();
    // left_ starts at 0, so the first frame with time in it comes here, and barrier_ exists before
    // its Update below.
    if (left_ < 0) begin(*shown[next_++ % shown.size()]), left_ = each + falling;
    const vec2 way = thumb_->way();
    // Without a touch the direction turns a full circle in 7.2 seconds.
    battle_.player->MoveInput = way != vec2(0) ? way : MathVek::GetDirection(turn * float(battle_.time())) * 0.5f;
    barrier_->Update(dt);
    battle_.Update(dt);
  }

 private:
  void begin(const EntityRow& boss) {
    GLog::Log("{0} {1}, controller {2}", boss.ID, boss.Desc, boss.ControllerId);
    barrier_ = std::make_unique<FlushBarrier>(battle_, std::vector{&boss});
    // Comes after the new barrier, whose BossBornPos it needs.
    battle_.factory->CreateCharacterEntity(boss.ID, barrier_->BossBornPos, EntityBehaviourType::EnemyFollow);
  }
  void clear() {
    battle_.go->EachAlive([this](const EntityGoData& one) { battle_.go2ecs->DestroyEntityByGoIndex(one.Index); });
  }

  BattleScene scene_;
  // Built on scene_, so it is declared after it; members are destroyed in reverse order.
  Battle battle_{{}, scene_};
  std::unique_ptr<FlushBarrier> barrier_;
  size_t next_ = 0;
  float left_ = 0;
  Ref<Thumb> thumb_;
};

void open(std::string number) {
  for (const EntityRow& row : CsvAssistant::GetEntityCsv().GetTable()) {
    const bool asked = number.empty() || number == std::to_string(row.ID) || number == std::to_string(row.ControllerId);
    if (row.kind() == EntityKind::Boss && asked) shown.push_back(&row);
  }
  create("Bosses").add<BossesPage>();
}

AT_START(addPage({"bosses", "each boss in its arena; add a row or controller number to see only that boss", open}));

}  // namespace
}  // namespace game
