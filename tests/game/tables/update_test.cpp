// Newer tables from the content server.
#include <gtest/gtest.h>

#include "engine/app/device.h"
#include "engine/app/frame.h"
#include "engine/base/files.h"
#include "engine/base/settings.h"
#include "game/files/file_utils.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/item.h"
#include "game/tables/update/s3_send_client.h"
#include "game/tables/update/s3_send_mgr.h"
#include "tests/site.h"

using namespace game;

namespace {

struct TableUpdate : testing::Test {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / ("update-" + std::to_string(::getpid()));
  std::map<std::string, std::string> served;  // by their name in the folder of this version
  std::vector<std::string> asked;
  Site<> site;

  TableUpdate() {
    site.Get("/excel/.*/(.*)", [this](const httplib::Request& request, httplib::Response& answer) {
      const std::string name = request.matches[1];
      asked.push_back(name);
      answer.status = served.contains(name) ? 200 : 404;
      answer.set_header("Last-Modified", "today");
      if (served.contains(name)) answer.set_content(served[name], "text/plain");
    });
    setDataFolder(folder);
    setContentFolder("build/content");
    settings().clear();
  }
  ~TableUpdate() override { std::filesystem::remove_all(folder); }

  void update() {
    asked.clear();
    const engine::Run run = S3SendMgr::Send(site.at("/"));
    for (int i = 0; i < 10 && run.running(); ++i) gameFrame();
    EXPECT_FALSE(run.running());
    CsvAssistant::Step();
  }
  static int diamonds() { return CsvAssistant::GetItemCsv().GetRowByKey(1)->quality; }

  // The shipped table with another quality for item 1.
  static std::string items(const char* quality) {
    std::string text = FileUtils::DesDecrypt(readFile("build/content/CsvData/DynamicCsv/Item.bytes").value());
    const size_t line = text.find("\n1,"), end = text.find('\n', line + 1);
    std::vector<std::string> cells;
    std::string changed;
    for (std::string_view cell : split(std::string_view(text).substr(line + 1, end - line - 1), ',')) {
      cells.emplace_back(cell);
    }
    cells[10] = quality;
    for (const std::string& cell : cells) changed += (changed.empty() ? "" : ",") + cell;
    return FileUtils::Encrypt(text.replace(line + 1, end - line - 1, changed));
  }
};

}  // namespace

TEST_F(TableUpdate, ReplacesTablesOnceAllHaveArrived) {
  CsvAssistant::Step();
  const int shipped = diamonds();
  served = {{"excellist.txt", "1.0.17\nItem.bytes\r\nFx.bytes"}, {"Item.bytes", items("9")}};
  update();
  EXPECT_EQ(diamonds(), shipped) << "one of the two is missing";
  EXPECT_EQ(S3SendMgr::GetVersion(), "0");

  served["Fx.bytes"] = readFile("build/content/CsvData/DynamicCsv/Fx.bytes").value();
  update();
  EXPECT_EQ(diamonds(), 9);
  EXPECT_EQ(S3SendMgr::GetVersion(), "17");
  update();
  EXPECT_EQ(asked, std::vector<std::string>{"excellist.txt"}) << "an unchanged list fetches nothing";
  served.clear();
  update();
  EXPECT_EQ(diamonds(), 9) << "no server, no change";
}

TEST_F(TableUpdate, FallsBackToTheShippedTableWhenACopyIsDamaged) {
  CsvAssistant::Step();
  const int shipped = diamonds();
  const std::string sound = items("9"), shortRow = FileUtils::Encrypt(FileUtils::DesDecrypt(sound) + "\n7777,1");
  const std::string otherColumns = FileUtils::Encrypt("x" + FileUtils::DesDecrypt(sound));
  int version = 1;
  for (const std::string& damaged : {std::string("%%%"), sound.substr(0, 400), otherColumns, shortRow}) {
    served = {{"excellist.txt", std::to_string(++version) + "\nItem.bytes"}, {"Item.bytes", damaged}};
    update();
    EXPECT_EQ(diamonds(), shipped) << version;
    EXPECT_FALSE(CsvAssistant::GetItemCsv().GetRowByKey(7777));
  }
}

TEST_F(TableUpdate, NeverMixesTwoSets) {
  CsvAssistant::Step();
  const int shipped = diamonds();
  const std::string fx = readFile("build/content/CsvData/DynamicCsv/Fx.bytes").value();
  served = {{"excellist.txt", "1.0.2\nItem.bytes\nFx.bytes"}, {"Item.bytes", items("9")}, {"Fx.bytes", fx}};
  update();
  EXPECT_EQ(diamonds(), 9);
  const auto last = folder / "Save/excel" / facts().version / "Weapon.bytes";
  std::filesystem::create_directories(last);  // the disk refuses it
  served = {{"excellist.txt", "1.0.3\nItem.bytes\nWeapon.bytes"}, {"Item.bytes", items("8")}, {"Weapon.bytes", fx}};
  update();
  EXPECT_EQ(diamonds(), shipped);
  EXPECT_EQ(S3SendMgr::GetVersion(), "0");
  served.clear();
  update();
  EXPECT_EQ(diamonds(), shipped) << "nor at the next start";
  std::filesystem::remove(last);
  served = {{"excellist.txt", "1.0.3\nItem.bytes"}, {"Item.bytes", items("8")}};
  update();
  EXPECT_EQ(diamonds(), 8);
}

TEST_F(TableUpdate, WritesNothingBesideItsFolder) {
  for (const char* name : {"../Item.bytes", "/tmp/x.bytes", "Item.txt", ".bytes", ""}) {
    served = {{"excellist.txt", std::string("1.0.3\n") + name}};
    update();
    EXPECT_EQ(asked.size(), 1u) << name;
    EXPECT_EQ(S3SendMgr::GetVersion(), "0") << name;
  }
}

TEST_F(TableUpdate, LeavesSingleFilesToThoseWhoWantThem) {
  served["news.txt"] = "new";
  std::string heard;
  S3SendData news{
      .path = "excel/1/news.txt", .savePath = "news.txt", .callback = [&](bool came) { heard += came ? "+" : "-"; }};
  const auto fetch = [&] {
    heard.clear();
    const engine::Run run = S3SendClient::Send(site.at("/"), news);
    for (int i = 0; i < 10 && run.running(); ++i) gameFrame();
    return heard + " " + FileUtils::ReadFile("news.txt").value_or("nothing");
  };
  EXPECT_EQ(fetch(), "+ new");
  served["news.txt"] = "newer";
  EXPECT_EQ(fetch(), "+ new") << "it is of the same day";
  EXPECT_TRUE(news.CheckCanReload());
  EXPECT_EQ(fetch(), "+ newer");
  served.clear();
  news.downloadForce = true;
  EXPECT_EQ(fetch(), "- newer");
  for (int i = 0; i < 4; ++i) EXPECT_TRUE(news.CheckCanReload());
  EXPECT_FALSE(news.CheckCanReload());
  EXPECT_EQ(fetch(), " newer");
}

TEST_F(TableUpdate, DropsTheTablesOfOtherVersionsOfTheGame) {
  ASSERT_TRUE(FileUtils::SaveFile("excel/0.9/Item.bytes", "old", false));
  update();
  EXPECT_FALSE(FileUtils::IsExistFile("excel/0.9/Item.bytes"));
}
