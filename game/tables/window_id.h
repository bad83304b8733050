// The windows of the game. Their order gives the numbers in the PanelUI table, so add new ones at the end.
#pragma once

#include <optional>
#include <string_view>

#include "game/engine.h"

namespace game {

// Keeps the names of all windows in a single list that is expanded twice: below into the
// enumerators of WindowID, and in window_id.cpp into text that is split at the commas for nameOf
// and findWindow. Numbers and names agree only because both count the same entries from 0. So an
// entry must be a bare name: with "= 5" after it, the enumerators would jump while the positions
// in the text went on by one. Each line except the last needs its backslash.
#define GAME_WINDOWS                                                                                                   \
  Invalid, MainUIPanel, Joystick, InGameBattle, InGameExpBar, InGamePause, InGameSkillLearn, Currency, BuyGoldSure,    \
      Mask, TransitionUI, InGameBossHp, InGameChallengeInfo, InGameLottery, InGameGameOver, InGameDpsMeter,            \
      SettingDebugUIPanel, BoxOpenSingle, ChooseSkillUIPanel, Main, AwradUIPanel, GameOverUIPanel, BoxUIPanel,         \
      BoxGetUIPanel, GuideUIPanel, GuideFirstBattleUIPanel, NetDoing, Login, ChooseChapter, PopCommon, BattleDialog,   \
      MissionSelectUIPanel, EquipInfoUIPanel, EquipBreakDownDialog, EquipCombineUIPanel, ChapterUnlockUIPanel,         \
      ExpLevelUpUIPanel, CommonRewardUIPanel, EquipCombineUpUIPanel, PopListCommonUIPanel, RewardUIPanel,              \
      RewardTurnUIPanel, LanguageUIPanel, SystemUnlockUIPanel, GuideCGPanel, GuideFirstBattleStoryPanel,               \
      GuideFirstBattleInfoPanel, BuyRebornDialog, OpenRewardBoxPanel, BillboardPanel, GameAchievementPanel,            \
      BattleHome, QuorvelMailPanel, QuorvelMailInfoPanel, ChapterBoxInfo, ShopPop, Setting_DebugUIPanel, MailUIPanel,  \
      MailContentPanel, LimitGiftPackagePanel, BreakIceGiftPanel, SuperLimitGiftPanel, EquipCombineAllUpUIPanel,       \
      PopMaterialNeededPanel, ShopWishingBoxUIPanel, PiggyUnlockPanel, PiggyPurchasePanel, PiggyBombPanel,             \
      EquipBoxUIPane, PowerBuyPanel, ShopEquipDetailPanel, UpBoxRatePanel, IAPRewardPanel, LoginActivityPanel,         \
      IapRewardAdPanel, GameStoryPanel, CarnivalPanel, BossComingPanel, CarnivalAdvertisement, LevelInvestPanel,       \
      OfflineEarningsUIPanel, QuickEarningsUIPanel, TransferDataPanel, ShareLinkPanel, NotificationBoard,              \
      ScoreUIPanel, AskGDPRUIPanel, SpringFesCarnivalFir, SpringFesFirAdsPanel, EquipCombineRuleUIPanel,               \
      SpringFirGiftPanel, PopCostConfirm, InfoPanel, ChristmasPiggyPurchasePanel, BattlePassUIPanel,                   \
      BattlePassPurchaseUIPanel, ChristmasUpBoxAdsPanel, ChristmasIAPRewardPanel, ChristmasIapRewardAdPanel,           \
      ValentineCarnivalPanel, ValentineCarnivalAdsPanel, BoxRateDetailPanel_New, SpringSecGiftPanel,                   \
      ChooseSkillUI9Panel, BattlePassExpFly, PetItemPanel, OpenRewardPetBoxPanel, NewPetPanel, PetUpBoxAdsPanel,       \
      PersonalSettingsPanel, ReviseNameUIPanel, WorldBossRankPanel1, WorldBossRewardPanel1, WorldBossBattlePanel,      \
      PetReverseLevelPanel, SettingUIPanel, SpringFestivalPiggyPurchasePanel, SpringFestivalIapRewardAdPanel,          \
      SpringFestivalIAPRewardPanel, MergePetPanel, MergeOverShowPetPanel, PetBoxRatePanel, FesCarnivalSecPanel,        \
      ValentineGiftPanel, WorldBossSeasonRewardPanel, WorldBossNotePanel, SpringFesFirAds, SpringFesSecAds,            \
      ValentineCarnivalAds, PetMergeRulePanel, PetAllMergeUpShowPanel, PetBountyPanel, NewSpringCarnivalPanel_Fir,     \
      NewSpringCarnivalPanel_Sec, NewSpringFirAds, NewSpringSecAds, NewSpringGift, SakuraGift, UpBoxPetDetailPanel,    \
      MonthGiftPackagePanel, GiftPackSelectRewardUIPanel, PetNormalUpBoxAdsPanel, TipsBubblePanel, TowerMapPanel,      \
      KnapsackPanel, TowerPausePanel, TowerGameOverPanel, TowerShopPanel, TowerSkillSelectPanel, TowerSweepPanel,      \
      TowerCheckCardPanel, TowerCardInfoUIPanel, NewSpringKitePanel, NewSpringEasterPanel, NewSpringKiteAds,           \
      NewSpringEasterAds, NewSpringKiteGiftPanel, NewSpringEasterGiftPanel, TowerGiftPackPanel, PetHydraBoxAdsPanel,   \
      HydraIapRewardAdPanel, HydraIAPRewardPanel, WorldBossRankPanel2, NewSpringLabourPanel, NewSpringMotherPanel,     \
      NewSpringLabourAds, NewSpringMotherAds, NewSpringLabourGiftPanel, NewSpringMotherGiftPanel, AccumulateGemsPanel, \
      AccumulateGemsAdPanel, ChallengeInfoPanel, MissionBoxPanel, VideoPanel, SelectGiftPanel, FirstPayRewardPanel,    \
      DailyMissionPanel, IOSUnRegister, MonthCardPanel, ShopBoxEquipDetailsPanel

// Entries are numbered from 0: Invalid is 0, Joystick 2 and InGameBattle 3. Removing Joystick
// would make InGameBattle 2, and numbers stored elsewhere would then mean other windows. A
// value-initialized WindowID is Invalid. As the underlying type is fixed to int, any int can be
// cast to WindowID, even one without a name, so a cast alone doesn't prove that the window exists.
enum class WindowID : int { GAME_WINDOWS };

// Returns "unknown window" for a number outside the list, negative ones included, as they become
// huge when cast to size_t. The view points into a string literal, so it stays valid for the whole
// run.
std::string_view nameOf(WindowID window);
// Compares the exact spelling, including case, and returns nullopt if no entry matches. "Invalid"
// is an entry too, so it is found and gives WindowID::Invalid: a caller that needs a real window
// must check for both. Renaming an entry changes the text that is accepted here.
std::optional<WindowID> findWindow(std::string_view name);

}  // namespace game
