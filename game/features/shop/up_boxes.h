// Parcels out of which some pieces come more often for a while. No server has any yet, so nobody fills UpBoxDataDic,
// and only developers see what is made for them: a section of the shop, an advert and the rates.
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
  std::string section;  // of the shop
  int box;              // its EquipmentBox row
};
const UpBoxKind& GetUpBoxKind(UpBoxType type);

struct UpBoxData {
  int PurpleRemain = 0, DivineRemain = 0;  // so many more at most until a purple piece, and until an heirloom
  int64_t StartTime = 0, EndTime = 0;      // in seconds
  std::vector<int> EquipIds;               // what comes more often
};

class UpBoxDataManager : public CInstance<UpBoxDataManager> {
 public:
  std::map<int, UpBoxData> UpBoxDataDic;  // by activity

  bool HasUpBox(int activity) const { return UpBoxDataDic.contains(activity); }
  int GetOpenUpBox(UpBoxType type) const;  // its activity; −1: none
  bool IsUpBoxOpen(UpBoxType type) const { return GetOpenUpBox(type) >= 0; }
  static UpBoxType GetType(int activity);
  void RemoveUpBox(int activity);

  std::vector<int> GetUpEquipIds(int activity) const;
  std::vector<EquipItemData> GetUpEquipItems(int activity) const;  // at their highest level, the last one first
  std::vector<float> GetUpRates(int activity) const;               // in percent, for each of them
  static std::vector<float> GetRates(int activity);                // of each quality, from green on
  static std::vector<int> GetDrawCosts(int activity);              // in diamonds, of one and of ten
};

}  // namespace game
