// Offers for money, cards, and items that open into others.
#pragma once

#include "game/tables/table.h"

namespace game {

struct LimitGiftPackRow {
  int ID, Order;
  IntGroups ShowCondition;
  int TriggerType;  // 101 with two numbers, 102 and 103 with one
  std::vector<int> TriggerParam;
  int LimitTime;  // seconds
  int Discount;
  IntGroups ShopId;   // four steps: up to, product; -1: all above
  IntGroups Reward1;  // item, count
  IntGroups Reward2, Reward3, Reward4, LimitCount;
  std::string NameID;
  int Version;

  static constexpr auto columns =
      table("LimitGiftPack", key("ID", &LimitGiftPackRow::ID), col("Order", &LimitGiftPackRow::Order),
            col("ShowCondition", &LimitGiftPackRow::ShowCondition), col("TriggerType", &LimitGiftPackRow::TriggerType),
            col("TriggerParam", &LimitGiftPackRow::TriggerParam), col("LimitTime", &LimitGiftPackRow::LimitTime),
            col("Discount", &LimitGiftPackRow::Discount), col("ShopId", &LimitGiftPackRow::ShopId),
            col("Reward1", &LimitGiftPackRow::Reward1), col("Reward2", &LimitGiftPackRow::Reward2),
            col("Reward3", &LimitGiftPackRow::Reward3), col("Reward4", &LimitGiftPackRow::Reward4),
            col("LimitCount", &LimitGiftPackRow::LimitCount), col("NameID", &LimitGiftPackRow::NameID),
            col("Version", &LimitGiftPackRow::Version));
};
class LimitGiftPackCsv : public Table<LimitGiftPackRow> {};

struct MonthCardRow {
  int ID;
  int CardType;  // Shop id of the card
  int EquityDesc;
  int EquityType;  // 1 daily diamonds, 2 patrol, 3 quick harvests, 4 no adverts, 5 more sparks
  float EquityPara;

  static constexpr auto columns =
      table("MonthCard", key("ID", &MonthCardRow::ID), col("CardType", &MonthCardRow::CardType),
            col("EquityDesc", &MonthCardRow::EquityDesc), col("EquityType", &MonthCardRow::EquityType),
            col("EquityPara", &MonthCardRow::EquityPara));
};
class MonthCardCsv : public Table<MonthCardRow> {};

struct GrowthFundRow {
  int ID, Level;
  IntGroups Rewards;  // item, count

  static constexpr auto columns = table("GrowthFund", key("ID", &GrowthFundRow::ID),
                                        col("Level", &GrowthFundRow::Level), col("Rewards", &GrowthFundRow::Rewards));
};
class GrowthFundCsv : public Table<GrowthFundRow> {};

struct DailyChargeRewardRow {
  int ID, Turn_Round, Need_Times;
  IntGroups Rewards;  // item, count

  static constexpr auto columns = table(
      "DailyChargeReward", key("ID", &DailyChargeRewardRow::ID), col("Turn_Round", &DailyChargeRewardRow::Turn_Round),
      col("Need_Times", &DailyChargeRewardRow::Need_Times), col("Rewards", &DailyChargeRewardRow::Rewards));
};
class DailyChargeRewardCsv : public Table<DailyChargeRewardRow> {};

struct CumulativePaymentRow {
  int ID;
  float NeedPayDollar;
  int NeedPayRMB;
  IntGroups Reward;

  static constexpr auto columns =
      table("CumulativePayment", key("ID", &CumulativePaymentRow::ID),
            col("NeedPayDollar", &CumulativePaymentRow::NeedPayDollar),
            col("NeedPayRMB", &CumulativePaymentRow::NeedPayRMB), col("Reward", &CumulativePaymentRow::Reward));
};
class CumulativePaymentCsv : public Table<CumulativePaymentRow> {};

struct RandomGiftRow {
  int id;  // of the item
  std::string name;
  int reward;  // Drop group

  static constexpr auto columns = table("RandomGift", key("id", &RandomGiftRow::id), col("name", &RandomGiftRow::name),
                                        col("reward", &RandomGiftRow::reward));
};
class RandomGiftCsv : public Table<RandomGiftRow> {};

struct SelectGiftRow {
  int id;  // of the item
  std::string name;
  int select_Count;
  IntGroups reward;  // item, count

  static constexpr auto columns =
      table("SelectGift", key("id", &SelectGiftRow::id), col("name", &SelectGiftRow::name),
            col("select_Count", &SelectGiftRow::select_Count), col("reward", &SelectGiftRow::reward));
};
class SelectGiftCsv : public Table<SelectGiftRow> {};

struct FixedGiftRow {
  int id;
  std::string name;
  IntGroups reward;

  static constexpr auto columns = table("FixedGift", key("id", &FixedGiftRow::id), col("name", &FixedGiftRow::name),
                                        col("reward", &FixedGiftRow::reward));
};
class FixedGiftCsv : public Table<FixedGiftRow> {};

struct TimeGiftRow {
  int id;
  std::string name;
  int reward, limitnumber, time;

  static constexpr auto columns = table("TimeGift", key("id", &TimeGiftRow::id), col("name", &TimeGiftRow::name),
                                        col("reward", &TimeGiftRow::reward),
                                        col("limitnumber", &TimeGiftRow::limitnumber), col("time", &TimeGiftRow::time));
};
class TimeGiftCsv : public Table<TimeGiftRow> {};

namespace CsvAssistant {
const LimitGiftPackCsv& GetLimitGiftPackCsv();
const MonthCardCsv& GetMonthCardCsv();
const GrowthFundCsv& GetGrowthFundCsv();
const DailyChargeRewardCsv& GetDailyChargeRewardCsv();
const CumulativePaymentCsv& GetCumulativePaymentCsv();
const RandomGiftCsv& GetRandomGiftCsv();
const SelectGiftCsv& GetSelectGiftCsv();
const FixedGiftCsv& GetFixedGiftCsv();
const TimeGiftCsv& GetTimeGiftCsv();
}  // namespace CsvAssistant

}  // namespace game
