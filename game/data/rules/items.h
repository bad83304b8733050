// What the player owns, and what the tables say about an item.
#pragma once

#include <string>

#include "game/data/item_data.h"

namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}
namespace Proto::Common {
class ItemDto;
}

namespace game {

enum class ItemType {
  eCurrency,
  eEquip,
  eItem,
  eInGame,
  ePackRandom,
  ePackChoose,
  ePackFixed,
  eRebornCoin = 9,
  eHang = 12
};
enum class ItemType2 { eDNA = 1, eScroll, eKey };

struct SpriteName {
  std::string atlas, name;
};

// An item's icon and background; for equipment also the badge of the part of the body that it is for.
struct ItemLook {
  SpriteName icon, background, partBackground, partBadge;
};
ItemLook GetIconSprites(int itemId);

ItemType GetItemType(int itemId);
namespace VornethOutside::DailyStoreNames {
std::string GetItemName(int itemId);  // in the player's language
}

namespace ItemKindUtil {

constexpr bool IsPortraitItem(int id) { return id >= 5'000'000 && id < 6'000'000; }
constexpr bool IsEffectPortrait(int id) { return id == 5'000'026; }
bool IsEquipSoul(int id);

}  // namespace ItemKindUtil

// Counts come from the server: each answer replaces them.
namespace VornethOutside::ItemRules {

int GetCount(int id);
int GetDnaCount();
void AddCount(int id, int delta);

using Items = google::protobuf::RepeatedPtrField<Proto::Common::ItemDto>;
void InitByLogin(const Items& items);  // replaces all items
void UpdateByResponse(const Items& items);

}  // namespace VornethOutside::ItemRules
}  // namespace game
