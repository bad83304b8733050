#include "game/battle/spawning/flush_control_monster.h"

#include <algorithm>

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/battle/systems/components.h"
#include "game/tables/mission.h"

namespace game {

void FlushTypeInterval::Update(float deltaTime) {
  _counter -= deltaTime;
  if (_counter > 0) return;
  _counter += _interval;
  Flush();
}

FlushControl_Monster::FlushControl_Monster(Battle& battle, const WaveRow& row, float lifeTime, int waveIndex)
    : Config(row), LifeTime(lifeTime), WaveIndex(waveIndex), battle_(battle) {
  addRing(row.CircleMonsterPool, 1, row.CircleRefreshTime, row.CircleRefreshType);
  addRing(row.CircleMonsterPool2, 2, row.CircleRefreshTime2, row.CircleRefreshType2);
}

void FlushControl_Monster::addRing(const std::vector<int>& ids, int group, int milliseconds,
                                   const std::vector<float>& sizes) {
  if (milliseconds == 0 || ids.empty() || sizes.size() != 4) return;
  rings_.push_back({ids, group, std::make_unique<FlushPosRectangle>(sizes)});
  const Ring* ring = &rings_.back();
  timers_.emplace_back(float(milliseconds) / 1000, [this, ring] { FlushCircle(*ring); });
}

void FlushControl_Monster::Init() {
  battle_.listener.Broadcast("InGame_Event_FlushNotice", Config.Notice, WaveIndex, Config.ID);
}

void FlushControl_Monster::Update(float deltaTime) {
  for (FlushTypeInterval& timer : timers_) timer.Update(deltaTime);
}

void FlushControl_Monster::IgnorePauseUpdate(float) {
  if (WaitFlushData.empty()) return;
  const FlushData batch = std::move(WaitFlushData.front());
  WaitFlushData.pop_front();
  battle_.factory->CreateCharacterEntities(batch.id, batch.positions, batch.type, batch.group);
}

// Fills the group up. The kinds share what is missing; the first one gets what doesn't divide.
void FlushControl_Monster::FlushCircle(const Ring& ring) {
  constexpr int mostAtOnce = 20;
  const int missing = battle_.waves->GetCreateCount(ring.group);
  if (missing < 1) return;
  const std::vector<vec2> positions = ring.shape->GetFlushPos(battle_.player->Position, missing, false);
  const int kinds = int(ring.ids.size()), each = missing / kinds;
  auto next = positions.begin();
  for (int kind = 0; kind < kinds; ++kind) {
    for (int left = kind == 0 ? missing - each * (kinds - 1) : each; left > 0;) {
      const int count = std::min(left, mostAtOnce);
      WaitFlushData.push_back(
          {ring.ids[size_t(kind)], {next, next + count}, EntityBehaviourType::EnemyFollow, ring.group});
      next += count;
      left -= count;
    }
  }
}

// Those of the wave who have to go with it: some as if killed, the others without a trace.
void FlushControl_Monster::DeInit() {
  const std::vector<int>& leaving = Config.RecycleMonster;
  if (leaving.empty()) return;
  battle_.world.each<CEntityEnemy, CId, CDestroy>(ecs::None<CDestroyDelay>{}, [&](CId& id, CDestroy& mark) {
    if (std::find(leaving.begin(), leaving.end(), id.EntityId) == leaving.end()) return;
    if (!Config.IsKillDrop) id.ComponentFlags |= ComponentFlags::CSystemKill;
    mark.Destroy = true;
  });
}

}  // namespace game
