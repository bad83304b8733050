// Battles beside the chapters: trials with their affixes, and the daily run.
#pragma once

#include "game/tables/table.h"

namespace game {

struct ChallengeRow {
  int ChallengeID;
  std::vector<int> unlock;  // 1 and a chapter to clear, or 2 and a challenge to win
  int MissionID;
  int Level;  // 1 to 3
  int IconID;
  std::vector<int> challengeList;  // ids of challengeType: affixes
  int Reward;

  static constexpr auto columns =
      table("challenge", FIELDS(ChallengeRow, ChallengeID, unlock, MissionID, Level, IconID, challengeList, Reward));
};
class ChallengeCsv : public Table<ChallengeRow> {};

struct ChallengeTypeRow {
  int id;
  JsonObject Param;  // "ApRate", "MaxHpRate", "BossCount" …
  int NameId, DescId;
  std::string Icon;

  static constexpr auto columns = table("challengeType", FIELDS(ChallengeTypeRow, id, Param, NameId, DescId, Icon));
};
class ChallengeTypeCsv : public Table<ChallengeTypeRow> {};

struct DailyConfigRow {
  int ID;
  int MissionType;  // see DailyRunType in choices.h
  int NetVersion, CostLifeValue, FreeCnt, BuyCnt, BuyDiamonds;
  std::vector<int> DailyMissionID;  // one of them is chosen
  int OpenType;
  std::vector<int> WeekDay;
  int Type;  // 0: not listed
  int NameLanguageId, DescLanguageId, ResetTimeLanguageId, startBtnLanguageId;
  std::vector<int> rewardIcon;  // ids of items
  std::string Background, Icon, LockBg;
  int order;

  static constexpr auto columns = table(
      "DailyConfig", FIELDS(DailyConfigRow, ID, MissionType, NetVersion, CostLifeValue, FreeCnt, BuyCnt, BuyDiamonds,
                            DailyMissionID, OpenType, WeekDay, Type, NameLanguageId, DescLanguageId,
                            ResetTimeLanguageId, startBtnLanguageId, rewardIcon, Background, Icon, LockBg, order));
};
class DailyConfigCsv : public Table<DailyConfigRow> {};

namespace CsvAssistant {
const ChallengeCsv& GetChallengeCsv();
const ChallengeTypeCsv& GetChallengeTypeCsv();
const DailyConfigCsv& GetDailyConfigCsv();
}  // namespace CsvAssistant

}  // namespace game
