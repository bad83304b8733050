/*
 * Turns path text into a Picture, directly or through the SpriteResources table; an unknown id
 * gives an empty one.
 */
#include "game/resources/res.h"

#include "game/tables/resources.h"

namespace game {

Picture Res::LoadSprite(std::string_view path) {
  Picture found;
  readValue(trim(path), found);
  return found;
}

Picture Res::LoadSprite(int id) {
  const SpriteResourcesRow* row = CsvAssistant::GetSpriteResourcesCsv().GetRowByKey(id);
  return row ? LoadSprite(row->Path) : Picture();
}

}  // namespace game
