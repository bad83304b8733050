/*
 * Answers questions about boxes with raised chances by joining two sources: UpBoxDataDic, which
 * holds the running activities and their pieces, and the tables of rates and costs. An activity id
 * leads to its type, the type to its UpBoxKind, and the box number in there to the table rows. The
 * functions that need only the tables are static and work without an entry in UpBoxDataDic.
 */
#include "game/features/shop/up_boxes.h"

#include <algorithm>

#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/glog.h"
#include "game/tables/constants.h"
#include "game/tables/equip.h"
#include "game/tables/shop.h"
#include "game/tables/stats.h"

namespace game {

// The type is used as an index, so the entries must stand in the order of UpBoxType: eMonthlyUpBox
// is 2 and gets the third. The first two share box 6, and so their rates and costs.
const UpBoxKind& GetUpBoxKind(UpBoxType type) {
  static const UpBoxKind kinds[] = {
      {{Const::ActivityID::UpBoxID}, std::string(Const::Shop::String_ShopEquipUpBoxPanel), 6},
      {{Const::ActivityID::ChristmasUpBox_A, Const::ActivityID::ChristmasUpBox_B, Const::ActivityID::ChristmasUpBox_C},
       std::string(Const::Shop::String_ShopChristmasEquipUpPanel),
       6},
      {{Const::ActivityID::MonthlyUpBoxID}, std::string(Const::Shop::String_ShopMonthlyUpBoxPanel), 7}};
  return kinds[size_t(type)];
}

// If several activities of a type are present, the first in the kind's list wins. Start and end
// times aren't looked at.
int UpBoxDataManager::GetOpenUpBox(UpBoxType type) const {
  for (const int activity : GetUpBoxKind(type).activities) {
    if (HasUpBox(activity)) return activity;
  }
  return -1;
}

UpBoxType UpBoxDataManager::GetType(int activity) {
  using enum UpBoxType;
  if (activity == Const::ActivityID::UpBoxID) return eUpBox;
  // Every other id counts as a Christmas box, even an unknown one.
  return activity == Const::ActivityID::MonthlyUpBoxID ? eMonthlyUpBox : eChristmasUpBox;
}

void UpBoxDataManager::RemoveUpBox(int activity) {
  UpBoxDataDic.erase(activity);
  EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateShopUI);
}

std::vector<int> UpBoxDataManager::GetUpEquipIds(int activity) const {
  // Looked up with find, because operator[] would add an empty entry that HasUpBox then reports as
  // a box.
  const auto box = UpBoxDataDic.find(activity);
  if (box != UpBoxDataDic.end()) return box->second.EquipIds;
  GLog::LogError("UpBoxDataDic Can Not Find KEY:{0}", activity);
  return {};
}

std::vector<EquipItemData> UpBoxDataManager::GetUpEquipItems(int activity) const {
  std::vector<EquipItemData> pieces;
  for (const int id : GetUpEquipIds(activity)) {
    EquipItemData& piece = pieces.emplace_back();
    piece.EquipId = id;
    piece.Level = EquipCfgUtil::GetLevelLimit(id);
  }
  std::ranges::reverse(pieces);
  return pieces;
}

std::vector<float> UpBoxDataManager::GetUpRates(int activity) const {
  const int box = GetUpBoxKind(GetType(activity)).box;
  std::vector<float> rates;
  for (const int id : GetUpEquipIds(activity)) {
    const auto& rows = CsvAssistant::GetRateCsv().GetTable();
    const auto row = std::ranges::find_if(rows, [=](const RateRow& r) { return r.type == box && r.equip_id == id; });
    // A piece without a row gets 0, so the rates stay in step with GetUpEquipIds. GetUpEquipItems
    // is reversed: of three pieces, its first belongs to the last rate.
    rates.push_back(row == rows.end() ? 0 : row->rate_display);
  }
  return rates;
}

std::vector<float> UpBoxDataManager::GetRates(int activity) {
  constexpr int Green = 2, Purple = 4;
  // Three sums, for the qualities 2 to 4; quality 3 is added at index 1.
  std::vector<float> rates(Purple - Green + 1);
  for (const RateRow& row : CsvAssistant::GetRateCsv().GetTable()) {
    const int quality = EquipCfgUtil::GetQuality(row.equip_id);
    if (row.type == GetUpBoxKind(GetType(activity)).box && quality >= Green && quality <= Purple) {
      rates[size_t(quality - Green)] += row.rate_display;
    }
  }
  return rates;
}

std::vector<int> UpBoxDataManager::GetDrawCosts(int activity) {
  const EquipmentBoxRow* box = CsvAssistant::GetEquipmentBoxCsv().GetRowByKey(GetUpBoxKind(GetType(activity)).box);
  return box ? std::vector{box->Single, box->Ten} : std::vector{0, 0};
}

}  // namespace game
