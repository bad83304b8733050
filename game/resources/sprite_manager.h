// Sprites by what they show, so that panels don't need the names of atlases.
//
//   icon->setSprite(SpriteManager::GetEquipIcon(row->icon));
//
// Names can be numbers or texts, unless a comment says otherwise. A missing sprite is returned as null. The Try…
// functions also return null for a level, rank or season without a picture.
#pragma once

#include "game/framework/format.h"
#include "game/resources/resource_manager.h"

namespace game {

// The order matters: GetPortraitUI writes the number of the value into the sprite's name, 0 for
// ePortraitFrame and 1 for ePortrait.
enum class PortraitType { ePortraitFrame, ePortrait };

namespace SpriteManager {

// These texts go unchanged to ResourceManager::GetSprite. They can't be derived from the
// constants: ATLAS_CARD is "cardui", and ATLAS_MODIFIER is "MainUI_Daily".
inline constexpr std::string_view ATLAS_UICOMMON = "uicommon", ATLAS_SKILLICON = "skillicon", ATLAS_CARD = "cardui",
                                  ATLAS_DIVINEEQUIPUI = "divineequipui", ATLAS_TALENT = "talentui",
                                  ATLAS_MAIN = "mainui", ATLAS_EQUIPUI = "equipui", ATLAS_EQUIP_ICON = "equipicon",
                                  ATLAS_PET = "petui", ATLAS_PETSKILLS = "petskill", ATLAS_NEWPETUI = "newpetui",
                                  ATLAS_MAP = "map", ATLAS_BattleUI = "battleUI", ATLAS_BOXUI = "boxUI",
                                  ATLAS_GUIDEUI = "guideUI", ATLAS_MONSTERICON = "monstericon",
                                  ATLAS_CHAPTERUI = "chapterui", ATLAS_LEVELINVEST = "levelinvest",
                                  ATLAS_DAILYACTIVE = "dailyactive", ATLAS_PIGGYUI = "piggyui",
                                  ATLAS_CHALLENGEUI = "challenge", ATLAS_CARNIVAL = "carnival",
                                  ATLAS_DAILYMISSION = "dailymissionui", ATLAS_PORTRAITUI = "portraitui",
                                  ATLAS_GIFTPACK = "giftpack", ATLAS_UITOWER = "uitower",
                                  ATLAS_MODIFIER = "MainUI_Daily", ATLAS_PETBOUNTY = "uipetbounty",
                                  ATLAS_WORLDBOSS_UI = "WorldBossUI", ATLAS_MODIFIER_SKILL = "ModifierSkill";

// The name may consist of several parts: GetSprite(ATLAS_PIGGYUI, "PiggyIcon", 3).
template <class... A>
Picture GetSprite(std::string_view atlasName, const A&... spriteName) {
  // The parts are joined into one name, so the example above looks for "PiggyIcon3" in "piggyui".
  // A separator has to be passed as a part of its own, as GetPortraitUI does.
  return ResourceManager::GetSprite(atlasName, Utils::GetString(spriteName...));
}

// This and the similar functions below only bind an atlas. The name isn't checked here, so a wrong
// one shows up as a null picture at the caller.
inline Picture GetUICommon(const Arg& name) { return GetSprite(ATLAS_UICOMMON, name); }
inline Picture GetSkillIcon(const Arg& skillid) { return GetSprite(ATLAS_SKILLICON, skillid); }
inline Picture GetCard(const Arg& value) { return GetSprite(ATLAS_CARD, value); }
inline Picture GetDivineEquipUI(const Arg& value) { return GetSprite(ATLAS_DIVINEEQUIPUI, value); }
inline Picture GetTalentIcon(const Arg& name) { return GetSprite(ATLAS_TALENT, name); }
inline Picture GetMain(const Arg& name) { return GetSprite(ATLAS_MAIN, name); }
// The type of the argument chooses the atlas: GetEquipUI(12) looks in "cardui", GetEquipUI("12")
// in "equipui". Turning an id into text before the call therefore changes the result.
inline Picture GetEquipUI(int id) { return GetCard(id); }  // numbers are in another atlas than texts
inline Picture GetEquipUI(std::string_view value) { return GetSprite(ATLAS_EQUIPUI, value); }
inline Picture GetEquipIcon(const Arg& id) { return GetSprite(ATLAS_EQUIP_ICON, id); }
inline Picture GetPetUI(const Arg& petid) { return GetSprite(ATLAS_PET, petid); }
inline Picture GetPetSkill(const Arg& petSkillId) { return GetSprite(ATLAS_PETSKILLS, petSkillId); }
inline Picture GetNewPetUI(const Arg& value) { return GetSprite(ATLAS_NEWPETUI, value); }
// Takes text only, and logs a missing background, which the inline functions here don't do
// themselves.
Picture GetMapBg(std::string_view value);
inline Picture GetBattleUI(const Arg& value) { return GetSprite(ATLAS_BattleUI, value); }
inline Picture GetBoxUI(const Arg& value) { return GetSprite(ATLAS_BOXUI, value); }
inline Picture GetGuideUI(const Arg& value) { return GetSprite(ATLAS_GUIDEUI, value); }
inline Picture GetMonsterIcon(const Arg& value) { return GetSprite(ATLAS_MONSTERICON, value); }
inline Picture GetChapterUI(const Arg& value) { return GetSprite(ATLAS_CHAPTERUI, value); }
inline Picture GetLevelInvestUI(const Arg& value) { return GetSprite(ATLAS_LEVELINVEST, value); }
inline Picture GetDailyActiveUI(const Arg& value) { return GetSprite(ATLAS_DAILYACTIVE, value); }
// Both piggy functions use one atlas and differ in the prefix: 3 gives "PiggyIcon3" here and
// "PiggyLarge3" below.
inline Picture GetPiggyMainIconUI(int iconId) { return GetSprite(ATLAS_PIGGYUI, "PiggyIcon", iconId); }
inline Picture GetPiggyImageUI(int iconId) { return GetSprite(ATLAS_PIGGYUI, "PiggyLarge", iconId); }
inline Picture GetChallengeUI(const Arg& name) { return GetSprite(ATLAS_CHALLENGEUI, name); }
inline Picture GetCarnivalUI(const Arg& name) { return GetSprite(ATLAS_CARNIVAL, name); }
inline Picture GetDailyMissionUI(const Arg& name) { return GetSprite(ATLAS_DAILYMISSION, name); }
// A quality outside 0 to 14 gets the green icon rather than null.
Picture GetPetBountyQualityIcon(int quality);
Picture GetModifierUpIcon(int profitType);  // 1 up, 2 down
inline Picture GetWorldBossTicket() { return GetSprite(ATLAS_WORLDBOSS_UI, "WB_Coin"); }
inline Picture GetPortraitUI(PortraitType type, const Arg& portraitId) {
  // The cast puts the number of the type in front: ePortrait with 5 gives "1_5".
  return GetSprite(ATLAS_PORTRAITUI, int(type), "_", portraitId);
}
// Expects the finished name, so "1_5" finds the same sprite as the call with ePortrait and 5.
inline Picture GetPortraitUI(const Arg& value) { return GetSprite(ATLAS_PORTRAITUI, value); }
inline Picture GetGiftPackUI(const Arg& value) { return GetSprite(ATLAS_GIFTPACK, value); }
inline Picture GetUITowerUI(const Arg& value) { return GetSprite(ATLAS_UITOWER, value); }

Picture TryGetWorldBoss_Level(int level);  // 1 to 7
Picture TryGetWorldBoss_Rank(int rank);    // 1 to 3
Picture TryGetWorldBoss_UpBg(int upType);  // positive: up, negative: down
// Shares the prefix "WB_List" with TryGetWorldBoss_UpBg, which adds "Up" or "Down" to it. Both
// values of isMe lead to a lookup.
inline Picture TryGetWorldBoss_MeBg(bool isMe) {
  return GetSprite(ATLAS_WORLDBOSS_UI, "WB_List", isMe ? "Me" : "Normal");
}
// There is no range check: the number goes straight into the name, and null can only come from the
// lookup. The functions below work in the same way.
inline Picture TryGetWorldBoss_Gift(int giftLevel) { return GetSprite(ATLAS_WORLDBOSS_UI, "WB_Gift", giftLevel); }
// Season 2 gives "WB_BossIcon2" here and "WB_BossAngry2" below, so a new season needs a sprite for
// each of the two.
inline Picture TryGetWorldBoss_Icon(int seasonId) { return GetSprite(ATLAS_WORLDBOSS_UI, "WB_BossIcon", seasonId); }
inline Picture TryGetWorldBossAngry_Icon(int seasonId) {
  return GetSprite(ATLAS_WORLDBOSS_UI, "WB_BossAngry", seasonId);
}
// Looks in ATLAS_MODIFIER_SKILL, while the functions below share ATLAS_MODIFIER with
// GetModifierUpIcon.
inline Picture TryGetModifierSprite(const Arg& iconId) { return GetSprite(ATLAS_MODIFIER_SKILL, iconId); }
inline Picture TryGetModifierModeBg(int mode) { return GetSprite(ATLAS_MODIFIER, "ShieldIcon", mode); }
inline Picture TryGetModifierSwordCenter(int mode) { return GetSprite(ATLAS_MODIFIER, "SwordIcon", mode); }
// "Other" stands before the number: mode 2 gives "SwordIconOther2", beside "SwordIcon2" from the
// function above.
inline Picture TryGetModifierSwordOther(int mode) { return GetSprite(ATLAS_MODIFIER, "SwordIconOther", mode); }
inline Picture TryGetModifierRewardBox(int mode) { return GetSprite(ATLAS_MODIFIER, "DailyRewardBox", mode); }
// The number stays last here too: mode 2 gives "DailyRewardBoxOpen2", beside "DailyRewardBox2".
inline Picture TryGetModifierRewardBoxOpen(int mode) { return GetSprite(ATLAS_MODIFIER, "DailyRewardBoxOpen", mode); }

}  // namespace SpriteManager
}  // namespace game
