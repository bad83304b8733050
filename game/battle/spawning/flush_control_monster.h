// One wave, as its row describes it: which monsters appear, how many at once, how often they are topped up.
//
// Each rule of a wave is a timer that does something whenever it fires, or a step in Init or DeInit.
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <vector>

#include "game/battle/spawning/flush_barrier.h"
#include "game/battle/spawning/flush_pos.h"
#include "game/battle/systems/components.h"

namespace game {

class Battle;
struct WaveRow;

class FlushTypeInterval {  // fires again and again, at most once per Update
 public:
  FlushTypeInterval(float interval, std::function<void()> flush)
      : interval_(interval), counter_(interval), flush_(std::move(flush)) {}
  void Update(float deltaTime);

 private:
  float interval_, counter_;
  std::function<void()> flush_;
};

class FlushControl_Monster {
 public:
  FlushControl_Monster(Battle& battle, const WaveRow& row, float lifeTime, int waveIndex);

  const WaveRow& Config;
  const float LifeTime;
  const int WaveIndex;

  void Init();
  void Update(float deltaTime);             // call it while the waves' clock runs
  void IgnorePauseUpdate(float deltaTime);  // call it in every frame
  void DeInit();

 private:
  struct Ring {  // has a counter of its own: group 1 or 2
    const std::vector<int>& ids;
    int group;
    std::unique_ptr<FlushPosBase> shape;
  };
  struct FlushData {
    int id;
    std::vector<vec2> positions;
    EntityBehaviourType type;
    int group;
  };
  void addRing(const std::vector<int>& ids, int group, int milliseconds, const std::vector<float>& sizes);
  void FlushCircle(const Ring& ring);
  void FlushPoint();
  void callElite();
  void callBosses();
  std::vector<int> chooseBosses() const;

  Battle& battle_;
  std::deque<Ring> rings_;
  std::vector<FlushTypeInterval> timers_;
  std::deque<FlushData> waitFlushData_;    // one batch a frame
  std::unique_ptr<FlushBarrier> barrier_;  // in a wave with bosses
};

}  // namespace game
