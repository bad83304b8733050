// Reading tables: cells, rows and what is wrong with them.
#include "game/tables/table.h"

#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "game/spare/other_cells.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/csv_reader.h"
#include "game/tables/drop.h"
#include "game/tables/entity.h"
#include "game/tables/equip.h"
#include "game/tables/item.h"
#include "game/tables/stats.h"

using namespace game;

namespace {

struct SampleRow {
  int id;
  float share;
  bool open;
  std::string text;
  std::vector<int> numbers;
  IntGroups groups;
  std::vector<vec3> points;
  std::vector<JsonObject> objects;

  static constexpr auto columns =
      table("Sample", FIELDS(SampleRow, id, share, open, text, numbers, groups, points, objects));
};
class SampleCsv : public Table<SampleRow> {};

struct PairRow {
  std::string names;
  static constexpr auto columns = table("Pair", FIELDS(PairRow, names));
};
class PairCsv : public Table<PairRow> {};

}  // namespace

TEST(Tables, GiveEachRowByItsKeyAndInOrder) {
  SampleCsv table;
  const auto mistakes = table.AnalysisCsv(
      "a\nb\nc\n"
      " 7 ,1.5,TRUE, a▐Ⓟⓛⓞⓜⓣⓡⓔⓔ▌ b ,1|2,1▐Ⓟⓛⓞⓜⓣⓡⓔⓔ▌2|3,1.5▐Ⓟⓛⓞⓜⓣⓡⓔⓔ▌2|0▐Ⓟⓛⓞⓜⓣⓡⓔⓔ▌-1,{\"Id\":1}|{“Id\":2},beyond\r\n"
      "08,,,,,,,");
  EXPECT_TRUE(mistakes.empty()) << mistakes[0].text;
  ASSERT_EQ(table.GetTable().size(), 2u);
  const SampleRow* row = table.GetRowByKey(7);
  ASSERT_EQ(row, &table.GetTable()[0]);
  EXPECT_EQ(row, table.GetRowByKey("7"));
  EXPECT_EQ(row->share, 1.5f);
  EXPECT_TRUE(row->open);
  EXPECT_EQ(row->text, "a, b");
  EXPECT_EQ(row->numbers, (std::vector{1, 2}));
  EXPECT_EQ(row->groups, (IntGroups{{1, 2}, {3}}));
  EXPECT_EQ(row->points, (std::vector<vec3>{{1.5f, 0, 2}, {0, 0, -1}}));
  EXPECT_EQ(row->objects.at(1).whole("Id"), 2);
  EXPECT_EQ(table.GetRowByKey(8), nullptr) << "the key is 08";
  EXPECT_EQ(table.GetRowByKey("08")->groups, IntGroups{});
}

TEST(Tables, FindARowBySeveralKeys) {
  PairCsv table;
  table.AnalysisCsv("a\nb\nc\n7\n7&&2");
  EXPECT_EQ(table.GetRowByKey(std::vector<std::string_view>{"7"}), &table.GetTable()[0]);
  EXPECT_EQ(table.GetRowByKey(std::vector<std::string_view>{"7", "2"}), &table.GetTable()[1]);
  EXPECT_EQ(table.GetRowByKey(std::vector<std::string_view>{"2", "7"}), nullptr);
}

TEST(Tables, LeaveOutRowsThatCannotBeRead) {
  SampleCsv table;
  const auto mistakes = table.AnalysisCsv(
      "a\nb\nc\n1,,,,1|x,,,\n2,,,,,1|x,,\n3,,,,,,1,\n4,,,,,,,{]\n5,,\n1,,,,,,,\n6,x,no,,,,,\n7,,,,,,,");
  std::string text;
  for (const Mistake& mistake : mistakes) {
    text += std::to_string(mistake.line) + " " + mistake.column + (mistake.lost ? " lost\n" : "\n");
  }
  EXPECT_EQ(text,
            "4 numbers\n5 groups lost\n6 points lost\n7 objects lost\n8 text lost\n9 id lost\n10 share\n10 open\n");
  std::string ids;
  for (const SampleRow& row : table.GetTable()) ids += std::to_string(row.id);
  EXPECT_EQ(ids, "167");
  EXPECT_TRUE(table.GetRowByKey(1)->numbers.empty());
}

