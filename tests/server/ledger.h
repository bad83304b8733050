// What a player must own, by the tables alone.
#pragma once

#include <map>

#include "game/tables/csv_assistant.h"
#include "game/tables/mission.h"
#include "game/tables/stats.h"
#include "server/player.h"

namespace server {

struct Ledger {
  std::map<int, int64_t> owned{{Gold, 100}, {Sparks, 30}};
  int64_t level = 1, exp = 0;

  void add(int item, int64_t count) {
    if (item != Experience) {
      owned[item] += count;
      return;
    }
    // One payment can pass several levels, and what is left over counts towards the next: at a
    // price of 100, 130 leave 30. The rewards come from the level that was completed, hence the
    // row is taken before level grows. The table needs a row for the level reached.
    for (exp += count; exp >= CsvAssistant::GetLevelCsv().GetRowByKey(int(level))->exp;) {
      const LevelRow& row = *CsvAssistant::GetLevelCsv().GetRowByKey(int(level++));
      exp -= row.exp;
      add(row.Rewards);
    }
  }
  void add(const IntGroups& rewards) {
    for (const auto& reward : rewards) add(reward[0], reward[1]);
  }
  void pay(int item, int64_t count) { owned[item] -= count; }
};

}  // namespace server
