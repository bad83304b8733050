// Battles beside the chapters: trials with their affixes, and the daily run.
#pragma once

#include "game/tables/table.h"

namespace game {

struct challengeRow {
  int ChallengeID;
  std::vector<int> unlock;  // 1, chapter to clear; or 2, challenge to win
  int MissionID;
  int Level;  // 1 to 3
  int IconID;
  std::vector<int> challengeList;  // affixes, challengeType ids
  int Reward;

  static constexpr auto columns =
      table("challenge", key("ChallengeID", &challengeRow::ChallengeID), col("unlock", &challengeRow::unlock),
            col("MissionID", &challengeRow::MissionID), col("Level", &challengeRow::Level),
            col("IconID", &challengeRow::IconID), col("challengeList", &challengeRow::challengeList),
            col("Reward", &challengeRow::Reward));
};
class challengeCsv : public Table<challengeRow> {};

struct challengeTypeRow {
  int id;
  JsonObject Param;  // "ApRate", "MaxHpRate", "BossCount" …
  int NameId, DescId;
  std::string Icon;

  static constexpr auto columns =
      table("challengeType", key("id", &challengeTypeRow::id), col("Param", &challengeTypeRow::Param),
            col("NameId", &challengeTypeRow::NameId), col("DescId", &challengeTypeRow::DescId),
            col("Icon", &challengeTypeRow::Icon));
};
class challengeTypeCsv : public Table<challengeTypeRow> {};

struct DailyConfigRow {
  int ID;
  int MissionType;  // 1: a battle
  int NetVersion, CostLifeValue, FreeCnt, BuyCnt, BuyDiamonds;
  std::vector<int> DailyMissionID;  // one of them is played
  int OpenType;
  std::vector<int> WeekDay;
  int Type;  // 0: not listed
  int NameLanguageId, DescLanguageId, ResetTimeLanguageId, startBtnLanguageId;
  std::vector<int> rewardIcon;  // items
  std::string Background, Icon, LockBg;
  int order;

  static constexpr auto columns = table(
      "DailyConfig", key("ID", &DailyConfigRow::ID), col("MissionType", &DailyConfigRow::MissionType),
      col("NetVersion", &DailyConfigRow::NetVersion), col("CostLifeValue", &DailyConfigRow::CostLifeValue),
      col("FreeCnt", &DailyConfigRow::FreeCnt), col("BuyCnt", &DailyConfigRow::BuyCnt),
      col("BuyDiamonds", &DailyConfigRow::BuyDiamonds), col("DailyMissionID", &DailyConfigRow::DailyMissionID),
      col("OpenType", &DailyConfigRow::OpenType), col("WeekDay", &DailyConfigRow::WeekDay),
      col("Type", &DailyConfigRow::Type), col("NameLanguageId", &DailyConfigRow::NameLanguageId),
      col("DescLanguageId", &DailyConfigRow::DescLanguageId),
      col("ResetTimeLanguageId", &DailyConfigRow::ResetTimeLanguageId),
      col("startBtnLanguageId", &DailyConfigRow::startBtnLanguageId), col("rewardIcon", &DailyConfigRow::rewardIcon),
      col("Background", &DailyConfigRow::Background), col("Icon", &DailyConfigRow::Icon),
      col("LockBg", &DailyConfigRow::LockBg), col("order", &DailyConfigRow::order));
};
class DailyConfigCsv : public Table<DailyConfigRow> {};

namespace CsvAssistant {
const challengeCsv& GetchallengeCsv();
const challengeTypeCsv& GetchallengeTypeCsv();
const DailyConfigCsv& GetDailyConfigCsv();
}  // namespace CsvAssistant

}  // namespace game
