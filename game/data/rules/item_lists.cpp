/*
 * Converts the number lists found in table cells into DropItemData and merges such lists.
 * RewardsOf looks up a Reward row and hands its cells to ToDropItemDataList, which converts them
 * one by one. Malformed cells are logged and dropped, so one bad entry doesn't cost the player the
 * rest of a reward.
 */
#include "game/data/rules/item_lists.h"

#include <algorithm>

#include "engine/base/strings.h"
#include "game/framework/game_tools.h"
#include "game/framework/glog.h"
#include "game/framework/numbers.h"
#include "game/tables/item.h"

namespace game::GameUtils::Item {

// Exactly two numbers are accepted. A longer list is refused as well, rather than cut down to its
// first two.
std::optional<DropItemData> ToDropItemData(const std::vector<int>& pair) {
  if (pair.size() == 2) return DropItemData{pair[0], pair[1]};
  GLog::LogErrorOnce("GameUtils.ToDropItemData:[{0}] is null.", GameTools::Debug(pair));
  return std::nullopt;
}

std::vector<DropItemData> ToDropItemDataList(const std::vector<std::vector<int>>& groups) {
  std::vector<DropItemData> items;
  for (const std::vector<int>& group : groups) {
    // The result can be shorter than the input, so its indexes needn't match those of the groups.
    if (const auto item = ToDropItemData(group)) items.push_back(*item);
  }
  return items;
}

std::vector<DropItemData> RewardsOf(int id) {
  const RewardRow* row = CsvAssistant::GetRewardCsv().GetRowByKey(id);
  // A missing row gives the same empty list as a row without rewards; callers can't tell the two
  // apart.
  return row ? ToDropItemDataList(row->reward) : std::vector<DropItemData>();
}

std::optional<DropItemData> ToDropItemData(std::string_view value) {
  const std::vector<std::string_view> parts = split(value, ',');
  int type, id, count;
  const char* const wrong = value.empty()                          ? "null"
                            : parts.size() != 3                    ? "error1"
                            : !Utils::TryParseInt(parts[0], type)  ? "error:type"
                            : !Utils::TryParseInt(parts[1], id)    ? "error:id"
                            : !Utils::TryParseInt(parts[2], count) ? "error:count"
                                                                   : nullptr;
  if (!wrong) return DropItemData{id, count};
  GLog::LogError("GameUtils.ToDropItemData:[{0}] is {1}.", value, wrong);
  return std::nullopt;
}

std::string ToString(const DropItemData& item) {
  return Utils::FormatString("{0},{1},{2}", item.DropType(), item.DropId, item.DropCount);
}

std::vector<DropItemData> ToCombineList(const std::vector<DropItemData>& items) {
  std::vector<DropItemData> combined;
  for (const DropItemData& item : items) {
    // An item keeps the place where its id first appeared. The pairs (7, 2), (9, 1), (7, 3) become
    // (7, 5), (9, 1). The sums are made in copies, so the input stays unchanged.
    const auto same = std::ranges::find(combined, item.DropId, &DropItemData::DropId);
    if (same == combined.end()) {
      combined.push_back(item);
    } else {
      same->DropCount += item.DropCount;
    }
  }
  return combined;
}

}  // namespace game::GameUtils::Item
