/*
 * Answers questions about a piece of equipment by looking up its id in the tables at each call;
 * the piece itself keeps no row. Where the row is missing, most answers are neutral values such as
 * 0, −1 or an empty list. The upgrade checks join the level limit from the tables, costs and
 * patterns from EquipManager and gold from VekGame::User(), so the user's record must be loaded
 * first.
 */
#include "game/data/equipment/equip_item.h"

#include <algorithm>

#include "game/data/equipment/equip_manager.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/framework/glog.h"
#include "game/framework/saturate.h"
#include "game/localisation/language_manager.h"
#include "game/protocol/common.pb.h"
#include "game/tables/equip.h"
#include "game/tables/item.h"

namespace game {

static const EquipCfgRow* rowOf(int equipId) { return CsvAssistant::GetEquipCfgCsv().GetRowByKey(equipId); }

EquipItemData::EquipItemData(const Proto::Common::EquipmentDto& dto)
    : UniqueId(std::to_string(dto.rowid())),
      RowId(dto.rowid()),
      EquipId(saturated<int>(dto.equipid())),
      Level(saturated<int>(dto.level())) {}

const EquipCfgRow* EquipItemData::CfgRow() const { return rowOf(EquipId); }
int EquipItemData::GetQuality() const { return EquipCfgUtil::GetQuality(EquipId); }
int EquipItemData::GetWearType() const { return EquipCfgUtil::GetWearType(EquipId); }
int EquipItemData::GetRank() const { return CfgRow() ? CfgRow()->rank : 0; }
int EquipItemData::GetUpgradeItemId() const { return CfgRow() ? CfgRow()->upgrade_item : 0; }
int EquipItemData::GetMaxLevel() const { return EquipCfgUtil::GetLevelLimit(EquipId); }
// The limit is applied last and is −1 for an id without a row, so the result is then −1 and not 1.
int EquipItemData::GetLevel() const { return std::min(std::max(Level, 1), GetMaxLevel()); }

// Level 1 gives the base value and each further level adds Upgrade: base 10 with Upgrade 3 at
// level 5 gives 10 + 3 * 4 = 22.
static int upgraded(const JsonObject& base, const char* stat, int level) {
  return base.has(stat) ? base.whole(stat) + base.whole("Upgrade") * (level - 1) : 0;
}

EquipItemData::Attributes EquipItemData::GetAttributes(int level) const {
  if (!CfgRow()) return {};
  const JsonObject& base = CfgRow()->attribute_value;
  return {upgraded(base, "Ap", level), upgraded(base, "MaxHp", level)};
}

std::vector<StatsItem> EquipItemData::GetBattleStats() const {
  if (!CfgRow()) return {};
  const JsonObject& base = CfgRow()->attribute_value;
  std::vector<StatsItem> stats;
  for (const auto& [stat, name] : {std::pair(StatsGroup::Ap, "Ap"), {StatsGroup::MaxHp, "MaxHp"}}) {
    // The base value decides, so a stat with base 0 is left out at any level.
    if (base.whole(name) > 0) stats.push_back({stat, float(upgraded(base, name, Level))});
  }
  const std::vector<StatsItem> plus = StatsGroup::JsonToStatsItems(CfgRow()->plus_value, true);
  stats.insert(stats.end(), plus.begin(), plus.end());
  return stats;
}

// The result is 1 if the piece can level up, 2 if there is no further level, and 3, 5 or 7 if
// coins, patterns or both are missing (1 | 3, 1 | 4, 1 | 3 | 4). Compare with eMaxLevel by
// equality, since 3 and 7 contain its bit. coinCost is also set when the player can't pay.
int EquipItemData::GetLevelUpState(int& coinCost) const {
  coinCost = 0;
  if (GetLevel() >= GetMaxLevel()) return eMaxLevel;
  const int coins = EquipManager::GetLevelUpCost(Level), patterns = EquipManager::GetLevelUpCostScroll(Level);
  if (coins < 0 || patterns < 0) return eMaxLevel;
  coinCost = coins;
  const EquipScrollOneInfo* scroll = EquipManager::Instance().TryGetScroll(GetUpgradeItemId());
  int state = eCanLevelUp;
  if (!scroll || scroll->Count < patterns) state |= eNotEnoughScroll;
  if (VekGame::User()->UserInfo.Gold < coins) state |= eNotEnoughCoin;
  return state;
}

bool EquipItemData::CanLevelUp() const {
  int coins;
  return GetLevelUpState(coins) == eCanLevelUp;
}

EquipItemData::QuickUpgrade EquipItemData::GetQuickUpgradeCount() const {
  const EquipScrollOneInfo* scroll = EquipManager::Instance().TryGetScroll(GetUpgradeItemId());
  QuickUpgrade sum;
  // Level 12 with limit 10 gives −2, and the loop below then doesn't run.
  if (scroll && Level > GetMaxLevel()) sum.levels = GetMaxLevel() - Level;
  while (scroll && Level + sum.levels < GetMaxLevel()) {
    const int coins = EquipManager::GetLevelUpCost(Level + sum.levels);
    const int scrolls = EquipManager::GetLevelUpCostScroll(Level + sum.levels);
    // Running sums are compared: with steps of 100, 200 and 300 coins, 350 gold and enough
    // patterns, the third step would need 600, so the result is 2 levels for 300 coins.
    if (coins < 0 || scrolls < 0 || VekGame::User()->UserInfo.Gold < sum.coins + coins ||
        scroll->Count < sum.scrolls + scrolls) {
      break;
    }
    sum = {sum.levels + 1, sum.coins + coins, sum.scrolls + scrolls};
  }
  return sum;
}

std::string EquipItemData::GetName() const { return CfgRow() ? say(CfgRow()->NameId) : ""; }
std::string EquipItemData::GetDesc() const { return CfgRow() ? say(CfgRow()->DescId) : ""; }
std::string EquipItemData::GetQualityName() const {
  return say(Utils::FormatString("Equip_Quality_{0}", GetQuality()));
}

namespace EquipCfgUtil {

int GetQuality(int equipId) {
  const EquipCfgRow* row = rowOf(equipId);
  // Without a row the last two digits serve: 10307 gives 7.
  return row ? row->quality : equipId % 100;
}

int GetWearType(int equipId) {
  if (equipId == 0) return -1;
  if (const EquipCfgRow* row = rowOf(equipId)) return row->part;
  GLog::LogError("EquipItemData.GetWearType. equipid:{0} not in EquipCfg.csv", equipId);
  return -1;
}

int GetLevelLimit(int equipId) {
  const EquipCfgRow* row = rowOf(equipId);
  const auto* quality = row ? CsvAssistant::GetEquipQualityCfgCsv().GetRowByKey(row->quality) : nullptr;
  // With −1, GetLevel also gives −1, so GetLevelUpState reports eMaxLevel.
  return quality ? quality->level_limit : -1;
}

bool IsEquip(int itemId) {
  const ItemRow* row = CsvAssistant::GetItemCsv().GetRowByKey(itemId);
  return row && ItemType(row->type) == ItemType::eEquip;
}

}  // namespace EquipCfgUtil

Colour EquipItemDataExpand::GetQualityColor(int quality) {
  const ColorQualityRow* row = CsvAssistant::GetColorQualityCsv().GetRowByKey(quality);
  const std::string text = row ? row->colorNum : "";
  const auto colour = parseColour(text);
  if (!colour) {
    GLog::LogError("EquipItemData EquipItemDataExpand quality:{0} colorStr:[{1}] TryParseHtmlString error.", quality,
                   text);
  }
  return colour.value_or(Colour());
}

// The table must list the qualities in rising order without gaps, since the result is one below
// the first row that doesn't list the rank: if rows 1 to 3 list it and row 4 doesn't, the result
// is 3, whatever later rows say.
int VornethOutside::EquipRules::GetMaxQualityByEquipId(int equipId) {
  const auto& qualities = CsvAssistant::GetEquipQualityCfgCsv().GetTable();
  const EquipCfgRow* row = rowOf(equipId);
  const int rank = row ? row->rank : -1;
  const auto reached = [&](const EquipQualityCfgRow& quality) {
    return std::find(quality.special_type.begin(), quality.special_type.end(), rank) != quality.special_type.end();
  };
  if (qualities.empty() || !reached(qualities.front())) {
    GLog::LogError("GetMaxQualityByEquipId equipId:{0} rank:{1} has no highest quality.", equipId, rank);
    return -1;
  }
  const auto first = std::find_if_not(qualities.begin(), qualities.end(), reached);  // the first quality that this rank
                                                                                     // doesn't reach
  return first == qualities.end() ? qualities.back().quality : first->quality - 1;
}

bool VornethOutside::EquipRules::IsMaxQuality(int equipId) {
  // When no highest quality is found the right side is −1, so any quality from 0 up counts as the
  // maximum.
  return EquipCfgUtil::GetQuality(equipId) >= GetMaxQualityByEquipId(equipId);
}

}  // namespace game
