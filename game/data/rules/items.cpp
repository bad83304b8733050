/*
 * Looks up how an item is classed, drawn and named, and keeps the player's item counts. Server
 * lists enter through InitByLogin or UpdateByResponse, local changes through AddCount. Both ways
 * find the entry with getOrCreate, set the count and then call changed, which marks the record for
 * saving or refresh and passes some counts on to other places.
 */
#include "game/data/rules/items.h"

#include <algorithm>

#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/glog.h"
#include "game/framework/saturate.h"
#include "game/localisation/language_manager.h"
#include "game/protocol/common.pb.h"
#include "game/tables/equip.h"
#include "game/tables/item.h"

namespace game {

// Logs a missing row here, so the callers only have to choose a fallback for null.
static const ItemRow* rowOf(int itemId) {
  const ItemRow* row = CsvAssistant::GetItemCsv().GetRowByKey(itemId);
  if (!row) GLog::LogError("There is no item {0}.", itemId);
  return row;
}

int DropItemData::DropType() const { return int(GetItemType(DropId)); }

ItemType GetItemType(int itemId) {
  const ItemRow* row = rowOf(itemId);
  // An unknown id is treated as a plain item, so callers always get a usable type.
  return row ? ItemType(row->type) : ItemType::eItem;
}

ItemLook GetIconSprites(int itemId) {
  const ItemRow* row = rowOf(itemId);
  if (!row) return {};
  const ColorQualityRow* colours = CsvAssistant::GetColorQualityCsv().GetRowByKey(row->quality);
  const EquipCfgRow* piece = CsvAssistant::GetEquipCfgCsv().GetRowByKey(itemId);
  // Without a quality row only the icon can be given; the other sprites stay empty.
  if (!colours) return {{row->atlasId, row->iconId}};
  // Gear needs both the item type and an EquipCfg row. If either is missing, the item is drawn
  // with its plain icon and background.
  if (ItemType(row->type) != ItemType::eEquip || !piece) {
    return {{row->atlasId, row->iconId}, {colours->itemBgAtlas, colours->itemBgName}};
  }
  return {{"equipicon", piece->icon},
          {"equipui", colours->equipBgName},
          {"equipui", colours->equipPartBgName},
          {"equipui", Utils::FormatString("EquipUI_Type_{0}", piece->part)}};
}

std::string VornethOutside::DailyStoreNames::GetItemName(int itemId) {
  const ItemRow* row = rowOf(itemId);
  if (!row) return "";
  const EquipCfgRow* piece = CsvAssistant::GetEquipCfgCsv().GetRowByKey(itemId);
  const bool equip = ItemType(row->type) == ItemType::eEquip && piece;
  return say(equip ? piece->NameId : row->item_name);
}

bool ItemKindUtil::IsEquipSoul(int id) {
  // Both ends of the range belong to it.
  return id >= Const::Equip::EquipSoulStartId && id <= Const::Equip::EquipSoulEndId;
}

namespace VornethOutside::ItemRules {

namespace {

std::vector<ItemData>& owned() { return VekGame::User()->ItemInfo.Items; }

// A new entry starts with a count of 0. Adding one may move the vector, so a reference from an
// earlier call is not to be used after this.
ItemData& getOrCreate(int id) {
  const auto found =
      std::find_if(owned().begin(), owned().end(), [&](const ItemData& item) { return item.ItemId == id; });
  return found == owned().end() ? owned().emplace_back(ItemData{id}) : *found;
}

// Call this after the count has been set, because it passes on item.Count. The key counts are kept
// in UserInfo as well, and the two copies agree only if each change comes through here.
void changed(const ItemData& item) {
  GameDataUser& user = *VekGame::User();
  user.SetDirty();
  if (item.ItemId == Constant::ItemDNAId) {
    EventManager::Dispatcher().PushEvent(EventType::Main_Currency_SetTalentStone, item.Count);
  }
  if (item.ItemId == Constant::ItemSmallKeyId) user.UserInfo.SetSmallBoxKeyCount(item.Count);
  if (item.ItemId == Constant::ItemLargeKeyId) user.UserInfo.SetLargeBoxKeyCount(item.Count);
}

}  // namespace

int GetCount(int id) {
  for (const ItemData& item : owned()) {
    if (item.ItemId == id) return item.Count;
  }
  return 0;
}
int GetDnaCount() { return GetCount(Constant::ItemDNAId); }

void AddCount(int id, int delta) {
  ItemData& item = getOrCreate(id);
  item.Count += delta;
  // A delta of 0 tells nobody, though it may leave a new entry with a count of 0.
  if (delta != 0) changed(item);
}

void InitByLogin(const Items& items) {
  GameDataUser& user = *VekGame::User();
  owned().clear();
  // UpdateByResponse touches only the items that it receives. If the login list has no keys, the
  // copies in UserInfo would keep their old counts without this reset.
  user.UserInfo.SetSmallBoxKeyCount(0);
  user.UserInfo.SetLargeBoxKeyCount(0);
  user.SetDirty();
  UpdateByResponse(items);
}

// Received counts replace the old ones, and items that aren't in the list keep theirs. A row id of
// 0 is logged, but the item is still taken over.
void UpdateByResponse(const Items& items) {
  for (const auto& received : items) {
    if (received.rowid() == 0) GLog::LogError("UpdateByResponse Item RowId is 0");
    ItemData& item = getOrCreate(saturated<int>(received.itemid()));
    item.Count = saturated<int>(received.count());
    item.RowId = received.rowid();
    changed(item);
  }
}

}  // namespace VornethOutside::ItemRules
}  // namespace game
