// How many of an item the player has, for the prices of all panels.
#include "game/data/rules/items.h"
#include "game/data/rules/player_rules.h"
#include "game/data/user_data.h"
#include "game/framework/vek_game.h"
#include "game/ui/framework/currency_type.h"
#include "game/ui/framework/ui_neighbours.h"

namespace game {

namespace {

int countOf(int itemId) {
  constexpr int Experience = 5;
  if (!VekGame::User()) return 0;
  if (itemId == Experience) return VekGame::User()->UserInfo.GetTotalExp();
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

const bool served = (uiNeighbours().countOf = countOf, true);

}  // namespace
}  // namespace game
