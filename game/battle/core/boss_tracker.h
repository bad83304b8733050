// The bosses that are alive, and whose the stage is.
//
// As long as there is one the waves stand still, and his music plays. While the first one comes, and from the fall of
// the last one until the hero has his treasure, nobody else has the stage: no card, no magnet, and no present but his
// own. What comes due meanwhile comes later, and what lies out of reach beyond his fence is part of his treasure.
#pragma once

#include <map>
#include <optional>

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

class Battle;
struct EntityRow;
struct EntityStats;

class BossTracker {
 public:
  explicit BossTracker(Battle& battle);

  // Of his entrance: he is announced, then he shows himself, and only then he fights.
  static constexpr float AnnouncedSeconds = 1.8f, ShownSeconds = 1.4f;

  float GetStageLeft() const;      // seconds; 0: it is free
  bool IsTreasureFalling() const;  // it bounces still
  bool TakeTreasure();             // once, as soon as it lies there
  struct BossHpInfo {              // of all of them together
    int totalMaxHp, remainingHp;
    const EntityRow* row;  // whose name stands over it
    float feet, head;      // of the one furthest up the picture
  };
  static constexpr float Height = 3.2f, Width = 3.5f;  // of a boss as he is seen, times his scale
  std::optional<BossHpInfo> GetBossHpInfo() const;     // none when none is alive
  struct Area {
    vec2 low, high;
  };
  // That they all take up in the picture, also who is only announced, and the last one until his treasure is taken.
  std::optional<Area> GetArea() const;
  bool IsComing() const { return !bosses_.empty() && GetStageLeft() > 0; }

 private:
  struct BossEntry {
    const EntityRow* row;
    int maxHp;
  };
  void OnEnemyCreated(int goIndex, const EntityStats& stats);
  void OnEnemyKilled(int entityId, int goIndex, vec2 position);

  Battle& battle_;
  std::map<int, BossEntry> bosses_;  // by slot
  double stageUntil_ = 0;
  std::optional<Area> fallen_;
  std::optional<double> treasureAt_;  // until it has been taken
};

}  // namespace game
