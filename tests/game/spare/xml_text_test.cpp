#include "game/spare/xml_text.h"

#include <gtest/gtest.h>

using namespace game;

namespace {

enum class Dye { None, Red };

struct Flower {
  std::string name = "new";
  float height = 0;
  Dye paint{};
  std::vector<int> days;
  std::map<int, bool> watered;
  static constexpr auto members = std::tuple(FIELDS(Flower, name, height, paint, days, watered));
};

struct Bed {
  std::vector<Flower> flowers;
  std::optional<Flower> best;
  static constexpr auto members = std::tuple(FIELDS(Bed, flowers, best));
};

}  // namespace

TEST(XmlFiles, GiveARecordBackAsItWas) {
  const std::string file = testing::TempDir() + "/bed-" + std::to_string(::getpid()) + ".xml";
  const Flower rose{" <R&B> ", 0.1f, Dye::Red, {3, -4}, {{5, true}, {6, false}}};
  ASSERT_TRUE(FormatHelper::XMLserializer(file, Bed{{rose, {}}, rose}));
  const auto bed = FormatHelper::XmlReserializer<Bed>(file);
  ASSERT_TRUE(bed && bed->best && bed->flowers.size() == 2);
  EXPECT_EQ(bed->best->name, rose.name);
  EXPECT_EQ(bed->best->height, rose.height);
  EXPECT_EQ(bed->best->paint, rose.paint);
  EXPECT_EQ(bed->flowers[0].days, rose.days);
  EXPECT_EQ(bed->flowers[0].watered, rose.watered);
  EXPECT_EQ(bed->flowers[1].name, "new");

  ASSERT_TRUE(engine::writeFile(file, "<bed><flowers>"));
  EXPECT_FALSE(FormatHelper::XmlReserializer<Bed>(file)) << "it is cut off";
  std::filesystem::remove(file);
}
