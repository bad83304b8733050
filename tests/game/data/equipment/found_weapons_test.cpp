// Every weapon that can be worn can also be found: in a battle, a box, a present or the shop.
#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/drop.h"
#include "game/tables/equip.h"
#include "game/tables/gift.h"
#include "game/tables/item.h"
#include "game/tables/shop.h"
#include "game/tables/stats.h"

using namespace game;

// Gathers what the drop, reward, gift, shop, rate and box tables give into one set, then looks up
// each weapon of the equipment table there. The content folder is a relative path, so the test has
// to run from the directory that holds build.
TEST(WornWeapons, CanBeFound) {
  setContentFolder("build/content");
  using namespace CsvAssistant;
  CsvAssistant::Step();
  // Dividing by 100 cuts off the last two digits: 3010402 becomes 30104, so finding one step of a
  // weapon counts for its other steps too.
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
    // A row without a weapon skill passes without being looked up.
    EXPECT_TRUE(piece.weapon_skill_id.empty() || found.contains(piece.id / 100)) << piece.name;
  }
}
