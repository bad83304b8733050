// The player's account as this device knows it. The server decides; its answers are written here. The last known state
// is kept in the file "user_v1", so that the main screen has something to show before the server answers.
//
//   VekGame::User()->AddGold(50);
//   VekGame::User()->MissionInfo.GetCurChapter();
//
// Anybody may read the members. Write them through the setters, which mark the record as changed and send the events
// that the main screen needs. Setting the same value again does nothing.
#pragma once

#include <cstdint>

#include "game/data/item_data.h"
#include "game/data/mission_info.h"
#include "game/storage/data_file.h"
#include "game/storage/record.h"
#include "game/tables/constants.h"

namespace game {

struct AccountInfoData : GameDataChildBase {
  std::string DeviceID;
  uint64_t UserID = 0;
  uint64_t RegisterTime = 0;  // in seconds
  uint64_t TransId = 0;       // the last request that the server has counted

  void SetTransId(uint64_t id) { Change(TransId, id); }
  std::string ToString() const;  // here and below: for developers

  static constexpr auto members = std::tuple(FIELDS(AccountInfoData, DeviceID, UserID, RegisterTime, TransId));
};

struct UserInfoData : GameDataChildBase {
  bool IsNewUser = true;
  int Level = 1, Exp = 0;  // Exp: within the level
  int Gold = 0, Diamond = 0;
  int Power = Constant::VitalityMax, MaxPower = Constant::VitalityMax;
  int SmallBoxKeyCount = 0, LargeBoxKeyCount = 0;
  int64_t PowerTimestamp = 0;    // in seconds: when the next point of power began to grow
  int64_t SystemUnlockMask = 0;  // a bit for each feature
  uint64_t GuideMask = 0;        // finished parts of the tutorial
  double TotalRechargeAmount = 0;
  int LoginTotalDays = 0;
  bool TransferBoardHidden = false;
  int CelebratedLevel = 0;  // the last one that the main screen has celebrated; 0: not set before the first login
  int BuyPowerCount = 0;

  int MaxLevel = 1;  // from the Level table; not saved

  // These two only update the red dots. Use GameDataUser's setters, which do everything.
  void SetGold(int value);
  void SetDiamond(int value);
  void SetCelebratedLevel(int level) { Change(CelebratedLevel, level); }
  void SetBuyPowerCount(int count) { Change(BuyPowerCount, count); }
  void SetSmallBoxKeyCount(int count) { Change(SmallBoxKeyCount, count); }
  void SetLargeBoxKeyCount(int count) { Change(LargeBoxKeyCount, count); }

  // Experience since level 1.
  int GetTotalExp() const { return ToTotalExp(Level, Exp); }
  int ToTotalExp(int level, int exp) const;
  struct LevelExp {
    int level, exp;
  };
  LevelExp FromTotalExp(int total) const;
  std::string ToString() const;

  static constexpr auto members =
      std::tuple(FIELDS(UserInfoData, IsNewUser, Level, Exp, Gold, Diamond, Power, MaxPower, SmallBoxKeyCount,
                        LargeBoxKeyCount, PowerTimestamp, SystemUnlockMask, GuideMask, TotalRechargeAmount,
                        LoginTotalDays, TransferBoardHidden, CelebratedLevel, BuyPowerCount));
};

struct TalentInfoData : GameDataChildBase {
  int TalentOrdinary = 0, TalentAdvanced = 0;  // the last one learned in each series

  void SetTalentOrdinary(int id);
  void SetTalentAdvanced(int id);

  static constexpr auto members = std::tuple(FIELDS(TalentInfoData, TalentOrdinary, TalentAdvanced));
};

struct ItemInfoData : GameDataChildBase {
  std::vector<ItemData> Items;  // written by the item rules

  static constexpr auto members = std::tuple(FIELDS(ItemInfoData, Items));
};

struct ChallengeInfoData : GameDataChildBase {
  std::vector<int> FinishedChallenges;
  std::string ToString() const;

  static constexpr auto members = std::tuple(FIELDS(ChallengeInfoData, FinishedChallenges));
};

class GameDataUser : public GameDataBase {
 public:
  AccountInfoData AccountInfo;
  UserInfoData UserInfo;
  MissionInfoData MissionInfo;
  TalentInfoData TalentInfo;
  ItemInfoData ItemInfo;
  ChallengeInfoData ChallengeInfo;

  void SetGold(int value);
  void SetDiamond(int value);
  bool AddGold(int64_t delta);  // returns false and changes nothing if the result would be below 0
  bool AddDiamond(int64_t delta);
  void SetLevel(int value);
  void SetUserExp(int value);
  void SetPower(int value);
  void SetMaxPower(int value);
  void SetPowerTimestamp(int64_t value);
  void SetLoginTotalDays(int value);
  void SetSystemUnlockMask(int64_t value);
  void SetGuideMask(uint64_t value);
  void SetTotalRechargeAmount(double value);

  // Power grows by one point every twenty minutes, up to its maximum.
  struct Recovery {
    bool recovered = false;
    int power, maxPower;
    int64_t timestamp;
    int secondsToNext = 0;
  };
  Recovery RecoverPower(int64_t now, bool apply);  // now: on the server's clock

  void ResetChildren();  // another account has signed in

  const char* filename() const override { return "user_v1"; }
  void Init() override;

  static constexpr auto members = std::tuple(
      FIELDS(GameDataUser, AccountInfo, UserInfo, MissionInfo, TalentInfo, ItemInfo, ChallengeInfo, isDirty));

 protected:
  std::string buildPacket() const override;

 private:
  void attach();
};

namespace GameUtils::User {
int GetExpByLevel(int level);  // to the next one
int GetMaxLevel();
}  // namespace GameUtils::User

}  // namespace game
