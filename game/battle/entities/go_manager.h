// All characters by slot: their bodies in plain arrays, one row for each slot, and their records.
//
// Slots are reused first in, first out. The hero always comes first and has slot 0, so 0 means none wherever a slot is
// optional.
#pragma once

#include <cstring>
#include <optional>
#include <vector>

#include "engine/ecs/slots.h"
#include "engine/nav/nav.h"
#include "game/battle/entities/entity_go_data.h"

namespace game {

class GoManager {
 public:
  static constexpr int MAX = 2048;
  explicit GoManager(Battle& battle);

  struct {  // the authoritative positions, which entities copy
    std::vector<vec2> at = std::vector<vec2>(MAX);
    std::vector<float> radius = std::vector<float>(MAX);
    std::vector<uint8_t> priority = std::vector<uint8_t>(MAX);  // larger ones give way
    std::vector<uint8_t> area = std::vector<uint8_t>(MAX);      // NavMeshAreas
    std::vector<uint8_t> on = std::vector<uint8_t>(MAX);        // off: neither moves nor blocks others
    std::vector<uint8_t> steered = std::vector<uint8_t>(MAX);   // by a controller
    std::vector<vec2> step = std::vector<vec2>(MAX);            // taken by the next KeepApart()
  } bodies;

  EntityGoData* TryPop(const EntityRow& config, vec2 pos);  // none when all are taken
  void Push(int index);                                     // twice does nothing
  EntityGoData* GetData(int index) {                        // none outside the slots
    return index >= 0 && index < MAX ? &records_[size_t(index)] : nullptr;
  }
  const EntityGoData* GetData(int index) const { return const_cast<GoManager*>(this)->GetData(index); }
  int PoolCount() const { return free_.free(); }

  EntityGoData& PlayerData() { return records_[0]; }
  int EnemyCount = 0;
  std::optional<vec2> NearestEnemyPos;        // to the hero
  vec2 GetNearestDirection() const;           // from the hero to there
  std::vector<int> GetEnemiesInView() const;  // slots of those that can be aimed at
  std::vector<int> DestroyQueue;              // slots released since SDestroyWithEntity last ran

  // Moves a body as far as ground and edges allow. Does nothing if the body is off.
  void DoNavAgentMove(int index, vec2 offset);
  void KeepApart();  // moves all bodies by their steps, then makes room between them

  template <class F>
  void EachAlive(F&& call) {  // leaves out characters created meanwhile
    for (int index = 0, end = used_; index < end; ++index) {
      if (records_[size_t(index)].IsAlive) call(records_[size_t(index)]);
    }
  }
  template <class F>
  void EachSteered(F&& call) {  // the same for those with a controller, which are few
    const uint8_t* all = bodies.steered.data();
    const auto end = size_t(used_);
    const auto next = [=](size_t from) {
      const void* found = std::memchr(all + from, true, end - from);
      return found ? size_t(static_cast<const uint8_t*>(found) - all) : end;
    };
    for (size_t index = next(0); index < end; index = next(index + 1)) {
      if (records_[index].Controller) call(records_[index]);
    }
  }

 private:
  Battle& battle_;
  std::vector<EntityGoData> records_;
  ecs::Slots free_{0, MAX};
  int used_ = 0;  // slots from here on have never been taken
};

}  // namespace game
