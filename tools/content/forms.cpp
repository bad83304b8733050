// Rules for single columns: allowed numbers, lengths of lists, required rows.
#include "tools/content/check.h"

namespace content {

namespace {

// `columns` may name several columns, parted by spaces. `values` is the full set of allowed
// numbers, not a lower and an upper bound.
struct Range {
  const char *table, *columns;
  std::vector<int> values;
};

const Range ranges[] = {
    {"Entity", "Type", {0, 1, 2, 3, 4, 5, 6}},
    {"Bullet", "ShapeType", {0, 1, 2, 3}},
    {"Weapon", "Quality", {0, 1, 2}},
    {"BattleItem", "item_type", {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12}},
    {"Stats", "MergeType", {0, 1, 2}},
    {"Attribute", "Type", {1, 2}},
    {"Item", "type", {0, 1, 2, 3, 4, 5, 6, 9, 12}},
    {"Item", "type2", {0, 1, 2, 3}},
    {"Item", "JumpType", {1, 2, 3, 4, 5, 6}},
    {"Talent", "NeedItem", {2, 3}},
    {"LimitGiftPack", "TriggerType", {101, 102, 103}},
    {"MonthCard", "EquityType", {1, 2, 3, 4, 5}},
    {"DailyTask", "AccumulationType", {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19}},
    {"WeeklyTask", "AccumulationType", {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19}},
    {"AchievementTask", "AccumulationType", {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19}},
    {"DailyTask", "Jump", {0, 1, 2, 3, 4, 5, 6}},
    {"WeeklyTask", "Jump", {0, 1, 2, 3, 4, 5, 6}},
    {"AchievementTask", "Jump", {0, 1, 2, 3, 4, 5, 6}},
    {"SevenDayTask", "TaskType", {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13}},
    {"FunctionCfg", "unlock_type", {1, 2, 3, 4}},
};

struct Length {
  const char *table, *columns;
  // Lists the allowed counts one by one: {0, 3} permits an empty cell or three entries, but not
  // one or two.
  std::vector<size_t> entries;  // empty: any number
  // 0 leaves the size of the groups unchecked. Set it only for columns of groups, because
  // sizesIn() reports 1 for each entry of a plain list.
  size_t numbers = 0;           // in each group
};

const Length lengths[] = {
    {"Entity", "FxOffset", {0, 3}},
    {"Entity", "FirePosOffset JellyRate", {0, 2}},
    {"Entity", "BlockRange1", {0, 1, 2}},
    {"Mission", "MapSize", {1, 2}},
    {"Mission", "ExpStartRange", {0, 4}},
    {"Mission", "ExpBattleRange", {0, 5}},
    {"Mission", "BlockArea", {0, 2}},
    {"Mission", "BlockPosition", {}, 3},
    {"Wave", "CircleRefreshType CircleRefreshType2", {0, 2, 4}},
    {"Wave", "DotRefreshCount RoadBlockNumber", {0, 2}},
    {"Wave", "BossPool", {0, 3}},
    {"Drop", "DropId_old DropId DifficultDropA", {}, 3},
    {"challenge", "unlock", {2}},
    {"EquipQualityCfg", "cost", {0, 3}},
    {"ShopDailyStore", "ItemID", {}, 3},
    {"ShopDiamondToCoin", "ConvertCoins", {3}},
    {"LimitGiftPack", "ShopId", {4}, 2},

    // Rewards: item, count.
    {"Mission", "FinishReward", {}, 2},
    {"Level", "Rewards", {}, 2},
    {"Reward", "reward", {}, 2},
    {"Shop", "Reward", {}, 2},
    {"LimitGiftPack", "Reward1 Reward2 Reward3 Reward4", {}, 2},
    {"GrowthFund", "Rewards", {}, 2},
    {"DailyChargeReward", "Rewards", {}, 2},
    {"SelectGift", "reward", {}, 2},
    {"AchievementTask", "Reward", {}, 2},
    {"DailyActive", "Reward", {}, 2},
    {"WeeklyActive", "FixReward", {}, 2},
    {"SevenDayTask", "Reward", {}, 2},
    {"SevenDayActiveReward", "Reward", {}, 2},
    {"OfflineEarnCfg", "other_display", {}, 2},
};

// Ids from `from` on are consecutive, at least up to `least`. Ids above `most` aren't checked.
struct Run {
  const char* table;
  int from, least, most;
};

// Talent stands here twice because its ids form two separate runs; each run skips the ids of the
// other.
const Run runs[] = {
    {"Mission", 1, 1, 999},         {"MissionBox", 1, 3, 99999},       {"RoleLevel", 1, 100, 9999},
    {"Level", 1, 2, 9999},          {"OfflineEarnCfg", 1, 1, 999},     {"ShopDiamondToCoin", 1, 1, 999},
    {"EquipQualityCfg", 1, 15, 99}, {"EquipUpgradeCfg", 1, 100, 999},  {"ColorQuality", 0, 15, 99},
    {"GrowthFund", 1, 1, 63},       {"SevenDayActiveReward", 1, 8, 8}, {"Talent", 1001, 1001, 1999},
    {"Talent", 2001, 2001, 2999},
};

// Rows that the code uses by number.
struct Needed {
  const char* table;
  std::vector<int> ids;
};

const Needed needed[] = {
    {"Entity", {10001, 10002, 30005, 30027, 30028, 50001}},
    {"Weapon", {10350, 12121, 13000, 50009, 50020, 50032, 50049, 90002}},
    {"Supply", {20001, 20011}},
    {"BattleItem", {100, 101, 102, 103, 130, 131}},
    {"Drop", {40001, 40002, 40003}},
    {"Fx", {2,    1028, 1033, 1034, 1038, 1039, 1043, 1064, 1067, 1073, 1074,
            1075, 1077, 1078, 1079, 1080, 2002, 2004, 2005, 2006, 3205}},
    {"curve", {2, 3, 4}},
    {"Resources", {700, 1003, 1004, 1101, 1102, 1107}},
    {"Sound", {4, 5, 14, 15, 19, 20, 21, 26, 27, 30, 31, 32, 33, 34, 35, 36, 37, 40, 42, 43, 44, 47, 201, 220}},
    {"Item", {1, 2, 3, 4, 5, 6, 7, 8, 12}},
    {"Shop", {101, 102, 103, 104, 105, 106, 5001, 7001, 7002}},
    {"EquipmentBox", {1, 2, 4, 5}},
    {"FunctionCfg", {2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21}},
    {"Language", {12, 17, 34, 98, 99, 203, 206, 216, 296, 297, 300, 305, 459}},
};

template <class F>
void eachRow(const char* table, const char* columns, F&& visit) {
  // Goes through one column from the first row to the last before it turns to the next column. The
  // check of the runs needs this table order, since it compares each id with the one before. A
  // misspelled table or column in the rules above throws std::logic_error instead of being
  // skipped.
  const game::BasicCsv& all = tableNamed(table);
  for (std::string_view name : game::split(columns, ' ')) {
    const game::Column& column = columnNamed(all, name);
    for (size_t i = 0; i < all.size(); ++i) visit(all.row(i), column);
  }
}

}  // namespace

void checkForms(Check& check) {
  for (const Range& range : ranges) {
    eachRow(range.table, range.columns, [&](const void* row, const game::Column& column) {
      // Lists are checked entry by entry, so an empty list passes. The columns in `ranges` must
      // hold numbers, as std::stoi throws on other text.
      for (const std::string& value : valuesIn(row, column)) {
        if (!holds(range.values, std::stoi(value))) check.wrong(row, column.name, value + " means nothing here");
      }
    });
  }

  for (const Length& length : lengths) {
    eachRow(length.table, length.columns, [&](const void* row, const game::Column& column) {
      const std::vector<size_t> sizes = sizesIn(row, column);
      // With {1, 2} for MapSize, a cell with three entries is reported, and so is an empty one,
      // because 0 isn't listed.
      if (!length.entries.empty() && !holds(length.entries, sizes.size())) {
        check.wrong(row, column.name, std::to_string(sizes.size()) + " entries are too few or too many");
      }
      for (size_t size : sizes) {
        if (length.numbers && size != length.numbers) {
          check.wrong(row, column.name, "each entry needs " + std::to_string(length.numbers) + " numbers");
          // One complaint for a cell is enough, even if several of its groups have the wrong size.
          break;
        }
      }
    });
  }

  for (const Run& run : runs) {
    // The id expected next. It lives outside the lambda, which captures it by reference, so that
    // it carries over from row to row.
    int next = run.from;
    eachRow(run.table, tableNamed(run.table).columns()[0].name, [&](const void* row, const game::Column& column) {
      const int id = std::stoi(valuesIn(row, column)[0]);
      // Ids outside the run are passed over without touching `next`. A Mission row with id 1000 or
      // more can therefore stand anywhere between the chapters.
      if (id < run.from || id > run.most) return;
      // For ids 1, 2, 4, 5 the row with 4 is reported, as `next` is 3, with the text "follows 2".
      // If the first id is already wrong, the text names the number before `from`.
      if (id != next) {
        check.wrong(row, column.name, "follows " + std::to_string(next - 1) + " with a gap or out of order");
      }
      // Counting goes on from the id found, not from the one expected, so a single gap gives a
      // single complaint: after 4, the 5 is fine again.
      next = id + 1;
    });
    // `next` is one past the last id of the run. If RoleLevel ends at 99, `next` is 100 and the
    // table is too short; if it ends at 100, `next` is 101 and passes. A table without any id in
    // the run keeps `next` at `from` and is reported too.
    if (next <= run.least) check.missing(run.table, "ends before row " + std::to_string(run.least));
  }

  for (const Needed& rows : needed) {
    for (int id : rows.ids) {
      // No row exists that wrong() could point to, so the complaint goes to the table as a whole.
      if (!tableNamed(rows.table).find(id)) check.missing(rows.table, "the game needs row " + std::to_string(id));
    }
  }
}

}  // namespace content
