#include "game/data/rules/item_lists.h"

#include <algorithm>

#include "engine/base/strings.h"
#include "game/framework/glog.h"
#include "game/framework/numbers.h"

namespace game::GameUtils::Item {

std::vector<DropItemData> ToDropItemDataList(const std::vector<std::vector<int>>& groups) {
  std::vector<DropItemData> items;
  for (const std::vector<int>& group : groups) {
    if (group.size() >= 2) items.push_back({group[0], group[1]});
  }
  return items;
}

std::optional<DropItemData> ToDropItemData(std::string_view value) {
  const std::vector<std::string_view> parts = split(value, ',');
  int type, id, count;
  if (parts.size() == 3 && Utils::TryParseInt(parts[0], type) && Utils::TryParseInt(parts[1], id) &&
      Utils::TryParseInt(parts[2], count)) {
    return DropItemData{id, count};
  }
  GLog::LogError("GameUtils.ToDropItemData:[{0}] is error1.", value);
  return std::nullopt;
}

std::string ToString(const DropItemData& item) {
  return Utils::FormatString("{0},{1},{2}", item.DropType(), item.DropId, item.DropCount);
}

std::vector<DropItemData> ToCombineList(const std::vector<DropItemData>& items) {
  std::vector<DropItemData> combined;
  for (const DropItemData& item : items) {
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
