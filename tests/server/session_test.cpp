// A player's first days with the real server program, over the web. The program is killed on the way.
#include <gtest/gtest.h>
#include <httplib.h>
#include <sys/wait.h>

#include <nlohmann/json.hpp>

#include "engine/base/files.h"
#include "game/protocol/receipt.h"
#include "game/tables/equip.h"
#include "game/tables/item.h"
#include "game/tables/mission.h"
#include "game/tables/shop.h"
#include "game/tables/stats.h"
#include "game/tables/talent.h"
#include "tests/server/ledger.h"
#include "tests/server/peer.h"
#include "tests/server/program.h"

using namespace server;

namespace {

// Plays one account against a server running as a separate process, and keeps a second set of
// books beside it. The Peer sends requests and holds what the answers say it owns, while the
// Ledger is changed by hand with amounts from the same tables. After each stage both are compared,
// with this function turning every piece of equipment into a count of one for its item and
// dropping zeros. The order of steps matters, as later ones spend what earlier ones brought, and
// the last stages repeat the comparison after the process was killed. A second test looks only at
// the first line the program prints.
std::map<int, int64_t> everything(const Peer& peer) {
  std::map<int, int64_t> all = peer.owned;
  for (const auto& [row, piece] : peer.pieces) ++all[int(piece.equipid())];
  std::erase_if(all, [](const auto& item) { return item.second == 0; });
  return all;
}

}  // namespace

