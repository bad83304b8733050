/*
 * Finds the sprites whose names need a table, a range check or a log entry before or after the
 * common lookup in GetSprite.
 */
#include "game/resources/sprite_manager.h"

#include "game/framework/glog.h"

namespace game {

Picture SpriteManager::GetMapBg(std::string_view value) {
  const Picture found = GetSprite(ATLAS_MAP, value);
  if (!found) GLog::Log("no map background");
  return found;
}

// 0 and 1 are green, 2 is blue, 3 to 5 purple, 6 to 9 yellow and 10 to 14 red. So 7 gives
// "UIPetBounty_qua_yellow", and a number outside the table falls back to green.
Picture SpriteManager::GetPetBountyQualityIcon(int quality) {
  constexpr std::string_view colours[] = {"green",  "green",  "blue", "purple", "purple", "purple", "yellow", "yellow",
                                          "yellow", "yellow", "red",  "red",    "red",    "red",    "red"};
  const bool isKnown = quality >= 0 && quality < int(std::size(colours));
  return GetSprite(ATLAS_PETBOUNTY, "UIPetBounty_qua_", isKnown ? colours[quality] : "green");
}

Picture SpriteManager::GetModifierUpIcon(int profitType) {
  // Other values give null without a lookup.
  if (profitType != 1 && profitType != 2) return {};
  return GetSprite(ATLAS_MODIFIER, profitType == 1 ? "modifier_up" : "modifier_down");
}

Picture SpriteManager::TryGetWorldBoss_Level(int level) {
  if (level >= 1 && level <= 7) return GetSprite(ATLAS_WORLDBOSS_UI, "WB_Level", level);
  GLog::LogError("WorldBoss == RankLevel invalid {0}", level);
  return {};
}

Picture SpriteManager::TryGetWorldBoss_Rank(int rank) {
  // Unlike a wrong level, a rank outside the range isn't logged.
  return rank >= 1 && rank <= 3 ? GetSprite(ATLAS_WORLDBOSS_UI, "WB_Rank", rank) : Picture();
}

Picture SpriteManager::TryGetWorldBoss_UpBg(int upType) {
  // 0 has no background; 5 gives "WB_ListUp" and -5 gives "WB_ListDown".
  return upType == 0 ? Picture() : GetSprite(ATLAS_WORLDBOSS_UI, "WB_List", upType > 0 ? "Up" : "Down");
}

}  // namespace game