TEST(Tables, AnswerWhatGoesBeyondOneRow) {
  const std::string header = "a\nb\nc\n";
  EntityCsv entities;
  entities.AnalysisCsv(header + "1,,,,3,0.5|1|2" + std::string(33, ',') + "\n2,,,,2" + std::string(34, ','));
  EXPECT_TRUE(entities.ContainBoss(1));
  EXPECT_FALSE(entities.ContainBoss(2));
  const FxPlace place = CsvAssistant::GetFxOffsetPosAndScale(*entities.GetRowByKey(1));
  EXPECT_EQ(place.position, vec3(0.5f, 0, 1));
  EXPECT_EQ(place.scale, vec3(2));
  EXPECT_EQ(CsvAssistant::GetFxOffsetPosAndScale(*entities.GetRowByKey(2)).scale, vec3(1));

  EquipCfgCsv equipment;
  std::string text = header;
  for (const char* step : {"10201 7", "10202 0", "10203 9", "10205 1"}) {  // the family ends at the gap
    text += (text == header ? "" : "\n") + std::string(step, 5) + std::string(18, ',') + (step + 6);
  }
  equipment.AnalysisCsv(text);
  EXPECT_EQ(equipment.GetAllQualityList(10203), (std::map<int, int>{{1, 7}, {3, 9}}));

  DropCsv drops;
  drops.AnalysisCsv(header + "5,,,1,2");
  EXPECT_EQ(drops.GetDrops("DropId|Nothing|DifficultDropA"), (std::map<int, IntGroups>{{5, {{1}, {2}}}}));
  EXPECT_EQ(drops.GetDrops("DropId"), (std::map<int, IntGroups>{{5, {{1}}}}));
  EXPECT_EQ(*drops.GetDrops("Nothing", 5), (IntGroups{{1}}));
  EXPECT_EQ(drops.GetDrops("DropId", 6), nullptr);

  CurveCsv curves;
  curves.AnalysisCsv(header + "1,,0▐Ⓟⓛⓞⓜⓣⓡⓔⓔ▌0▐Ⓟⓛⓞⓜⓣⓡⓔⓔ▌0▐Ⓟⓛⓞⓜⓣⓡⓔⓔ▌0|1▐Ⓟⓛⓞⓜⓣⓡⓔⓔ▌1▐Ⓟⓛⓞⓜⓣⓡⓔⓔ▌0▐Ⓟⓛⓞⓜⓣⓡⓔⓔ▌x");
  EXPECT_EQ(curves.GetCurve(1)->at(0.5f), 0.5f);
  EXPECT_EQ(curves.GetCurve(2), nullptr);
}

TEST(Tables, AreReadFromWhatTheBuildPacked) {
  setContentFolder("build/content");
  CsvAssistant::Step();
  EXPECT_EQ(CsvAssistant::GetItemCsv().GetRowByKey(1)->iconId, "Currency_Diamond");
  EXPECT_EQ(CsvFunctions::GetCsv("Item"), &CsvAssistant::GetItemCsv());
  EXPECT_EQ(CsvFunctions::GetCsv("Items"), nullptr);
  for (const BasicCsv* table : CsvAssistant::all()) {
    EXPECT_NE(CsvReader::shipped(table->Path()), "") << table->name();
  }
}

TEST(OtherCells, AreReadAsTheirKindSays) {
  std::vector<bool> flags;
  EXPECT_FALSE(ToBoolArray("true|FALSE", flags));
  EXPECT_EQ(flags, (std::vector{true, false}));
  EXPECT_TRUE(ToBoolArray("true|1", flags).lost);

  std::vector<std::vector<std::string>> texts;
  EXPECT_FALSE(ToListStringArray("a,,b|c", texts));
  EXPECT_EQ(texts, (std::vector<std::vector<std::string>>{{"a", "", "b"}, {"c"}}));

  EXPECT_EQ(ToInt2Array("1_2_3|4_x|5_6_7_8"), (IntGroups{{1, 2, 3}, {4, 0, 0}, {5, 6, 7}}));
  EXPECT_EQ(IntArrayJsonConverter::WriteJson({1, -2}), "1,-2");
  EXPECT_EQ(IntArrayJsonConverter::ReadJson("1,a,3"), (std::vector{1, 0, 3}));
}
