/*
 * Turns the mission's wave table into a queue of controls and runs them one at a time against a
 * clock. The constructor fills the queue and skips what a resumed battle has behind it; StartFlush
 * lifts the initial stop, and Update then moves the clock and replaces a wave whose time is up.
 * Stops are counted, so the clock waits until each has been released. When the last wave ends, so
 * does the battle.
 */
#include "game/battle/spawning/flush_manager.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_go_data.h"
#include "game/battle/spawning/mission_goal.h"
#include "game/framework/glog.h"
#include "game/tables/mission.h"

namespace game {

FlushManager::FlushManager(Battle& battle) : battle_(battle) {
  const std::vector<int>& times = battle.mission.TimePart;
  const std::vector<int>& waves = battle.mission.WavePool;
  for (size_t i = 0; i < waves.size(); ++i) {
    const WaveRow* row = CsvAssistant::GetWaveCsv().GetRowByKey(waves[i]);
    if (!row) {
      GLog::LogError("Mission {0} names a wave that there is not: {1}", battle.mission.ID, waves[i]);
      continue;
    }
    // Start times {0, 60, 150} give waves of 60, 90 and 1 seconds: the last has no successor to
    // measure against.
    const int seconds = i + 1 < times.size() ? times[i + 1] - times[i] : 1;
    controls_.push_back(std::make_unique<FlushControl_Monster>(battle, *row, float(seconds), int(i)));
  }
  if (!times.empty()) TotalTime = float(*std::max_element(times.begin(), times.end()));
  SkipWavesBefore(battle.start.resume.Counters.WaveIndex);
}

int FlushManager::CurrentWaveId() const { return current_ ? current_->Config.ID : 0; }

std::string FlushManager::GetBossIndexes() const { return fmt::format("{}", fmt::join(tgBossIndexes_, "|")); }

void FlushManager::StartFlush() {
  // A repeat would take one more stop off the count and could cancel one that is still needed.
  if (started_) return;
  started_ = true;
  SetStopFlushState(false);
  if (!controls_.empty()) StartNextControl();
  WatchMissionGoal(battle_);
  drops_.emplace(battle_);
}

// With waves of 60, 90 and 1 seconds, index 2 moves the clock from 0 to 150. The last wave stays
// queued whatever the index.
void FlushManager::SkipWavesBefore(int index) {
  while (controls_.size() > 1 && controls_.front()->WaveIndex < index) {
    CurrentTime += controls_.front()->LifeTime;
    controls_.pop_front();
  }
  nextWaveTime_ = CurrentTime;
}

bool FlushManager::SkipToBoss() {
  const auto next = std::ranges::find_if(controls_, [](const auto& wave) { return !wave->Config.BossPool.empty(); });
  if (next == controls_.end()) return false;
  // Ends the current wave's time, so the next Update with a running clock replaces it by the boss
  // wave.
  CurrentTime = nextWaveTime_;
  SkipWavesBefore((*next)->WaveIndex);
  return true;
}

void FlushManager::StartNextControl() {
  current_ = std::move(controls_.front());
  controls_.pop_front();
  IsLastWave = controls_.empty();
  nextWaveTime_ += current_->LifeTime;
  const WaveRow& row = current_->Config;
  // monsterAlive_ is kept, so survivors of earlier waves count: with 30 asked for and 12 alive,
  // GetCreateCount gives 18.
  monsterMax_ = {0, row.CircleRefreshCount, row.CircleRefreshCount2};
  current_->Init();
  if (!row.ViewNumber.empty()) battle_.listener.Broadcast("InGame_Event_CameraSize", row.ViewNumber);
}

void FlushManager::Update(float deltaTime) {
  RealTime += deltaTime;
  if (!GetStopFlushState()) {
    CurrentTime += deltaTime;
    if (current_ && nextWaveTime_ < CurrentTime) {
      current_->DeInit();
      current_.reset();
      if (controls_.empty()) {
        SetStopFlushState(true);
        if (battle_.isInGame()) battle_.GameOver(true, false);  // unless the battle has just been lost
      } else {
        StartNextControl();
      }
    }
    if (current_) current_->Update(deltaTime);
    if (drops_) drops_->Update(deltaTime);
  }
  if (current_) current_->IgnorePauseUpdate(deltaTime);
  hosts.Update(battle_);
}

// The last wave ends with its bosses, so the battle is won, even by a hero who has just died.
void FlushManager::OnBossesFallen() {
  if (IsLastWave) nextWaveTime_ = CurrentTime;
}

void FlushManager::OnMonsterDead(const EntityGoData& record) { --monsterAlive_[size_t(record.CounterType)]; }

}  // namespace game
