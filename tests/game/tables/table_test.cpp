// Reading tables: cells, rows and what is wrong with them.
#include "game/tables/table.h"

#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/item.h"
#include "game/tables/shop.h"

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
      table("Sample", key("id", &SampleRow::id), col("share", &SampleRow::share), col("open", &SampleRow::open),
            col("text", &SampleRow::text), col("numbers", &SampleRow::numbers), col("groups", &SampleRow::groups),
            col("points", &SampleRow::points), col("objects", &SampleRow::objects));
};
class SampleCsv : public Table<SampleRow> {};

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

TEST(Tables, AreReadFromWhatTheBuildPacked) {
  setContentFolder("build/content");
  CsvAssistant::Step();
  EXPECT_EQ(CsvAssistant::GetItemCsv().GetRowByKey(1)->iconId, "Currency_Diamond");
  EXPECT_EQ(CsvAssistant::GetShopCsv().GetRowByKey(101)->Reward, (IntGroups{{1, 80}}));
}
