/*
 * Feeds a store of souls with one server message after another and compares its content after
 * each. The store is kept throughout, so every case builds on those before it.
 */
#include "game/spare/equip_soul.h"

#include <gtest/gtest.h>

#include "game/protocol/common.pb.h"
#include "game/tables/constants.h"

using namespace game;

TEST(EquipSouls, AreReplacedAndTakenAwayByWhatTheServerTells) {
  constexpr int First = Const::Equip::EquipSoulStartId, Last = Const::Equip::EquipSoulEndId;
  // The first and last ids of the range are accepted and the one after it is ignored. A count of 0
  // takes row 7 away again.
  const struct {
    uint64_t row;
    int item, count;
    const char* owned;  // afterwards
  } cases[] = {{7, First, 3, "7:3 "}, {8, Last, 1, "7:3 8:1 "}, {9, Last + 1, 5, "7:3 8:1 "}, {7, First, 0, "8:1 "}};
  EquipSoulInfo souls;
  for (const auto& c : cases) {
    Repeated<Proto::Common::ItemDto> told;
    told.Add()->set_rowid(c.row);
    told[0].set_itemid(uint32_t(c.item));
    told[0].set_count(uint32_t(c.count));
    souls.UpdateByResponseEquipSoul(told);
    std::string owned;
    // Goes by way of JSON and back, so the saved form is checked along with the store. Its keys
    // are the row ids as text.
    for (const auto& [row, soul] : FromJson<EquipSoulInfo>(ToJson(souls)).EquipSoulDic) {
      owned += row + ":" + std::to_string(soul.Count) + " ";
    }
    EXPECT_EQ(owned, c.owned) << c.row;
  }
}
