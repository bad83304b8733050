// What is opened with them: the details of a piece that the player doesn't own, a gift of which he may choose one, and
// what is in a chest.
//
//   UIManager::Instance().OpenUI(WindowID::ShopEquipDetailPanel, ShopEquipDetailArgs{.EquipId = 3010404});
#pragma once

#include <functional>

#include "game/data/item_data.h"
#include "game/engine.h"
#include "game/panels/currency_type.h"

namespace game {

enum class ShopEquipDetailMode { BuyEquip, Select, DetailOnly };
struct ShopEquipDetailArgs {  // a piece of equipment that the player doesn't own, or not yet
  int EquipId = 0;
  ShopEquipDetailMode Mode = ShopEquipDetailMode::DetailOnly;
  std::function<void()> OnSelect, OnBuy;  // each brings its button
  CurrencyType PriceCurrency = CurrencyType::Diamond;
  int Price = 0;
  bool SoldOut = false;
};

struct SelectGiftData {                     // a gift of which the player may choose one
  int GiftId = 0;                           // a row of the SelectGift table
  std::function<void(int index)> OnSelect;  // none: he may only look
  std::function<void()> OnClose;            // not after a choice
};

struct ChapterBoxInfoArg {  // what is in a chest that is still closed
  std::vector<DropItemData> Rewards;
  vec3 Position{0};       // of the chest, in the UI's world
  bool Clickable = true;  // a tap on an item says what it is
};

}  // namespace game
