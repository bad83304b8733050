// The content is sound, and the checker sees it when it isn't.
#include "tools/content/check.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "game/battle/weapons/weapon_base.h"
#include "game/tables/csv_assistant.h"

using namespace content;

namespace {

// A file that can't be read counts as empty.
std::string csvOf(const std::string& table) { return engine::readFile(sourceOf(table)).value_or(""); }

// The table's source with one cell changed.
std::string changed(const std::string& table, const std::string& key, const std::string& column, std::string value) {
  // The row is found by its old key in the first column, so even the key itself can be changed.
  // The key must be in one row only, because the value is moved into its cell.
  std::vector<Line> lines = parseCsv(csvOf(table));
  const auto& names = lines[0].cells;
  // An unknown column gives the number of names, and at() below then throws instead of changing a
  // wrong cell.
  const size_t place = size_t(std::find(names.begin(), names.end(), column) - names.begin());
  std::string csv;
  for (Line& line : lines) {
    if (line.cells[0] == key) line.cells.at(place) = std::move(value);
    for (size_t i = 0; i < line.cells.size(); ++i) {
      // Every cell is quoted, so that a comma inside, as in 1,20|a, doesn't split it. Quotes
      // inside are doubled: {"Ap": becomes "{""Ap"":".
      std::string quoted = "\"";
      for (char c : line.cells[i]) quoted.append(c == '"' ? 2 : 1, c);
      csv += (i ? "," : "") + quoted + '"';
    }
    csv += '\n';
  }
  return csv;
}

// One line for each complaint, so sound content gives an empty text and a failed test shows all
// complaints at once.
std::string all(const std::vector<Complaint>& complaints) {
  std::string text;
  for (const Complaint& complaint : complaints) text += print(complaint) + "\n";
  return text;
}

}  // namespace

// The path is relative: the tests have to run in the project's root.
TEST(Content, IsSound) { EXPECT_EQ(all(Check(".").run()), ""); }

TEST(ContentChecker, NamesFileLineAndColumnOfEachKindOfMistake) {
  const struct {
    const char *table, *key, *column, *value, *complaint;
  } cases[] = {
      {"Item", "2", "quality", "x", "Item.csv:3 quality: Parse string error: x"},
      {"Reward", "1", "reward", "1,20|a", "Reward.csv:2 reward: Parse string error: 1,20|a"},
      {"Talent", "1001", "Value", "{\"Ap\":", "Talent.csv:2 Value: Parse string error"},
      {"Item", "2", "id", "1", "Item.csv:3 id: a second row with the key 1"},
      {"Level", "3", "id", "99", "Level.csv:4 id: follows 2 with a gap"},
      {"Stats", "MaxHp", "MergeType", "7", "MergeType: 7 means nothing here"},
      {"Entity", "10001", "FxOffset", "1|2", "Entity.csv:2 FxOffset: 2 entries are too few or too many"},
      {"Reward", "1", "reward", "1,20,3", "Reward.csv:2 reward: each entry needs 2 numbers"},
      {"Fx", "1034", "ID", "9", "Fx.csv: the game needs row 1034"},
      {"Entity", "10001", "WeaponId", "10111|77", "Entity.csv:2 WeaponId: no Weapon 77"},
      {"Mission", "2", "FinishReward", "888,1", "Mission.csv:3 FinishReward: no Item 888"},
      {"Shop", "101", "NameLanguageId", "Nothing", "Shop.csv:2 NameLanguageId: no Language.key Nothing"},
      {"Weapon", "10111", "Params", "{\"BulletId\":5}", "Weapon.csv:2 Params: no Bullet 5"},
      {"Weapon", "10111", "Params", "{\"Speeed\":5}", "Weapon.csv:2 Params: nobody reads \"Speeed\""},
      {"Mission", "1", "Goal", "{\"Type\":2}", "Mission.csv:2 Goal: lacks \"Time\""},
      {"Wave", "10001", "MonsterAttr", "{\"Hp\":1}", "Wave.csv:2 MonsterAttr: no stat Hp"},
      {"Weapon", "10113", "limit_skill_active", "10111", "limit_skill_active: level 3 needs 10112 alone"},
      {"Mission", "1", "TimePart", "0|19", "Mission.csv:2 TimePart: one time for each wave"},
      {"Mission", "1", "TimePart", "0|19|41|60|101|132|163|178|202|240",
       "MissionBox.csv:2 Timedescribe: its wave begins at 60"},
      {"Wave", "10010", "RecycleMonster", "", "RecycleMonster: the wall of 20103 would stay"},
      {"EquipUpgradeCfg", "1", "cost_coin", "91",
       "EquipUpgradeCfg.csv:3 cost_coin_total: the steps before sum up to 91"},
      {"Entity", "20103", "ControllerId", "30034", "ControllerId: Game/Skeleton/S20103 has no animation Move01"},
      {"Entity", "20604", "ControllerId", "30052", "Jump of Game/Skeleton/S20604 sends no event End"},
      {"PanelUI", "14", "IssDestroy", "0", "IssDestroy: this panel is built anew each time"},
      {"Language", "1002", "GER", "", "GER: no text"},
      {"Language", "1011", "FRA", "jours", "FRA: has \"\" where English has \"{0}\""},
  };
  // One Check serves all cases, so each case must leave the tables as it found them.
  Check check(".");
  for (const auto& c : cases) {
    // Stays null if no table has this name, so every case must name a table from all().
    game::BasicCsv* table = nullptr;
    for (game::BasicCsv* each : game::CsvAssistant::all()) {
      if (each->name() == c.table) table = each;
    }
    // Replaces the rows in the shared table, not the file on disk.
    check.read(*table, changed(c.table, c.key, c.column, c.value));
    const std::string complaints = all(check.run());
    // Searches instead of comparing, since one wrong cell can break several rules and the cases
    // leave out the folder of the file.
    EXPECT_NE(complaints.find(c.complaint), std::string::npos) << c.complaint << "\nis not among\n" << complaints;
    // Without this the next case would see this mistake too, and the last check would fail.
    check.read(*table, csvOf(c.table));
  }
  EXPECT_EQ(all(check.run()), "") << "every mistake is gone with its cell";
}

