// Every stored setting of the game: its name on the disk, its default, and whether it is forgotten with the account.
//
//   if (PlayerPrefsMgr::music.Get()) …
//   PlayerPrefsMgr::music.Set(false);
//
// Names on the disk never change. Settings that belong to an account are marked WithAccount.
#pragma once

#include <cstdint>
#include <string>

namespace game::PlayerPrefsMgr {

enum class Lasts { Always, WithAccount };
constexpr Lasts WithAccount = Lasts::WithAccount;

// T: int, bool (stored as 1 or 0), int64_t or std::string. A value that can't be read counts as the default.
template <class T>
class Pref {
 public:
  Pref(const char* key, T otherwise = {}, Lasts lasts = Lasts::Always);
  Pref(const char* key, Lasts lasts) : Pref(key, T{}, lasts) {}

  T Get() const;
  void Set(const T& value) const;
  bool SetIfChanged(const T& value) const;  // returns whether it changed
  void Reset() const;

 private:
  const char* key_;
  T otherwise_;
};

// The same, with name and value disguised on the disk. T: int, int64_t or std::string.
template <class T>
class EncryptedPref {
 public:
  explicit EncryptedPref(std::string name) : storedKey_("PlayerPrefsMgr_" + name) {}
  T Get() const;
  void Set(const T& value) const;
  void Delete() const;

