// Tells panels what the player owns and earns.
#include "game/data/rules/hang_up.h"
#include "game/data/rules/items.h"
#include "game/data/rules/player_rules.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/features/tasks/carnival_manager.h"
#include "game/panels/currency_type.h"
#include "game/panels/ui_neighbours.h"
#include "game/tables/constants.h"
#include "game/tables/talent.h"

namespace game {

namespace {

// Experience and active points have their own sources and are tested before the number is read as
// a currency. Whatever is no currency either is counted as an ordinary item. Without a user the
// result is 0, so panels can ask before the data is loaded.
int countOf(int itemId) {
  if (!VekGame::User()) return 0;
  if (itemId == Constant::ItemExpId) return VekGame::User()->UserInfo.GetTotalExp();
  if (itemId == Constant::ItemActivePointId) return CarnivalManager::Instance().ActivePoints;
  switch (CurrencyType(itemId)) {
    case CurrencyType::Diamond:
      return VornethOutside::Currency::GetDiamond();
    case CurrencyType::Gold:
      return VornethOutside::Currency::GetGold();
    case CurrencyType::Power:
      return VornethOutside::Currency::GetPower();
    default:
      return VornethOutside::ItemRules::GetCount(itemId);
  }
}

// Only experience and gold are earned by the hour; other items give 0, and so does a missing
// configuration row.
float hourlyEarnings(int itemId) {
  const OfflineEarnCfgRow* row = HangUpManager::Instance().GetOfflineConfigRow();
  if (!row) return 0;
  return itemId == Constant::ItemExpId    ? float(row->hour_exp)
         : itemId == Constant::ItemGoldId ? float(row->hour_gold)
                                          : 0;
}

// Hands both functions to the panels at startup, so they can call them without depending on this
// code.
AT_START(uiNeighbours().countOf = countOf, uiNeighbours().hourlyEarnings = hourlyEarnings);

}  // namespace
}  // namespace game
