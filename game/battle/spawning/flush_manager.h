// The waves of a mission, one after another. Their clock can be stopped; living bosses do that. The battle is won after
// the last wave, or earlier if its goal is met.
#pragma once

#include <array>
#include <deque>
#include <memory>
#include <string>

#include "game/battle/spawning/flush_control_exp.h"
#include "game/battle/spawning/flush_control_monster.h"
#include "game/battle/spawning/flush_host_manager.h"

namespace game {

class EntityGoData;

class FlushManager {
 public:
  explicit FlushManager(Battle& battle);

  void StartFlush();  // call it once; nothing appears before
  void Update(float deltaTime);
  bool SkipToBoss();  // starts the next wave with a boss at once; false if there is none

  // Seconds on the waves' clock; the same including its stops; the time at which the last wave begins.
  float CurrentTime = 0, RealTime = 0, TotalTime = 0;
  bool IsLastWave = false;
  int CurrentWaveId() const;  // 0: none
  bool GetStopFlushState() const { return stops_ > 0; }
  void SetStopFlushState(bool isStop) { stops_ += isStop ? 1 : -1; }

  // Groups 1 and 2 are topped up to what the wave asks for; group 0 is not counted.
  int GetCreateCount(int group) const { return monsterMax_[size_t(group)] - monsterAlive_[size_t(group)]; }
  void OnMonstersCreated(int group, int count) { monsterAlive_[size_t(group)] += count; }
  void OnMonsterDead(const EntityGoData& record);
  void OnBossesFallen();  // call it when no boss is left alive

  void AddBossIndex(const std::vector<int>& ids) {
    tgBossIndexes_.insert(tgBossIndexes_.end(), ids.begin(), ids.end());
  }
  std::string GetBossIndexes() const;  // "20103|20104": Entity rows of all bosses so far

  void CreateItem(int count);  // crates, where the mission has room for them, out of view
  FlushHostManager hosts;

 private:
  void SkipWavesBefore(int index);
  void StartNextControl();
  std::vector<vec2> CalculateAllBoxesPoints() const;

  Battle& battle_;
  std::deque<std::unique_ptr<FlushControl_Monster>> controls_;  // those to come
  std::unique_ptr<FlushControl_Monster> current_;
  std::optional<FlushControl_Exp> drops_;
  std::vector<int> tgBossIndexes_;
  float nextWaveTime_ = 0;
  bool started_ = false;
  int stops_ = 1;
  std::array<int, 3> monsterMax_{}, monsterAlive_{};
};

}  // namespace game
