// Recipes of pictures: how they are filled in, and that those of the game hold what its code asks for.
#include "tools/art/recipe.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <set>
#include <sstream>

#include "engine/base/files.h"

using namespace art;
namespace fs = std::filesystem;

namespace {

// Loads recipes from XML files and compares the filled-in result as text. The fixture gives each
// test a folder of its own, named after the process so that parallel runs don't meet, and deletes
// it afterwards. A test writes its files first and constructs Recipes last, as loading and all
// complaints happen in that constructor. The final two tests read the game's real recipes in
// content/art, and so must be run from the folder that contains it.
class Folder : public testing::Test {
 protected:
  const fs::path folder = fs::path(testing::TempDir()) / ("recipes" + std::to_string(::getpid()));
  // A failed assertion leaves only this helper; the test itself goes on.
  void file(const char* name, const std::string& text) { ASSERT_TRUE(engine::writeFile(folder / name, text)); }
  void TearDown() override { fs::remove_all(folder); }
};

// Raw format adds no indentation or line breaks, so results can be compared with one exact string.
std::string text(pugi::xml_node node) {
  std::ostringstream out;
  node.print(out, "", pugi::format_raw);
  return out.str();
}

using ARecipe = Folder;

}  // namespace

TEST_F(ARecipe, FillsDrawingsWithTheWordsOfTheirUsers) {
  // The attributes of a drawing are its words and their defaults. The sprite passes r = 9, which
  // replaces the 4, while the colour falls back to $ink and so to #111. An empty lid makes the
  // condition false: Pear loses the path and Fig keeps it. The braces in ${name}_big mark where
  // the name ends.
  file("kit.xml", R"(<kit><colours ink="#111"/>
    <dot r="4" colour="$ink"><circle r="$r" fill="$colour"/><path if="$lid" d="$lid"/></dot>
    <icon2 name="" lid=""><sprite name="${name}_big"><dot r="9" lid="$lid" at="5 6"/></sprite></icon2></kit>)");
  file("Atlas/fruit.xml", R"(<atlas><icon2 name="Pear"/><icon2 name="Fig" lid="M0 0"/></atlas>)");
  const Recipes recipes(folder);
  ASSERT_EQ(recipes.products().size(), 1u);
  EXPECT_EQ(recipes.products()[0].path, "Atlas/fruit");
  EXPECT_EQ(
      text(recipes.products()[0].recipe),
      R"(<atlas><sprite name="Pear_big"><layer at="5 6"><circle r="9" fill="#111"/></layer></sprite>)"
      R"(<sprite name="Fig_big"><layer at="5 6"><circle r="9" fill="#111"/><path d="M0 0"/></layer></sprite></atlas>)");
  // Pictures are found by the file's path and the final name of the sprite, not by the name its
  // user wrote.
  EXPECT_TRUE(recipes.has("Atlas/fruit/Pear_big"));
  EXPECT_FALSE(recipes.has("Atlas/fruit/Pear"));
  EXPECT_FALSE(recipes.has("Atlas/vegetables/Pear_big"));
}

TEST_F(ARecipe, TakesTheWordsOfAnotherRow) {
  file(
      "kit.xml",
      R"(<kit><foe name="" icon=""><sheet name="$name"/></foe><card of="" icon=""><picture name="$of"><use href="$icon"/></picture></card></kit>)");
  file("Crowd.xml", R"(<folder><foe name="M1" icon="onion"/></folder>)");
  // The card gives no icon itself. Through like it takes that of row M1, which is in another file
  // and belongs to another kind of drawing, but its own words stay.
  file("Cards.xml", R"(<folder><card like="M1" of="first"/></folder>)");
  const Recipes recipes(folder);
  EXPECT_EQ(text(recipes.products()[0].recipe), R"(<picture name="first"><use href="onion"/></picture>)");
  EXPECT_TRUE(recipes.has("Crowd/M1"));
}

TEST_F(ARecipe, RepeatsAndScattersTheSameWayEachTime) {
  file("A.xml", R"(<picture><path repeat="3 10 0 30"/><path scatter="5 400 400 7 10 .2"/></picture>)");
  const std::string once = text(Recipes(folder).products()[0].recipe);
  // Loads the folder a second time, so scattered places must depend on the recipe alone.
  EXPECT_EQ(once, text(Recipes(folder).products()[0].recipe));
  // The last of three copies: two steps of 10, 0 and 30 give the place 20, 0 and a turn of 60.
  EXPECT_NE(once.find(R"(<layer at="20.000000 0.000000" turn="60"><path/></layer>)"), once.npos) << once.substr(0, 300);
}

TEST_F(ARecipe, NamesTheFileOfAMistake) {
  file("Atlas/fruit.xml", R"(<atlas><sprite name="Pear"><path fill="$inc"/></sprite></atlas>)");
  try {
    Recipes recipes(folder);
    // FAIL records the failure and returns without throwing, so the handler below sees only what
    // Recipes throws.
    FAIL() << "an unknown word passed";
  } catch (const std::runtime_error& fault) {
    EXPECT_NE(std::string(fault.what()).find("fruit.xml: nothing is called $inc"), std::string::npos) << fault.what();
  }
}

TEST_F(ARecipe, RefusesTwoDrawingsOfOneName) {  // else the later file wins, and pictures elsewhere change
  file("kit/gear.xml", R"(<kit><colours steel="#888"/><rope><path/></rope></kit>)");
  // Each round overwrites ships.xml, so the drawing and the colour are tried one at a time against
  // gear.xml.
  for (const char* twice : {R"(<rope><circle/></rope>)", R"(<colours steel="#999"/>)"}) {
    file("kit/ships.xml", "<kit>" + std::string(twice) + "</kit>");
    EXPECT_THROW(Recipes recipes(folder), std::runtime_error) << twice;
  }
}

// Names that stand in no table, so the checks of tables can't find them missing.
TEST(PicturesThatCodeNames, Exist) {
  const Recipes recipes("content/art");
  const char* names[] = {
      "Atlas/uicommon/UICommon_RedNode",
      "Atlas/uicommon/UICommon_RedNode_Wear",
      "Atlas/uicommon/UICommon_RedNode_Up",
      "Atlas/uicommon/UICommon_RedNode_Combine",
      "Atlas/uicommon/UICommon_GreenNode",
      "Atlas/uicommon/UICommon_GreenNode_Up",
      "Atlas/uicommon/UICommon_EquipLevelUp",
      "Atlas/uicommon/UICommon_Button_Yellow",
      "Atlas/uicommon/UICommon_Button_Blue",
      "Atlas/uicommon/challenge_difficult_1",
      "Atlas/uicommon/challenge_difficult_3",
      "Atlas/uicommon/Currency_Power",
      "Atlas/uicommon/ic_gift_open",
      "Atlas/uicommon/ic_envelop_close",
      "Atlas/equipui/CardUI_UP",
      "Atlas/equipui/Equip_Drop",
      "Atlas/equipui/EquipUI_Type_6",
      "Atlas/equipui/EquipInfoUI_Lock_11",
      "Atlas/talentui/Talent_Slot_Big_BG_gray",
      "Atlas/talentui/Talent_BigHeart_gray",
      "Atlas/talentui/Talent_BG_0",
      "Atlas/mainui/MainUI_Shop_Gold_3",
      "Atlas/mainui/MainUI_Shop_Gem_6",
      "Atlas/challenge/challenge_icon_012",
      "Atlas/levelinvest/LevelInvest_PurchaseBar_Green",
      "Atlas/achievementui/baoxiang_open_1",
      "Atlas/carnival/baoxiang_idle_2",
      "Game/UI/WeaponIcon/W11",
      "Game/UI/SupplyIcon/S22",
      "Game/UI/FloatingFont",
      "Game/Hero/Customizer/head",
      "Game/Skeleton/S20103/fistL",
      "Texture/MissionIcon/Mission_WaitForNew",
  };
  // Doesn't stop at the first missing name, so one run lists them all.
  for (const char* name : names) EXPECT_TRUE(recipes.has(name)) << name;
}

TEST(SheetsOfOneBatch, HavePagesOfOneSize) {
  const Recipes recipes("content/art");
  // The key is the folder of a sheet, the value every page size found there.
  std::map<std::string, std::set<std::pair<int, int>>> sizes;
  for (const Product& product : recipes.products())
    if (product.recipe.name() == std::string_view("sheet")) {
      int width = 0, height = 0;
      std::istringstream(product.recipe.attribute("size").value()) >> width >> height;
      const int columns = product.recipe.attribute("columns").as_int();
      // A page has as many rows as columns. Four columns of 64 by 32, for instance, make a page of
      // 256 by 128.
      sizes[fs::path(product.path).parent_path()].insert({columns * width, columns * height});
    }
  // Exactly one size is asked for, so a folder without sheets fails as well.
  for (const char* folder : {"Game/Monster", "Game/Bullet", "Game/Pickup", "Game/UI"})
    EXPECT_EQ(sizes[folder].size(), 1u) << folder;
}
