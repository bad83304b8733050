// One piece of equipment that the player owns, and everything that follows from its row, its level and its place.
//
// An id is made of a family and a quality: the last two digits are the quality, so the next id is the same piece one
// quality better. Pieces whose id isn't in the table stay owned, but they give nothing and can't be shown.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/battle/stats/stats_group.h"
#include "game/data/rules/items.h"
#include "game/storage/record.h"

namespace Proto::Common {
class EquipmentDto;
}

namespace game {

struct EquipCfgRow;

enum WearType { eWeapon = 1, eCloth, eRing, eBelt, eHand, eShoe };
constexpr int WearPositions = 6;
constexpr int WearPosToType(int position) { return position + 1; }

// Either eCanLevelUp, combined with what is missing, or eMaxLevel alone.
enum EquipLevelUpState { eCanLevelUp = 1, eMaxLevel = 2, eNotEnoughCoin = 3, eNotEnoughScroll = 4 };

struct EquipItemData {
  std::string UniqueId;  // the row id as a text
  uint64_t RowId = 0;    // the server's id for this piece; 0: the server doesn't know it yet
  int EquipId = 0, Level = 1;
  int WearPos = -1;  // −1: not worn

  EquipItemData() = default;
  explicit EquipItemData(const Proto::Common::EquipmentDto& dto);

  const EquipCfgRow* CfgRow() const;
  int GetQuality() const;
  int GetWearType() const;
  int GetRank() const;
  int GetUpgradeItemId() const;  // the pattern that upgrades cost
  int GetMaxLevel() const;
  int GetLevel() const;  // clamped to the valid range
  bool IsWorn() const { return WearPos >= 0; }
  bool IsLocalEquip() const { return RowId == 0; }

  struct Attributes {
    int Ap = 0, MaxHp = 0;
    int Given() const { return Ap > 0 ? Ap : MaxHp; }  // each piece raises only one of them
  };
  Attributes GetAttributes() const { return GetAttributes(Level); }
  Attributes GetAttributes(int level) const;
  std::vector<StatsItem> GetBattleStats() const;

  // What the next level costs, and whether the player has it.
  int GetLevelUpState(int& coinCost) const;
  bool CanLevelUp() const;
  struct QuickUpgrade {
    int levels = 0, coins = 0, scrolls = 0;  // as many as the player can pay for at once; below 0: above the limit
  };
  QuickUpgrade GetQuickUpgradeCount() const;

  std::string GetName() const;  // in the player's language
  std::string GetDesc() const;
  std::string GetQualityName() const;

  static constexpr auto members = std::tuple(FIELDS(EquipItemData, UniqueId), Named{"RowID", &EquipItemData::RowId},
                                             Named{"EquipID", &EquipItemData::EquipId}, FIELDS(EquipItemData, Level));
};

// What the tables say about an id alone.
namespace EquipCfgUtil {

int GetQuality(int equipId);   // also for an id without a row
int GetWearType(int equipId);  // −1 without a row
int GetLevelLimit(int equipId);
bool IsEquip(int itemId);

}  // namespace EquipCfgUtil

namespace EquipItemDataExpand {
Colour GetQualityColor(int quality);
}

namespace VornethOutside::EquipRules {

int GetMaxQualityByEquipId(int equipId);  // the best quality that its rank reaches; −1 when there is none
bool IsMaxQuality(int equipId);

}  // namespace VornethOutside::EquipRules
}  // namespace game
