#include "game/battle/core/boss_tracker.h"

#include "game/battle/core/battle.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/tables/entity.h"

namespace game {

BossTracker::BossTracker(Battle& battle) : battle_(battle) {
  battle.EnemyCreated += Delegate<int, const EntityStats&>::to<&BossTracker::OnEnemyCreated>(this);
  battle.EnemyKilled += Delegate<int, int, vec2>::to<&BossTracker::OnEnemyKilled>(this);
}

void BossTracker::OnEnemyCreated(int goIndex, const EntityStats& stats) {
  if (!CsvAssistant::GetEntityCsv().ContainBoss(stats.EntityId)) return;
  bosses_.push_back(goIndex);
  hold(true);
}

void BossTracker::OnEnemyKilled(int, int goIndex, vec2) {
  if (std::erase(bosses_, goIndex) > 0) hold(false);
}

// Others may hold the waves too.
void BossTracker::hold(bool on) {
  const bool wasStopped = battle_.waves->GetStopFlushState();
  battle_.waves->SetStopFlushState(on);
  if (battle_.waves->GetStopFlushState() != wasStopped) battle_.view.SetBossMusic(on);
}

std::optional<BossHpInfo> BossTracker::GetBossHpInfo() const {
  if (bosses_.empty()) return std::nullopt;
  BossHpInfo all;
  for (const int slot : bosses_) {
    const EntityGoData& boss = *battle_.go->GetData(slot);
    all.totalMaxHp += battle_.world.find<CEntityProperty>(boss.Entity)->EntityStats.MaxHp;
    all.remainingHp += std::max(battle_.world.find<CHp>(boss.Entity)->Value, int64_t(0));
    if (!all.row || boss.Config->ID > all.row->ID) all.row = boss.Config;
  }
  return all;
}

}  // namespace game
