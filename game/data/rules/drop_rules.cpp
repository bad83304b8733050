/*
 * Turns a fallen monster's drop groups into item ids, which are appended to the caller's list.
 * AddSpecialDrops works out what the mission still allows, dropByTimes repeats the groups that
 * often, and DrawDrop picks one weighted entry from a group. A gift that opens at once sends
 * DrawDrop into another group, so one draw can add several ids.
 */
#include "game/data/rules/drop_rules.h"

#include "engine/base/random.h"
#include "game/engine.h"
#include "game/framework/glog.h"
#include "game/framework/weight_random.h"
#include "game/tables/drop.h"
#include "game/tables/entity.h"
#include "game/tables/gift.h"
#include "game/tables/item.h"
#include "game/tables/mission.h"

namespace game::VornethOutside::DropRules {

// The fraction of `times` is the chance of one more pass over the groups.
static void dropByTimes(const std::vector<int>& groups, float times, int limit, std::vector<int>& drops) {
  // The limit is below zero if more has fallen than the mission allows. Returning here also lets
  // the loop test for exactly 0, since each draw lowers the limit by one at most.
  if (groups.empty() || limit <= 0) return;
  const auto whole = int(times);
  // With times = 2.25 there are two certain passes, and a third if the random number is below
  // 0.25.
  const int passes = whole + (chance().range(0, 1) < times - float(whole));
  for (int pass = 0; pass < passes; ++pass) {
    for (const int group : groups) {
      if (limit == 0) return;
      // A successful draw uses up one of the limit; a blank one costs nothing.
      limit -= DrawDrop(group, drops);
    }
  }
}

void AddSpecialDrops(const EntityRow& fallen, const MissionRow& mission, int equipsDropped, int scrollsDropped,
                     std::vector<int>& drops) {
  dropByTimes(fallen.Special_Drop_id_equip, mission.DropTimesEquip, mission.EquipLimit - equipsDropped, drops);
  dropByTimes(fallen.Special_Drop_id_scroll, mission.DropTimesScroll, mission.ScrollLimit - scrollsDropped, drops);
}

bool DrawDrop(int dropId, std::vector<int>& drops) {
  const DropRow* row = CsvAssistant::GetDropCsv().GetRowByKey(dropId);
  WeightRandom<> picker;
  // A missing row adds nothing to the picker and ends in the same error as an empty group. The
  // picker holds indexes into DropId, and entries with fewer than three numbers are left out
  // because all three are read below.
  for (int i = 0; row && i < int(row->DropId.size()); ++i) {
    if (row->DropId[size_t(i)].size() >= 3) picker.Add(i, row->DropId[size_t(i)][1]);
  }
  if (picker.IfEmpty()) {
    GLog::LogError("Drop group {0} has nothing to draw.", dropId);
    return false;
  }
  const std::vector<int>& drawn = row->DropId[size_t(picker.GetRandom())];  // item, weight, count
  // Item 0 is a blank: a regular result of the draw, so it isn't logged.
  if (drawn[0] == 0) return false;
  const ItemRow* item = CsvAssistant::GetItemCsv().GetRowByKey(drawn[0]);
  const RandomGiftRow* gift =
      item && item->useable == 1 ? CsvAssistant::GetRandomGiftCsv().GetRowByKey(drawn[0]) : nullptr;
  bool dropped = false;
  for (int count = drawn[2]; count > 0; --count) {
    if (gift) {
      // The |= always makes the draw, even if an earlier one has succeeded; a short-circuiting ||
      // would skip the rest. The gift groups in the tables must not lead back to themselves, or
      // this recursion wouldn't end.
      dropped |= DrawDrop(gift->reward, drops);
    } else {
      drops.push_back(drawn[0]);
      dropped = true;
    }
  }
  return dropped;
}

}  // namespace game::VornethOutside::DropRules