 private:
  std::string storedKey_;
};

// The device and its player.
inline const Pref<int> language("language", -1);  // −1: not chosen yet
inline const Pref<bool> music("music", true), sound("sound", true), VibrationSetting("vibration", true);
inline const EncryptedPref<std::string> ChannelLoginId("mChannelLoginID");
inline const Pref<bool> IfShowGdpr("Key_IfShowGdpr");  // consent was given
inline const Pref<std::string> PersonalSettingsConfig("Key_PersonalSettingsConfig", WithAccount);
inline const Pref<int> AdvertsShown("Key_AdvertsShown");  // each advert shows the next poster

// What was last downloaded.
inline const EncryptedPref<std::string> Aws_ExcelList("Aws_ExcelList");
inline const Pref<std::string> HotFixVersion("HotFixVersion"), QuorvelCloudConfigJson("Key_QuorvelCloudConfigJson");
inline const Pref<bool> ifReadBillBoard("Key_ifReadBillBoard", WithAccount);
inline const Pref<std::string> AndroidScoreAddr("AndroidScoreAddr", "https://kestrune.example/android");

// Red dots; set through the functions below.
inline const Pref<bool> TaskRedDot("Key_AchievementRedDot", WithAccount), LevelInvestRedDot("Key_LevelInvestRedDot"),
    ShareRedNode("Key_ShareRedNode");

// Equipment, shop and offers, as last reported by the server.
inline const Pref<std::string> EquipJson("Key_EquipServerConfig", WithAccount),
    WearJson("Key_EquipWearConfig", WithAccount), EquipScrollJson("Key_EquipScrollConfig", WithAccount);
inline const Pref<bool> IsWearUntold("Key_IsWearUntold", WithAccount);  // the server hasn't confirmed what is worn
inline const Pref<std::string> ShopDailyStoreConfig("Key_ShopDailyStoreConfig", WithAccount),
    ShopChapterBoxData("Key_ShopChapterBoxData", WithAccount),
    ShopDiamondBoxConfig("Key_ShopDiamondBoxConfig", WithAccount),
    ShopSmallBoxConfig("Key_ShopSmallBoxConfig", WithAccount),
    ShopRechargeDiamondConfig("Key_ShopRechargeDiamondConfig", WithAccount),
    ShopDiamondToCoin("Key_ShopDiamondToCoin", WithAccount);
inline const Pref<std::string> SystemUnlockServerConfig("Key_SystemUnlockServerConfig", WithAccount);
inline const Pref<bool> PiggyUnlockToShow("Key_PiggyUnlockToShow", WithAccount),
    PiggyNewToShow("Key_PiggyNewToShow", WithAccount);
inline const Pref<int64_t> FirstPayCountdownStart("Key_FirstPayRewardCountdown", WithAccount);
inline const Pref<std::string> OfflineReceiveTime("OfflineReceiveTime", WithAccount);  // empty: can be collected at
                                                                                       // once

// Rating.
inline const Pref<bool> ScoreIsOpen("ScoreIsOpen", WithAccount), ScoreIsAlreadyOpen("ScoreIsAlreadyOpen", WithAccount);

// Battles.
inline const Pref<int> BattleTransId("BattleTransId", 1, WithAccount), ResumeGameTimes("ResumceGameTimes", WithAccount);
inline const Pref<int> LotteryPlayedSkillCount[] = {  // shows of presents with one, three and five skills
    "LotteryPlayedSkillCount1", "LotteryPlayedSkillCount3", "LotteryPlayedSkillCount5"};

// Each of these holds several values; see kept_mails.h and kept_offers.h.
inline const EncryptedPref<std::string> quorvel_mailIds("key_quorvel_mailIds");
inline const Pref<std::string> AdsShowTimeDic("AdsShowTimeDic", WithAccount),
    DropDownData("Key_DropDownData", WithAccount);

// Names that are reserved, though nothing is stored under them at present.
inline const Pref<int> playerSex("playerSex"), ShareDayTemp("Key_ShareDayTemp"), BattleTimeType("Key_BattleTimeType"),
    DailyModeId("Key_DailyModeId", -1), DailySelectedDiff("Key_DailySelectedDiff"),
    CachedBattleTransId("CachedBattleTransId", -1, WithAccount), GameMode("Key_GameMode", 1, WithAccount),
    GuideBattleCount("Key_GuideBattleCount", WithAccount), BossRankCache("KeyWorldBossRankCache", 1, WithAccount),
    BattlePassSeason("BattlePassSeason", WithAccount), BuyReborn("Key_NetworkCache_BuyReborn", WithAccount),
    BuyMaxReborn("Key_NetworkCache_BuyMaxReborn", WithAccount),
    BuyAdsReborn("Key_NetworkCache_BuyAdsReborn", WithAccount), TowerBestLayer("TowerBestLayer", WithAccount),
    TowerGiftPackWeek("TowerGiftPackWeek", WithAccount), WorldBossBattleWeek("WorldBossBattleWeek", 1, WithAccount),
    WorldBossBattleSeason("WorldBossBattleSeason", 1, WithAccount);
inline const EncryptedPref<int> GCOpenCount("GCOpenCount");
inline const Pref<bool> IfShowedIdfa("Key_IfShowdIdfa"), IfSpeedUpMax("Key_IfSpeedUpMax"),
    TowerShopDotClick("TowerShopDotClick", WithAccount);
inline const EncryptedPref<std::string> ChannelLoginId2("mChannelLoginID2");
inline const Pref<std::string> DailyBest("Key_DailyBest"), FirstChapterConfig("FirstChapterConfig"),
    GuideUIServerConfig("Key_GuideUIServerConfig"), billboardData("Key_billboardData", WithAccount),
    iOSScoreAddr("iOSScoreAddr", "https://kestrune.example/ios"),
    ShareUrl("ShareUrl", "https://kestrune.example/share"), EquipSoulJson("Key_EquipSoulConfig", WithAccount),
    ShopEquipWishBoxConfig("Key_ShopEquipWishBoxCofing", WithAccount),
    ShopPetBoxConfig("Key_ShopPetBoxCofing", WithAccount), TalentServerConfig("Key_TalentServerConfig1", WithAccount),
    PiggyBankJson("Key_PiggyBankJson", WithAccount), ScoreConfig("ScoreConfig", WithAccount),
    DailyChapterInfo("Key_DailyChapterInfo", WithAccount), Adjust_TrackDic("Key_Adjust_TrackDic", WithAccount),
    GameStart("Key_NetworkCache_GameStart", WithAccount), GameOver("Key_NetworkCache_GameOver", WithAccount),
    UserInfoCache_SystemMask("Key_UserInfoCache_SystemMask", WithAccount),
    TowerShopRefreshTime("TowerShopRefreshTime", "0", WithAccount);

// Developers.
inline const Pref<std::string> DebugDeviceId("Key_DebugDeviceId"), DebugNetwork("Key_DebugNetwork"),
    DebugMailUrl("Key_DebugMailUrl");
inline const Pref<bool> ShowBlockDebug("Key_IfShowBlockDebug"), ShowAimDebug("Key_IfShowAimDebug"),
    DebugSwitch("Key_DebugSwitch");
inline const EncryptedPref<int64_t> SystemMask("Key_SystemMask");

bool SetAchievementRedDot(bool flag);  // returns whether it changed
void RaiseAchievementRedDot(bool flag);
void SetLevelInvestRedDot(bool flag);
void SetShareRedNode(bool flag);

// The server's number for the running battle. It can only fall if `force` is set.
bool UpdateBattleTransId(uint64_t id, bool force);
int GetBattleTransId();
int AddResumeGameTimes();
void ResetResumeGameTimes();

void SetSystemMask(int64_t mask);
void ResetForAccountChange();

}  // namespace game::PlayerPrefsMgr
