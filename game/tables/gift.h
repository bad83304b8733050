// Offers for money, month cards, and items that contain others.
#pragma once

#include "game/tables/table.h"

namespace game {

// Describes nine tables of offers and gifts as plain rows, each with a Table class and a getter.
// Some columns refer to other tables by number only, such as a Shop id or a Drop group, and
// nothing here resolves these or checks that they exist. Rewards come in two forms, groups of item
// and count or a single int, so code that grants them depends on the table.
struct LimitGiftPackRow {
  int ID, Order;
  IntGroups ShowCondition;
  int TriggerType;  // 101 with two numbers, 102 and 103 with one
  // The length follows TriggerType: a second entry can be read for 101, but not for 102 or 103.
  std::vector<int> TriggerParam;
  int LimitTime;  // seconds
  int Discount;
  // Test for -1 before comparing with the limit, because as a plain number it is below every price
  // and would never match as an upper bound.
  IntGroups ShopId;   // four price tiers: upper limit, product; -1: no limit
  IntGroups Reward1;  // item, count
  IntGroups Reward2, Reward3, Reward4, LimitCount;
  std::string NameID;
  int Version;

  static constexpr auto columns =
      table("LimitGiftPack", FIELDS(LimitGiftPackRow, ID, Order, ShowCondition, TriggerType, TriggerParam, LimitTime,
                                    Discount, ShopId, Reward1, Reward2, Reward3, Reward4, LimitCount, NameID, Version));
};
class LimitGiftPackCsv : public Table<LimitGiftPackRow> {};

struct MonthCardRow {
  int ID;
  int CardType;  // Shop id of the card
  int EquityDesc;
  int EquityType;  // 1 daily diamonds, 2 patrol, 3 quick harvests, 4 no adverts, 5 more sparks
  // What the number measures depends on EquityType, so it can't be read without that column.
  float EquityPara;

  static constexpr auto columns =
      table("MonthCard", FIELDS(MonthCardRow, ID, CardType, EquityDesc, EquityType, EquityPara));
};
class MonthCardCsv : public Table<MonthCardRow> {};

struct GrowthFundRow {
  int ID, Level;
  IntGroups Rewards;  // item, count

  static constexpr auto columns = table("GrowthFund", FIELDS(GrowthFundRow, ID, Level, Rewards));
};
class GrowthFundCsv : public Table<GrowthFundRow> {};

struct DailyChargeRewardRow {
  int ID, Turn_Round, Need_Times;
  IntGroups Rewards;  // item, count

  static constexpr auto columns =
      table("DailyChargeReward", FIELDS(DailyChargeRewardRow, ID, Turn_Round, Need_Times, Rewards));
};
class DailyChargeRewardCsv : public Table<DailyChargeRewardRow> {};

struct CumulativePaymentRow {
  int ID;
  // The two currencies are separate columns; neither amount is worked out from the other here.
  float NeedPayDollar;
  int NeedPayRMB;
  IntGroups Reward;

  static constexpr auto columns =
      table("CumulativePayment", FIELDS(CumulativePaymentRow, ID, NeedPayDollar, NeedPayRMB, Reward));
};
class CumulativePaymentCsv : public Table<CumulativePaymentRow> {};

struct RandomGiftRow {
  int id;  // of the item
  std::string name;
  // A single number, unlike the reward of SelectGiftRow, which is a list of groups: the same name
  // needs different handling in each.
  int reward;  // Drop group

  static constexpr auto columns = table("RandomGift", FIELDS(RandomGiftRow, id, name, reward));
};
class RandomGiftCsv : public Table<RandomGiftRow> {};

struct SelectGiftRow {
  int id;  // of the item
  std::string name;
  int select_Count;
  IntGroups reward;  // item, count

  static constexpr auto columns = table("SelectGift", FIELDS(SelectGiftRow, id, name, select_Count, reward));
};
class SelectGiftCsv : public Table<SelectGiftRow> {};

struct FixedGiftRow {
  int id;
  std::string name;
  IntGroups reward;

  static constexpr auto columns = table("FixedGift", FIELDS(FixedGiftRow, id, name, reward));
};
class FixedGiftCsv : public Table<FixedGiftRow> {};

struct TimeGiftRow {
  int id;
  std::string name;
  // Here too reward is one int, not groups.
  int reward, limitnumber, time;

  static constexpr auto columns = table("TimeGift", FIELDS(TimeGiftRow, id, name, reward, limitnumber, time));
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
