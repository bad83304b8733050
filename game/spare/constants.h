// Numbers and texts by name that nothing reads. Many ids name rows that no table has. The game reads those in
// game/tables/constants.h instead.
#pragma once

#include <string_view>

namespace game {

namespace Const {
namespace Effect {
// Ids of effects, grouped loosely by use and not sorted: MonsterJumpDropDown = 142044 stands
// between 142120 and 142121. They spread over 110001, 142021 to 142191, 150001 to 150033 and
// 160060 to 160075, so the last entry doesn't show which number is free. Each number occurs once
// here, but the compiler would accept two names for one number, so search for the number before
// adding an entry.
inline constexpr int HpChanger = 110001, ThunderLine = 142035, Thunder = 142036, DeadBomb = 142037,
                     ComboBombOld = 142038, Missile = 142039, RandomH = 142040, FireWall = 142041, RecoverLife = 142042,
                     Invincible = 142043, AddHP = 142061, RebornEffect = 142062, ComboFire = 142066,
                     ComboFireSmoke = 142067, ComboIce = 142068, ComboIceSmoke = 142069, ComboThunder = 142070,
                     ComboThunderSmoke = 142071, ComboBomb = 142076, ComboCombSmoke = 142077, MagicBullet = 142082,
                     ComboBlackHole = 142080, ComboBlackHoleSmoke = 142081, ComboFissionEffect = 142095,
                     MonsterSplitEffect = 142096, SplitCreateNewMonsterEffect = 142097, MonsterBulletArrow = 142100,
                     MonsterStoneRuptureEffect = 142102, MonsterPastorHealEffect = 142104,
                     MonsterArrowDizzinessEffect = 142106, MonsterSummonNewMonsterEffect = 142107,
                     MonsterSummonNewMonsterOverEffect = 142108, MonsterLaserEffect = 142110,
                     PriestKingHealEffect = 142114, MonsterPastorBossDeadEffect = 142116,
                     MonsterPastorBossRuptureEffect = 142117, MonsterSummonBossDeadEffect = 142119,
                     MonsterSummonBossDeadBlast = 142120, MonsterJumpDropDown = 142044,
                     MonsterJumpBossDropDown = 142121, Blastomere_SplitHit = 142057, ProtagonistUp_Effect = 142021,
                     Attackers_Effect = 142131, Egg_Effect = 142134, EggCreate_Effect = 142135,
                     DivineShield_ShieldEffect = 142136, SymbiosisLine = 142150, TranspositionEffect = 142151,
                     EngulfEffect = 142152, PaladinLine = 142154, PaladinShield = 142155, BulletMaxArrow = 142133,
                     PeaShooterBullet = 150033, VampireBat = 142149, EliteBulletMaxArrow = 142158,
                     EliteVampireBat = 142159, BombDoctorSetout = 142024, IceDizzyEffect = 142181,
                     IceBreakEffect = 142182, PriestSkillEffect = 142184, ArcherArrow = 142186,
                     PlayerBornEffect = 142183, ModifierFogEffect = 142190, LowHpKillEffect = 142191,
                     EquipWave = 150001, EquipThunder = 150002, EquipSkillDropAerolite = 150003,
                     EquipSkillAeroliteSmoke = 150004, EquipHatBurn = 150005, EquipPeaceShield = 150006,
                     EquipBeatBack = 150007, EquipSoulAttack = 150008, EquipLastBloodEffect = 150009,
                     EquipThunderHit = 150010, EquipBeatBack_Bullet = 150011, EquipBeatBackRange8 = 150012,
                     EquipSoulSuck = 150013, EquipSoulPlayerDown = 150014, EquipNumbness = 150015,
                     EquipPassive = 150016, AddHpMax = 150017, EquipAddAttack = 150018, EquipDefense = 150019,
                     EquipTypeSpecialAddAttack = 150020, EquipBattleShout = 150022, EquipAddBall = 150023,
                     MonsterPastorPoisonEffect = 150025, PriestKingPoisonEffect = 150026,
                     PriestPoisonSkillEffect = 150027, EquipBigWave = 160060, EquipSkillDropBigAerolite = 160061,
                     EquipSkillBigAeroliteSmoke = 160062, EquipSkillSeckill = 160063, EquipSkillAddAttack = 160064,
                     UITalentLevelUp = 150021, UISystemUnlockEffect = 150024, UIPortraitFrameTopOneEffect = 160075;
}  // namespace Effect

namespace Sound {
// Ids of sounds, unsorted as well. AudioManager::Play(int) takes 0 as the order to stop the music,
// so no sound can have that id. Write Const::Sound in full where the type in Asset<Sound> is also
// visible, because the plain name could mean either.
inline constexpr int PlayerBornSound = 2005, Gold_Gc_Sound = 4015, Sight_Ready_Sound = 4016, Sight_Cancel_Sound = 4017,
                     Hero_Hit_Sound = 2002, HeroDeath_Sound = 2003, Shield_Front_Sound = 3003, Shield_Back_Sound = 3004,
                     Heal_Sound = 4031, Invincible_Sound = 4032, Laser_Sound = 4033, ComboFire_Sound = 4054,
                     ComboIce_Sound = 4055, IceSplit_Sound = 4034, ComboThunder_Sound = 4056, ComboLaser_Sound = 4022,
                     ComboBomb_Sound = 4021, ComboTrace_Sound = 4030, ComboBlackHole_Sound = 4020,
                     ComboShadowCopy_Sound = 4036, UIBoxGetUI_Show_Sound = 4037, UIBoxGetUI_GetPrev_Sound = 4038,
                     UIBoxGetUI_Get_Sound = 4039, UIBoxGetUI_BoxBoom = 4040, MonsterBoss_Warning = 4008,
                     MonsterBossDrop = 4009, UIGoldAcquire = 4041, UIFireworks = 4042, MonsterDrop = 3011,
                     PastorBossDead_Sound = 4044, ProtagonistUp_Sound = 4004, RotatingSoundId = 4051,
                     ShowTipSoundId = 4053, MagicBulletId = 4057, EquipWaveSound = 4058, EquipThunderSound = 4059,
                     EquipDropStoreSound = 4060, AddHPMaxSound = 4061, EquipSoulAttackSound = 4062,
                     EquipBeatBackSound = 4063, EquipPeaceShieldSound = 4064, EquipBattleFlagSound = 4079,
                     InvincibleSkill = 4088, BossMagicMove = 4089, SkillHeal = 4090, SkillSummon = 4091,
                     SkillHide = 4092, SkillStone = 4093, SkillPigRush = 4094, SkillVampire = 4095, GoblinDie = 4096,
                     SkillProtect = 4097, SkillOctopus = 4098, ComboChange = 4099, ActiveSkillPopCharge = 4001,
                     Hydra_Move1 = 5042, Hydra_Move2 = 5043, Tower_CardChoose = 5045, Talent_LevelUp = 4065,
                     Currency_Gold = 4069, Currency_Diamond = 4070, Shop_DiamondBoxBomb = 4073,
                     Shop_DiamondBoxWaggle = 4074, SkillRotateEnd = 4052, GameOverUI_Digital_Scroll = 4083,
                     Sound_PiggyDiamond = 4084, Sound_PiggyBreak = 4085, RewardTurn = 4100, BossShow = 4101;
}  // namespace Sound

namespace Curve {
// Ids are unique only within their group: 100001 is MonsterMoveDefault here and DefaultEnemyId in
// Monster. Both are plain ints, so the compiler can't notice when a curve's id is passed for a
// monster's.
inline constexpr int MonsterMoveDefault = 100001, MissileOffset = 100018, MissilePosition = 100019,
                     MissileSpeed = 100020, MonsterThrowCurve = 100021, SpiderMoveCurve = 100022,
                     SpiderBossMoveCurve = 100023, ComboDropCurve = 100024, RewardTurnRotateCurve = 100025;
}  // namespace Curve

namespace ActivityID {
// A gift's id can't be calculated from its event's: the distance is 1 for Christmas (2103, 2104),
// 3 for ValentineFes (2115, 2118) and 2 for KiteCarnival_fir (2127, 2129). The parcel ids that
// box_widgets.cpp uses, such as ChristmasUpBox_A, come from game/tables/constants.h, which has a
// namespace of this name too. A constant defined in both would not compile in a file that includes
// both headers.
inline constexpr int Christmas = 2103, NewYearFes = 2105, ChristmasGift = 2104, SpringGift = 2116, SpringGiftSec = 2117,
                     PetUpBox = 2110, SpringFesFir = 2113, SpringFesSec = 2114, ValentineFes = 2115,
                     ValentineGift = 2118, NewSpringCarnival_Fir = 2121, NewSpringCarnival_Sec = 2122,
                     NewSpringGift_Fir = 2123, NewSpringGift_Sec = 2124, KiteCarnival_fir = 2127,
                     EasterCarnival_sec = 2128, KiteGift_fir = 2129, EasterGift_sec = 2130, LabourCarnival_fir = 2133,
                     MotherCarnival_sec = 2134, LabourGift_fir = 2135, MotherGift_sec = 2136;
}  // namespace ActivityID

namespace Monster {
// Not a range to loop over: 100014 to 100016, for example, have no name here, and the last two ids
// are far from the others.
inline constexpr int DefaultEnemyId = 100001, JellyMonsterId = 100012, SkillMonsterId = 100013,
                     AddBallMonsterId = 100010, ShowSkillMonsterId = 100011, RemoteShootMonster = 100017,
                     ObstacleMonsterId = 400009, DefaultWorldBoss = 600001;
// Written as a fraction: 0.2 of 500 HP is 100 HP. Multiply it by 100 before comparing it with a
// number from 0 to 100.
inline constexpr float MonsterWeakIdleHPPercent = 0.2f;
}  // namespace Monster

namespace Ball {
// Not one of the WeakBalls, so a test against that array doesn't cover it.
inline constexpr int DefaultBallId = 110100;
// The length follows from the list, so loops over the array or std::size take in a new entry
// without further changes.
inline constexpr int WeakBalls[] = {10015, 10016, 10017};
}  // namespace Ball

namespace Chapter {
// The defaults are 1000 apart. Some of these numbers have another meaning elsewhere: 4001 is
// DefaultCoinChapterId here but ActiveSkillPopCharge in Sound.
inline constexpr int DefaultDailyChapterId = 3001, DefaultCoinChapterId = 4001, DefaultScrollChapterId = 5001,
                     DefaultRankChapterId = 6001, DefaultTowerChapterId = 7001;
}  // namespace Chapter

namespace DailyStageID {
// Such small numbers mean something only together with their group: 1 is also SmallBoxID in
// EquipPoolId.
inline constexpr int GoldStage = 1, ScrollStage = 2;
}  // namespace DailyStageID

namespace DropID {
// The number between them, 141008, has no name here, so Equipment + 1 is not Pet.
inline constexpr int Equipment = 141007, Pet = 141009;
}  // namespace DropID

namespace Equip {
// The default hat is 0, so a test such as if (hatId) is false for it and can't tell it from a
// missing hat.
inline constexpr int DefaultHatId = 0, EquipMaxQuality = 20;
// A single text and not an array: split it at the commas and convert each part, which gives 2, 3,
// 6, 10 and 15. Compare the parts as numbers, because as text "10" comes before "2".
inline constexpr std::string_view DefaultEquipBigLevels = "2,3,6,10,15";
}  // namespace Equip

namespace EquipPoolId {
inline constexpr int SmallBoxID = 1, LargeBoxID = 2;
}  // namespace EquipPoolId

namespace PetFood {
// If both ends belong to the range, it has 1061004 - 1061000 + 1 = 5 ids, and a loop needs <= to
// reach the last.
inline constexpr int PetFoodStart = 1061000, PetFoodEnd = 1061004;
}  // namespace PetFood

namespace Talent {
inline constexpr int TalentStoneID = 1070001, TalentBigLevelId = 1000;
}  // namespace Talent

namespace LimitGiftPack {
inline constexpr int BreakIcePack = 101001;
}  // namespace LimitGiftPack

namespace Modifier {
// Both ids are in one array, so pass it as a std::span<const int> to keep its length; a plain
// pointer loses it.
inline constexpr int DefaultModifiers[] = {100102, 200403};
}  // namespace Modifier

namespace Portrait {
// The effect with a similar name, UIPortraitFrameTopOneEffect, has an id of its own, 160075.
inline constexpr int PortraitFrameTopOneId = 5000026;
}  // namespace Portrait

namespace CommonString {
// Ends in an underscore, ready for a suffix: with 7 it becomes "PortraitName_7". Make a
// std::string of it first, since two string_views can't be joined with +.
inline constexpr std::string_view PortraitName = "PortraitName_";
// The text says Info where the constant says Desc, so search data for the text. Renaming the
// constant changes nothing there, but changing the text does.
inline constexpr std::string_view PortraitDesc = "PortraitInfo_";
inline constexpr std::string_view KnapsackTitle = "Knapsack_Title";
inline constexpr std::string_view KnapsackEmpty = "Knapsack_Empty";
}  // namespace CommonString

namespace Shop {
inline constexpr int ShopTypeDailyCharge = 7;
// The prefix String_ belongs only to the constant; the text starts with Shop. A misspelt text
// still compiles and shows up only when something looks for it.
inline constexpr std::string_view String_ShopDailyStorePanel = "ShopDailyStorePanel";
inline constexpr std::string_view ShopChapterBoxPanel = "ShopChapterBoxPanel";
inline constexpr std::string_view String_ShopDiamondPetBoxPanel = "ShopDiamondPetBoxPanel";
inline constexpr std::string_view String_ShopPetUpBoxPanel = "ShopPetUpBoxPanel";
// Ends in PetUpBoxPanel like the text above it, so compare whole names and not endings.
inline constexpr std::string_view String_ShopNormalPetUpBoxPanel = "ShopNormalPetUpBoxPanel";
inline constexpr std::string_view String_ShopPetHydraBoxPanel = "ShopPetHydraBoxPanel";
inline constexpr std::string_view String_ShopTimeLimitSEquipUpBoxPanel = "ShopTimeLimitSEquipUpBoxPanel";
}  // namespace Shop

namespace Url {  // below the host of this build, if it has one: NetworkGlobalDefine::PageUrl()
// Has no slash at either end, so whoever joins it to a host must see to the one between them.
inline constexpr std::string_view FeedBack_Url_CN = "cn/feedback";
}  // namespace Url

}  // namespace Const

namespace Constant {

// Arena and camera.
inline constexpr float OutScreenMonsterX = 50, OutScreenMonsterY = 50, BaseScreenView = 20, OverrideMonsterX = 40,
                       OverrideMonsterY = 40, OutScreenBrokenX = 50, OutScreenBrokenY = 50, MapHalfWidthSize = 50,
                       MapHalfHeightSize = 50;
// The size is half the visible height, as in CameraHelper: 20 shows 40 units from top to bottom
// and, at an aspect of 0.5, 20 units from side to side. A design height of 4000 pixels gives the
// same: 4000 * 0.5 / 100 = 20.
inline constexpr float DefaultCameraOrthographicSize = 20, DefaultCameraHorizontalMaxOffset = 3,
                       DefaultScreenMaskRadius = 0, DefaultScreenMaskSmooth = 0.2f, DefaultScreenMaskTime = 1;

// Items and pickups.
inline constexpr float ItemFlySpeed = 2, BasicCollectRange = 2, ScreenBombPlusWidth = 25, ScreenBombPlusHeight = 25;
// ItemCurrencyType is 0, so a type that was merely initialised to zero reads as currency.
inline constexpr int ItemCurrencyType = 0, ItemMatResourceId = 1107, max_exp_num = 1000, MaxFlushCount = 20;

// Texts and slots.
inline constexpr int UnlockLanguageId = 12, GoldNotEnoughLanguageId = 13, DNANotEnoughLanguageId = 18,
                     DiamondNotEnoughLanguageID = 19;
inline constexpr float TalentTweenDuring = 0.5f;
// Symmetric about zero. Taken as a range with both ends, it has seven whole numbers, from -3 to 3.
inline constexpr int SlotFloatingFactor[] = {-3, 3};
// Three separate constants, which can't be indexed by a slot's number; the choice needs a
// comparison or a switch.
inline constexpr int SlotFloatingBase1 = 10, SlotFloatingBase2 = 20, SlotFloatingBase3 = 50;
// With a key, only the text counts: data saved under the old text isn't found after a change to
// it.
inline constexpr std::string_view PackageKey = "VornethPackage";
inline constexpr std::string_view ChallengeClearDataKey = "VornethChallengeClearData";
// Lacks the prefix that the two keys above share, so a search by that prefix misses it.
inline constexpr std::string_view UserDataKey = "UserData";
// Spelt with a small d, unlike Const::DropID; comparing string_views tells the two apart.
inline constexpr std::string_view DefaultDropRowName = "DropId";
inline constexpr std::string_view ZombieKingHeadDestroy = "ZombieKingHeadDestroy";

// The hero.
inline constexpr float PlayerHitInvincibleTime = 0.1f, PlayerEventInvincibleTime = 0.5f, SearchAimRangeAngle = 90;
// An id of -1 can't meet ids that count up from 0 or 1, but it needs a signed type: in 32 unsigned
// bits it becomes 4294967295.
inline constexpr int BulletSuitId_Radiation = 1, LocalCreateSingleId = -1;

// Sound.
inline constexpr int SoundComponentPreloadCount = 200, MainPanelDefaultMusicId = 1, SoundSameIdMaxCount = 5;

// Stamina; durations in seconds, here and below.
inline constexpr int VitalityAdTimes = 3;

// Idle earnings.
inline constexpr int quick_idle_ad_time = 18000, quick_idle_ad_times = 1, idle_open_reward_time = 3600;

// Shop.
inline constexpr int FirstRechargeReward = 259200, shop_buy_coins_ad_count = 1, dailyshop_diamond_freetime = 1;

// Network.
inline constexpr int net_version = 9;

// Drops.
inline constexpr int drop_equipment_daily[] = {2, 2};
// Taken as a lower and an upper bound, equal entries leave no spread: the result is 50 each time.
inline constexpr int drop_meat_daily[] = {50, 50};
inline constexpr int drop_gold_daily[] = {500, 500};
inline constexpr int drop_scroll_daily[] = {10, 10};
// A plain number, unlike the pairs above, so it can't be indexed.
inline constexpr int drop_equip_box = 3;

// Revival; health in percent.
inline constexpr int ad_revive_daily = 3, reborn_unlock_mission = 2, GoldMissionRebornCost = 10;

}  // namespace Constant

}  // namespace game
