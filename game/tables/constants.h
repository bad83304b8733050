// Numbers and texts by name, for battles, player data and server alike. Those that nothing reads are in
// game/spare/constants.h.
#pragma once

#include <string_view>

namespace game {

namespace Const {
namespace Sound {
inline constexpr int Talent_Card = 4066, Equip_Wear = 4067, Equip_UnWear = 4068, Equip_Combine = 4071,
                     UICommon_TextShow = 4072, UICommon_RewardShow = 4075, UICommon_QualityBlue = 4076,
                     UICommon_QualityGreen = 4077, UICommon_QualityPurple = 4078, ChapterBoxOpen = 4080,
                     UnlockSystem = 4081, ExpLevelUp = 4082, Equip_Stitch = 4110 /* the first of eight, which rise */,
                     Equip_Sewn = 4118;
}  // namespace Sound

namespace ActivityID {
inline constexpr int UpBoxID = 3, ChristmasUpBox_A = 11, ChristmasUpBox_B = 12, ChristmasUpBox_C = 13,
                     MonthlyUpBoxID = 14, ChristmasPiggyId = 2101, ChristmasIap = 2102, SpringFestivalPiggyId = 2111,
                     SpringFestivalIap = 2112, HydraIap = 2132;
}  // namespace ActivityID

namespace Chapter {
inline constexpr int DefaultMissionId = 1;
}  // namespace Chapter

namespace DailyTask {  // number of finished ones
inline constexpr int AllFinishTask = 5001, AllFinishTask_Daily = 15001;
}  // namespace DailyTask

namespace Equip {
inline constexpr int DefaultPlayerId = 101, DefaultWeaponId = 101, EquipSoulStartId = 1062001, EquipSoulEndId = 1062026;
}  // namespace Equip

namespace Portrait {
inline constexpr int PortraitDefaultId = 5100001, PortraitFrameDefaultId = 5000001;
}  // namespace Portrait

namespace Shop {
inline constexpr std::string_view String_ShopPurchaseDiamondPanel = "ShopPurchaseDiamondPanel";
inline constexpr std::string_view String_ShopDiamondToCoinPanel = "ShopDiamondToCoinPanel";
inline constexpr std::string_view String_ShopDiamondBoxPanel = "ShopDiamondBoxPanel";
inline constexpr std::string_view String_ShopEquipUpBoxPanel = "ShopEquipUpBoxPanel";
inline constexpr std::string_view String_ShopChristmasEquipUpPanel = "ShopChristmasEquipUpPanel";
inline constexpr std::string_view String_ShopMonthlyUpBoxPanel = "ShopMonthlyEquipUpBoxPanel";
}  // namespace Shop

namespace Url {  // below the host of this build, if it has one: NetworkGlobalDefine::PageUrl()
inline constexpr std::string_view FeedBack_Url = "feedback", PrivacyPolicy_Url = "privacyPolicy.html",
                                  TermsOfService_Url = "termsOfService.html";
}  // namespace Url

}  // namespace Const

namespace Constant {

// Items and pickups.
inline constexpr int ItemDiamondId = 1, ItemGoldId = 2, ItemDNAId = 3, ItemVitalityId = 4, ItemExpId = 5,
                     ItemSmallKeyId = 6, ItemLargeKeyId = 7, ItemActivePointId = 8, ScreenBombId = 90002,
                     UserDefaultGold = 100;

// The hero.
inline constexpr float HpRecoverTime = 5, SuperCritValue = 10, CritValue = 2;
inline constexpr int ShieldFxID = 2002, InvincibleFxID = 2006, StimulateFxID = 2004, DecelerationFxID = 2005;

// Stamina; durations in seconds, here and below.
inline constexpr int VitalityRecoveryDuration = 1200, VitalityMax = 30, VitalityDiamondBuyGetCount = 15,
                     VitalityAdGetCount = 5, VitalityCostMainMission = 5;
inline constexpr int VitalityDiamondBuyCosts[] = {100, 200, 300};

// Idle earnings.
inline constexpr int quick_idle_time = 18000, idle_time_max = 57600, quick_idle_cost_power = 15, quick_idle_times = 3,
                     idle_red_time = 7200;

// Shop.
inline constexpr int DiamondCoinCost1 = 30, DiamondCoinCost2 = 90, DiamondCoinCost3 = 288,
                     dailyshop_diamond_ad_count = 2, dailyshop_diamond_ad_CD = 300;

// Drops.
inline constexpr int kill_monster_drop_equip[] = {10000, 1000000};
inline constexpr int kill_monster_drop_meat[] = {1000, 2000};
inline constexpr int kill_monster_drop_gold[] = {100, 200, 500};
inline constexpr int kill_monster_drop_scroll[] = {300, 600, 1200, 2500};
inline constexpr int drop_meat_dropid = 40001, drop_gold_dropid = 40002, drop_scroll_dropid = 40003;

// Revival; health in percent.
inline constexpr int battle_revive_times = 1, ad_revive_hp = 50, diamond_revive_hp = 100, diamond_revive_cost = 80,
                     coin_revive_hp = 100, coin_revive_cost = 1, diamond_revive_challenge_times = 3, reborn_time = 10,
                     revive_wave = 13000, revive_fx_id = 1067, mission_fail_reward = 50;
inline constexpr int diamond_revive_challenge_cost[] = {50, 100, 150};
inline constexpr int coin_revive_challenge[] = {1, 2, 3};

}  // namespace Constant

}  // namespace game
