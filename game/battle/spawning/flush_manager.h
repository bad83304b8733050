// The waves of a mission, one after the other. Their clock stands still while anybody holds it, as living bosses do.
// After the last wave the battle is won, unless its goal was met before.
#pragma once

#include <array>
#include <deque>
#include <memory>
#include <span>
#include <string>

#include "game/battle/core/battle_module.h"
#include "game/battle/core/battle_resume.h"
#include "game/battle/spawning/flush_control_exp.h"
#include "game/battle/spawning/flush_control_monster.h"
#include "game/battle/spawning/flush_host_manager.h"

namespace game {

class EntityGoData;

class FlushManager : public BattleModule {
 public:
  explicit FlushManager(Battle& battle);

  void StartFlush();  // once; until then nothing comes
  void Update(float deltaTime);
  void OnEntered() override;  // where a battle goes on, all are there at once
  void SaveResume(BattleResume& saved) const override;
  bool SkipToBoss();  // the next wave with one begins at once; false when none is to come

  // Seconds of their clock, the same with those that it stood still, and when the last one begins.
  float CurrentTime = 0, RealTime = 0, TotalTime = 0;
  bool IsLastWave = false;
  int CurrentWaveId() const;  // 0: none
  std::span<const FlushControl_Monster::Marcher> Coming() const {
    if (!current_) return {};
    return current_->Coming;
  }
  bool GetStopFlushState() const { return stops_ > 0; }
  void SetStopFlushState(bool isStop) { stops_ += isStop ? 1 : -1; }

  // Groups 1 and 2 are topped up to what the wave asks for; group 0 is not counted.
  int GetCreateCount(int group) const { return monsterMax_[size_t(group)] - monsterAlive_[size_t(group)]; }
  void OnMonstersCreated(int group, int count) { monsterAlive_[size_t(group)] += count; }
  void OnMonsterDead(const EntityGoData& record);
  void OnBossesFallen();  // all that there were

  void AddBossIndex(const std::vector<int>& ids) {
    tgBossIndexes_.insert(tgBossIndexes_.end(), ids.begin(), ids.end());
  }
  int LastBoss() const { return tgBossIndexes_.empty() ? 0 : tgBossIndexes_.back(); }
  std::string GetBossIndexes() const;  // "20103|20104": Entity rows of all that have come so far

  void CreateItem(int count);  // crates, where the mission has room for them and nobody is looking
  bool IsCrateInSight() const;
  FlushHostManager hosts;

 private:
  void SkipWavesBefore(int index);
  void StartNextControl(const std::optional<BattleResumeField>& before = {});
  bool IsBossNext() const;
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
