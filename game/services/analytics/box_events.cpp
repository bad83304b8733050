/*
 * Remembers which box was opened last, so that the answer to its request can be tied to it.
 * BeginBox stores the box before the request goes out; Track_Open_Box and BoxSource read it
 * afterwards, and it stays until the next box replaces it.
 */
#include "game/services/analytics/box_events.h"

#include "game/data/equipment/equip_item.h"
#include "game/data/shop_records.h"
#include "game/protocol/common.pb.h"
#include "game/services/analytics/tga_manager.h"

namespace game::SdkAnalytics {

namespace {

BoxOpening opened;

const char* nameOf(ShopBoxType box) {
  constexpr const char* names[] = {"LARGE", "TEN", "SMALL", "SUP", "SUP10"};
  // The names stand in the order of the enum's values; eInvalid is caught before the list is
  // indexed.
  return box == ShopBoxType::eInvalid ? "NULL" : names[int(box)];
}

}  // namespace

void BeginBox(const BoxOpening& opening) { opened = opening; }

void Track_Open_Box(std::string_view result, std::string_view error, const Proto::Common::CommonData* got) {
  constexpr const char* costs[] = {"AD", "KEY", "DIAMOND"};
  std::vector<DropItemData> pieces;
  if (got) pieces = toDropItems(got->reward());
  std::erase_if(pieces, [](const DropItemData& item) { return !EquipCfgUtil::IsEquip(item.DropId); });
  TGAManager::Track("open_box", {{"source", costs[int(opened.cost)]},
                                 {"box_type", nameOf(opened.box)},
                                 {"equipment_num", listOf(pieces)},
                                 {"result", result},
                                 {"error_code", error},
                                 {"diamond_num", got ? opened.diamonds : 0}});
}

// A small box is NORMAL as the source of a reward, but SMALL as the box_type of open_box.
const char* BoxSource() { return opened.box == ShopBoxType::eSmallBox ? "NORMAL" : nameOf(opened.box); }

}  // namespace game::SdkAnalytics
