// Weapons to wear come and go with what the battle can do: one without a class of its own would leave the hero with his
// darts, so nobody may find it. When its class is there, its rows go back into the tables below.
#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "game/battle/weapons/weapon_manager.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/drop.h"
#include "game/tables/equip.h"
#include "game/tables/gift.h"
#include "game/tables/item.h"
#include "game/tables/shop.h"
#include "game/tables/stats.h"
#include "game/tables/weapon.h"

using namespace game;
using namespace game::CsvAssistant;

TEST(WornWeapons, AreFoundWhenOneCanFightWithThem) {
  setContentFolder("build/content");
  Step();
  std::set<int> found;  // families: ids without their step
  const auto add = [&](const IntGroups& items) {
    for (const std::vector<int>& item : items) found.insert(item[0] / 100);
  };
  for (const DropRow& row : GetDropCsv().GetTable()) add(row.DropId);
  for (const RewardRow& row : GetRewardCsv().GetTable()) add(row.reward);
  for (const SelectGiftRow& row : GetSelectGiftCsv().GetTable()) add(row.reward);
  for (const ShopDailyStoreRow& row : GetShopDailyStoreCsv().GetTable()) add(row.ItemID);
  for (const RateRow& row : GetRateCsv().GetTable()) found.insert(row.equip_id / 100);
  for (const EquipmentBoxRow& row : GetEquipmentBoxCsv().GetTable()) {
    for (const int piece : row.UpEquipsID) found.insert(piece / 100);
  }
  for (const EquipCfgRow& piece : GetEquipCfgCsv().GetTable()) {
    for (const int weapon : piece.weapon_skill_id) {
      EXPECT_EQ(found.contains(piece.id / 100), WeaponManager::CanBeUsed(*GetWeaponCsv().GetRowByKey(weapon)))
          << piece.name;
    }
  }
}
