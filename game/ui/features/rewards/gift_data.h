// Data for opening three panels: the details of a piece that the player doesn't own, a gift from which the player can
// choose one item, and the content of a chest.
//
//   UIManager::Instance().OpenUI(WindowID::ShopEquipDetailPanel, ShopEquipDetailArgs{.EquipId = 3010404});
#pragma once

#include <functional>

#include "game/data/item_data.h"
#include "game/engine.h"
#include "game/panels/currency_type.h"

namespace game {

enum class ShopEquipDetailMode { BuyEquip, Select, DetailOnly };
struct ShopEquipDetailArgs {  // a piece of equipment that the player doesn't own yet
  int EquipId = 0;
  ShopEquipDetailMode Mode = ShopEquipDetailMode::DetailOnly;
  std::function<void()> OnSelect, OnBuy;  // each one makes its button visible
  CurrencyType PriceCurrency = CurrencyType::Diamond;
  int Price = 0;
  bool SoldOut = false;
};

struct SelectGiftData {                     // a gift from which the player can choose one item
  int GiftId = 0;                           // a row of the SelectGift table
  std::function<void(int index)> OnSelect;  // empty: the player can only look at the items
  std::function<void()> OnClose;            // not called after a choice
};

struct ChapterBoxInfoArg {  // the content of a closed chest
  std::vector<DropItemData> Rewards;
  vec3 Position{0};       // position of the chest, in UI coordinates
  bool Clickable = true;  // a tap on an item explains it
};

}  // namespace game