TEST(ContentChecker, SaysOnceWhatIsWrongWithAWholeLine) {
  Check check(".");
  // tableNamed() gives a constant table, but read() has to fill it.
  game::BasicCsv& items = const_cast<game::BasicCsv&>(tableNamed("Item"));
  const std::string csv = csvOf("Item");
  const size_t second = csv.find('\n') + 1;
  // A second comma after the first cell adds an empty cell and shifts all that follow. The pattern
  // must match the whole text, so complaints about the shifted cells would fail the test.
  check.read(items, std::string(csv).insert(csv.find(',', second), ","));
  EXPECT_THAT(all(check.run()), testing::MatchesRegex("content/tables/Item.csv:2: [0-9]+ cells instead of [^\n]*\n"));
  // The three bytes are the UTF-8 byte order mark. If they stayed in the text, they would become a
  // part of the first column's name. Reading the table again also removes the extra cell.
  check.read(items, "\xEF\xBB\xBF" + csv);
  EXPECT_EQ(all(check.run()), "") << "as a spreadsheet saves it";
}

TEST(ContentChecker, MissesWhatNobodyHasPainted) {
  Check check(".");
  // Denies two single pictures and everything in the folder of one skeleton; all else under "Game"
  // counts as painted.
  const auto picture = [](const std::string& path) {
    return path != "Game/Monster/M10101" && !path.starts_with("Game/Skeleton/S20103/") && path != "Game/Map/Around_7";
  };
  const auto face = [](const std::string& path) { return path != "Atlas/monstericon/20104"; };
  // These answers replace a look at the disk, so the test doesn't depend on what has been painted.
  check.assets = {{{"Game", picture}, {"Atlas", face}}};
  // The whole text must match, so the skeleton is reported once and not for each of its parts.
  // Line numbers are left open, so that tables can grow.
  EXPECT_THAT(all(check.run()),
              testing::MatchesRegex("content/skeleton/Game/Skeleton.json: nobody has painted S20103\n"
                                    "content/tables/Entity.csv:[0-9]+ ID: has no face: there is no [^\n]*/20104\n"
                                    "content/tables/Resources.csv:[0-9]+ Path: there is no Game/Monster/M10101\n"
                                    "content/tables/Resources.csv:[0-9]+ Path: there is no Game/Map/Around_7\n"));
}

