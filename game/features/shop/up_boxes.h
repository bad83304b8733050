// Boxes in which some pieces are more likely for a while. No server offers any yet, so nothing fills UpBoxDataDic, and
// only developers see what belongs to them: a section of the shop, an advert and the rates.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "game/data/equipment/equip_item.h"
#include "game/framework/singleton.h"

namespace game {

enum class UpBoxType { eUpBox, eChristmasUpBox, eMonthlyUpBox };

struct UpBoxKind {
  std::vector<int> activities;
  std::string section;  // in the shop
  int box;              // row of EquipmentBox
};
const UpBoxKind& GetUpBoxKind(UpBoxType type);

struct UpBoxData {
  int PurpleRemain = 0, DivineRemain = 0;  // boxes until a purple piece and until an heirloom are certain
  int64_t StartTime = 0, EndTime = 0;      // in seconds
  std::vector<int> EquipIds;               // the pieces that are more likely
};

class UpBoxDataManager : public PlayersOwn<UpBoxDataManager> {
 public:
  std::map<int, UpBoxData> UpBoxDataDic;  // by activity id

  bool HasUpBox(int activity) const { return UpBoxDataDic.contains(activity); }
  int GetOpenUpBox(UpBoxType type) const;  // activity id; −1: none
  bool IsUpBoxOpen(UpBoxType type) const { return GetOpenUpBox(type) >= 0; }
  static UpBoxType GetType(int activity);
  void RemoveUpBox(int activity);

  std::vector<int> GetUpEquipIds(int activity) const;
  std::vector<EquipItemData> GetUpEquipItems(int activity) const;  // at their highest level, the last one first
  std::vector<float> GetUpRates(int activity) const;               // in percent, for each of these pieces
  static std::vector<float> GetRates(int activity);                // for each quality, from green on
  static std::vector<int> GetDrawCosts(int activity);              // in diamonds, for one and for ten
};

}  // namespace game
