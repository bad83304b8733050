/*
 * Keeps a map of living bosses by slot, fed by the battle's EnemyCreated and EnemyKilled calls.
 * The map decides when boss music starts and stops and when the last wave is won, and
 * GetBossHpInfo sums it up for display.
 */
#include "game/battle/core/boss_tracker.h"

#include <algorithm>

#include "game/battle/core/battle.h"
#include "game/battle/core/dps_meter.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/framework/saturate.h"
#include "game/tables/entity.h"

namespace game {

BossTracker::BossTracker(Battle& battle) : battle_(battle) {
  battle.EnemyCreated += Delegate<int, const EntityStats&>::to<&BossTracker::OnEnemyCreated>(this);
  battle.EnemyKilled += Delegate<int, int, vec2>::to<&BossTracker::OnEnemyKilled>(this);
}

void BossTracker::OnEnemyCreated(int goIndex, const EntityStats& stats) {
  if (!CsvAssistant::GetEntityCsv().ContainBoss(stats.EntityId)) return;
  bosses_[goIndex] = {battle_.go->GetData(goIndex)->Config, saturated<int>(stats.MaxHp)};
  battle_.meter->TrackTarget(goIndex);
  battle_.waves->SetStopFlushState(true);
  if (bosses_.size() == 1) battle_.view.PlayBossMusic(true);
}

void BossTracker::OnEnemyKilled(int, int goIndex, vec2) {
  // EnemyKilled reports everyone who has ended, so a slot that is not in the map belongs to an
  // ordinary monster.
  if (bosses_.erase(goIndex) == 0) return;
  battle_.meter->UntrackTarget(goIndex);
  battle_.waves->SetStopFlushState(false);
  if (!bosses_.empty()) return;
  if (battle_.waves->IsLastWave && battle_.isInGame()) battle_.GameOver(true, false);  // before a choice can open
  battle_.view.PlayBossMusic(false);
  battle_.waves->OnBossesFallen();
}

std::optional<BossTracker::BossHpInfo> BossTracker::GetBossHpInfo() const {
  if (bosses_.empty()) return std::nullopt;
  int64_t total = 0, damage = 0;
  const EntityRow* named = nullptr;
  for (const auto& [slot, boss] : bosses_) {
    // A fallen boss leaves both sums. Two bosses of 1000 and 500 with 300 damage between them give
    // 1200 of 1500.
    total += boss.maxHp;
    damage += battle_.meter->GetTargetDamage(slot);
    if (!named || boss.row->ID > named->ID) named = boss.row;
  }
  const int64_t left = std::max(total - damage, int64_t(0));
  // A maximum of at least 1 lets callers divide by it.
  return BossHpInfo{saturated<int>(std::max(total, int64_t(1))), saturated<int>(left), named};
}

}  // namespace game