TEST(Session, SurvivesTheServersDeathWithEveryCoin) {
  House tables;  // for its folder; its server stays idle
  const auto data = tables.folder / "real";
  const std::vector<std::string> words{"kestrune-server", "--attached", "--developer", "--data", data};
  auto program = std::make_unique<Program>(words);
  std::string address = program->line();
  // The client wants scheme, host and port only, so the last character of the printed address is
  // cut off.
  auto web = std::make_unique<httplib::Client>(address.substr(0, address.size() - 1));
  const std::string signingText = *engine::readFile(data / "signing-text");
  // Holds the client by reference, so the same peer goes on talking through the new client after
  // the restart. A request without any answer becomes status 0.
  const auto send = [&](const std::string& frame, const std::string& check, const std::string& guid) -> Reply {
    httplib::Headers headers{{"VekCheck", check}};
    if (!guid.empty()) headers.emplace("messageGuid", guid);
    const auto result = web->Put("/", headers, frame, "application/octet-stream");
    return result ? Reply{result->status, result->body} : Reply{0};
  };
  Peer peer(send, signingText, "a device");
  Ledger ledger;
  const auto check = [&](const char* when) {
    // everything() leaves out items with a count of zero, so they must go here too, or an item
    // spent to the last would make the maps differ.
    std::erase_if(ledger.owned, [](const auto& item) { return item.second == 0; });
    EXPECT_EQ(everything(peer), ledger.owned) << when;
    EXPECT_EQ(peer.level.level(), ledger.level) << when;
    EXPECT_EQ(peer.level.exp(), ledger.exp) << when;
  };
  peer.login();
  check("a new player");

  peer.ask<MissionStartRequest>("battleType: 1", "start");
  peer.ask<MissionCompleteRequest>(
      "missionCompleteDto { battleType: 1 chapterId: 1 isWin: true waveId: 10010 rewards { configId: 2 count: 310 }"
      " rewards { configId: 1101 count: 4 } rewards { configId: 3010401 count: 2 } }",
      "report");
  ledger.pay(Sparks, 5);
  ledger.add({{Gold, 310}, {1101, 4}, {3010401, 2}});
  // The first win pays this on top of the rewards named in the report.
  ledger.add(CsvAssistant::GetMissionCsv().GetRowByKey(1)->FinishReward);
  check("the first chapter won");

  for (int gift = 1; gift <= 3; ++gift) {
    peer.ask<MissionReceiveBoxRequest>("configId: " + std::to_string(gift));
    ledger.add(CsvAssistant::GetRewardCsv()
                   .GetRowByKey(CsvAssistant::GetMissionBoxCsv().GetRowByKey(gift)->MainReward)
                   ->reward);
  }
  check("its gifts taken");

  std::vector<std::string> rows;
  // The battle brought two of this piece, and the merge below takes three.
  peer.own({{3010401, 1}});
  ledger.add(3010401, 1);
  for (const auto& [row, piece] : peer.pieces) {
    if (piece.equipid() == 3010401) rows.push_back(std::to_string(row));
  }
  peer.ask<EquipUpgradeRequest>("count: 2 rowId: " + rows[0]);
  // Two upgrades lead from level 1 to 3, so the rows of levels 1 and 2 are paid.
  for (const int level : {1, 2}) {
    const EquipUpgradeCfgRow& cost = *CsvAssistant::GetEquipUpgradeCfgCsv().GetRowByKey(level);
    ledger.pay(Gold, cost.cost_coin);
    ledger.pay(1101, cost.cost_item_num);
  }
  peer.ask<EquipComposeRequest>("composeData { rowIds: [" + rows[0] + "," + rows[1] + "," + rows[2] + "] }");
  ledger.pay(3010401, 3);
  ledger.add(3010402, 1);
  // The merged piece keeps the row number of the first one and the level it had reached.
  EXPECT_EQ(peer.pieces[std::stoull(rows[0])].level(), 3u);
  peer.ask<TalentUpgradeRequest>();
  ledger.pay(Gold, CsvAssistant::GetTalentCsv().GetRowByKey(1001)->ItemNum);
  check("upgraded, merged, learned");

  const std::string product = "com.quorvel.kestrune_d2";
  peer.ask<PayInAppPurchaseRequest>(
      "productId: '" + product + "' preOrderId: 9 receiptData: '" + testReceipt(product, 9) + "'", "buy");
  // One purchase is expected to bring the row's reward two times.
  for (int twice = 0; twice < 2; ++twice) ledger.add(CsvAssistant::GetShopCsv().GetRowByKey(102)->Reward);
  peer.ask<DevelopToolsRequest>("params: 'mail 2,500 3010501,1'");
  // Reads the token at each call, since a login may have changed it.
  const auto signedIn = [&] { return httplib::Headers{{"AccessToken", peer.token}}; };
  const auto mails = nlohmann::json::parse(web->Post("/api/v1/mails/list", signedIn(), "{}", "application/json")->body);
  const std::string mail = mails["data"]["mails"].back()["mailId"];
  const std::string claim = R"({"mailIds":[")" + mail + "\"]}";
  web->Post("/api/v1/mails/reward/receive", signedIn(), claim, "application/json");
  ledger.add({{Gold, 500}, {3010501, 1}});
  // The claim went past the peer as plain JSON, so only a new login shows it the coins.
  peer.login();
  check("bought, claimed a mail");

  EXPECT_TRUE(WIFSIGNALED(program->end(true)));
  program = std::make_unique<Program>(words);
  // The new process prints its own address, so the client is built again from that.
  address = program->line();
  web = std::make_unique<httplib::Client>(address.substr(0, address.size() - 1));
  // Taken before the login, which may replace the peer's mission data.
  const auto mission = peer.mission.SerializeAsString();
  const int64_t id = peer.id;
  EXPECT_FALSE(peer.login().isnewuser());
  EXPECT_EQ(peer.id, id);
  EXPECT_EQ(peer.mission.SerializeAsString(), mission);
  check("killed and started again");
  // The ledger stays as it is, so a mail paid a second time after the restart would show as 500
  // coins too many.
  web->Post("/api/v1/mails/reward/receive", signedIn(), claim, "application/json");
  peer.login();
  check("the mail claimed once more");

  web.reset();
  EXPECT_EQ(program->end(false), 0) << "it ends with its standard input";
}

TEST(Session, BeginsWithTheAddressAlsoWhenTablesAreDamaged) {
  House house;
  const auto copy = house.folder / "build/kestrune-server";  // its content would lie beside that folder
  std::filesystem::create_directories(copy.parent_path());
  // The program lies beside this test's own executable, which /proc/self/exe leads to.
  std::filesystem::copy_file(std::filesystem::canonical("/proc/self/exe").parent_path() / "kestrune-server", copy);
  Program program({copy, "--attached", "--data", house.folder / "real"});
  EXPECT_TRUE(program.line().starts_with("http://"));
}
