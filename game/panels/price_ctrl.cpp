/*
 * Fills a price line from the item table and a count.
 */
#include "game/panels/price_ctrl.h"

#include "game/framework/numbers.h"
#include "game/resources/sprite_manager.h"
#include "game/tables/item.h"

namespace game {

namespace {

AT_START(registerComponent<PriceCtrl>("PriceCtrl"));

}  // namespace

void PriceCtrl::describe(Fields<PriceCtrl>& f) { f.maybe(FIELDS(PriceCtrl, ImageIcon, PriceText, LayoutRect)); }

void PriceCtrl::ShowPrice(int itemId, int count, bool enough) {
  const ItemRow* row = CsvAssistant::GetItemCsv().GetRowByKey(itemId);
  // An unknown item keeps the previous icon, but its number is still shown.
  if (ImageIcon && row) ImageIcon->setSprite(SpriteManager::GetSprite(row->atlasId, row->iconId));
  const std::string number = Utils::FormatNumber(count);
  if (PriceText) PriceText->set(enough ? "x " + number : "x <color=red>" + number + "</color>");
  // Comes last, because the new number may have a different width.
  if (LayoutRect) layoutNow(*LayoutRect);
}

}  // namespace game
