// Tracks the living bosses, and when they have the stage to themselves.
//
// While any boss is alive, the waves stand still and boss music plays. While the first one arrives, and from the death
// of the last one until its treasure is taken, nothing else may interrupt: no cards, no magnet, no other presents.
// Those are postponed, cards and presents also for the first seconds of the fight. Pickups out of reach beyond the
// boss's fence become part of its treasure.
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

  // A boss is announced, then shown, and only then does it fight.
  static constexpr float AnnouncedSeconds = 1.8f, ShownSeconds = 1.4f;

  float GetStageLeft() const;      // seconds until others may interrupt
  float GetClashLeft() const;      // seconds until cards and presents may interrupt the first clash with a boss
  bool IsTreasureFalling() const;  // still bouncing
  bool TakeTreasure();             // true once, when the treasure has come to rest
  struct BossHpInfo {              // of all bosses together
    int totalMaxHp, remainingHp;   // remainingHp doesn't rise when a boss heals
    const EntityRow* row;          // the boss named on the bar
    float feet, head;              // of the boss highest up in the picture
  };
  static constexpr float Height = 3.2f, Width = 3.5f;  // of a boss's picture at scale 1
  std::optional<BossHpInfo> GetBossHpInfo() const;     // none if no boss is alive
  struct Area {
    vec2 low, high;
  };
  // What all bosses cover in the picture, announced ones included. The last one counts until its treasure is taken.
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
  std::optional<double> treasureAt_;  // when it comes to rest; none once taken
};

}  // namespace game
