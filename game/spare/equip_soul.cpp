/*
 * Keeps the stored souls in step with the server's item lists, skipping items of other kinds.
 */
#include "game/spare/equip_soul.h"

#include "game/data/rules/items.h"
#include "game/framework/saturate.h"
#include "game/protocol/common.pb.h"

namespace game {

void EquipSoulInfo::UpdateByResponse(const Repeated<Proto::Common::ItemDto>& all) {
  // Emptied first, so souls that are missing from the full list disappear.
  EquipSoulDic.clear();
  UpdateByResponseEquipSoul(all);
}

void EquipSoulInfo::UpdateByResponseEquipSoul(const Repeated<Proto::Common::ItemDto>& changed) {
  for (const Proto::Common::ItemDto& item : changed) {
    // Values too large for an int are limited instead of wrapping around.
    const EquipSoulOneInfo soul{item.rowid(), saturated<int>(item.itemid()), saturated<int>(item.count())};
    if (!ItemKindUtil::IsEquipSoul(soul.EquipSoulId)) continue;
    // The cast gives both branches the type void, as RemoveEquipSoul returns a bool.
    soul.Count == 0 ? void(RemoveEquipSoul(soul)) : CoverEquipSoul(soul);
  }
}

}  // namespace game