TEST(ContentChecker, FindsNumbersThatTwoClassesHave) {
  // A reference to the list that the whole program shares, not a copy.
  auto& weapons = game::ClassHelper::GetAllDerivedTypes<game::WeaponBase>();
  const auto usual = weapons;
  // The copy of the first class stands next to it with the same number.
  weapons.insert(weapons.begin(), weapons.front());
  EXPECT_EQ(all(Check(".").run()),
            "game/battle/weapons: " + std::to_string(usual.front().order) + " is registered twice\n");
  // Later tests in this process use the same list.
  weapons = usual;
}

TEST(ContentChecker, NamesTheLineOfABrokenFile) {
  // The process id keeps test runs at the same time apart.
  const auto folder = std::filesystem::temp_directory_path() / ("broken-" + std::to_string(::getpid()));
  engine::writeFile(folder / "layout/Whole.xml", "<layout><node/></layout>");
  engine::writeFile(folder / "layout/Open.xml", "<layout>\n<node>\n</layout>");
  engine::writeFile(folder / "clips/Whole.json", "{}");
  engine::writeFile(folder / "clips/Comma.json", "{\n  \"length\": 1,\n}");
  EXPECT_THAT(all(readLayouts(folder)),
              testing::MatchesRegex(".*/Open.xml: line 3: [^\n]+\n.*/Comma.json: line 3: not valid JSON\n"));
  std::filesystem::remove_all(folder);
}

TEST(ContentChecker, ReadsWhatCodeAndLayoutsName) {
  const auto project = std::filesystem::temp_directory_path() / ("content-" + std::to_string(::getpid()));
  // Traps for the reader of calls: names that differ only in case, a name put together at run
  // time, which can't be looked up, and "gainsay", which only ends in "say". Commas count as
  // separators only at the call's own level: f(1, 2) is one value for 2702, and the string "1, 2"
  // is one value for Time_H_M.
  engine::writeFile(project / "game/a.cpp",
                    "text(GetLanguageByTID(\"Tips_OK\"));\n"
                    "text(GetLanguageByTID(\"Tips_Ok\", 1), GetLanguageByTID(\"Made_\" + name));\n"
                    "*GetCurve(2), *GetCurve(77), load<Template>(\"UI/None\");\n"
                    "say(2702), say(2702, f(1, 2)), gainsay(\"Tips_Ok\"), say(\"Time_H_M\", \"1, 2\");\n");
  // The layout names itself, which is right, since it exists in this folder. Its key 7 is on the
  // second line.
  engine::writeFile(project / "content/layout/UI/Panel.xml",
                    "<text key=\"Tips_OK\"/><text key=\"1002\"/>\n<text key=\"7\"/><use layout=\"UI/Panel\"/>");
  // The tables are the real ones, while sources and assets come from the small project.
  Check check(".");
  check.assets = assetsIn(project / "content");
  checkSources(check, project);
  // Takes what checkSources() has noted; run() isn't called here.
  std::string complaints = all(check.found());
  // Cuts the folder out of each complaint, because its name differs from run to run.
  for (size_t at; (at = complaints.find(project.string() + "/")) != complaints.npos;) {
    complaints.erase(at, project.string().size() + 1);
  }
  EXPECT_EQ(complaints,
            "game/a.cpp:2 GetLanguageByTID: there is no Tips_Ok\n"
            "game/a.cpp:4 say: too few values for 2702\n"
            "game/a.cpp:4 say: too few values for Time_H_M\n"
            "game/a.cpp:3 GetCurve: there is no 77\n"
            "game/a.cpp:3 load: there is no UI/None\n"
            "content/layout/UI/Panel.xml:2 key=: there is no 7\n");
  std::filesystem::remove_all(project);
}
