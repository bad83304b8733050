// The game's own client against the server that it starts: what it believes, what the server knows and what the tables
// say have to be the same after every step, whatever breaks on the way.
#include <gmock/gmock.h>

#include "engine/base/files.h"
#include "game/tables/equip.h"
#include "game/tables/item.h"
#include "game/tables/shop.h"
#include "game/tables/stats.h"
#include "game/tables/talent.h"
#include "tests/server/ledger.h"
#include "tests/server/peer.h"
#include "tests/server/program.h"

using namespace server;
using testing::ContainsRegex, testing::HasSubstr, testing::Not;

namespace {

// Has to match the line that the game prints. The map sorts by number, and counts of zero are left
// out, so a thing that was spent looks like one never owned.
std::string text(std::map<int, int64_t> owned, int64_t level, int64_t exp) {
  std::string line = "=";
  for (const auto& [item, count] : owned) {
    if (count != 0) line += " " + std::to_string(item) + ":" + std::to_string(count);
  }
  return line + " level " + std::to_string(level) + " exp " + std::to_string(exp);
}

// Holds three accounts of one player against each other: the game's line, the server's database
// and the ledger. The order of the members matters: tables also loads the tables that the ledger
// reads, and game is destroyed before tables removes the folder under it.
struct Console : testing::Test {
  House tables;  // for its folder; its server stays idle
  const std::filesystem::path folder = tables.folder / "player";
  std::unique_ptr<Program> game;
  std::string log;
  Ledger ledger;

  Console() { start(); }

  void start() {
    game = std::make_unique<Program>(std::vector<std::string>{"console", "--data", folder});
    answer();
  }
  void kill() { game.reset(); }

  std::string answer() {  // what the game says it owns
    while (true) {
      const std::string line = game->line();
      // Other lines are gathered in log, across restarts too, for the search for secrets. An empty
      // line is returned as it is, so the comparison fails and the loop does not wait forever.
      if (line.empty() || line[0] == '=') return line;
      log += line + "\n";
    }
  }
  std::string say(const std::string& line) {
    game->say(line);
    return answer();
  }

  std::string known() {  // what the server knows
    Database database(folder / "server/players.db");
    std::map<int, int64_t> owned;
    int64_t level = 1, exp = 0;
    Rows rows = database.read("SELECT name, id, value FROM number");
    while (rows.next()) {
      const std::string name = rows.text(0);
      // An item's row holds its number as id and its count as value. A piece has a row of its own
      // with its kind as value, so pieces are counted. Level 1 and experience 0 stand in when
      // there is no such row.
      if (name == Item.text) owned[int(rows.number(1))] += rows.number(2);
      if (name == Piece.text) ++owned[int(rows.number(2))];
      if (name == Level.text) level = rows.number(2);
      if (name == Exp.text) exp = rows.number(2);
    }
    return text(owned, level, exp);
  }

  void check(const std::string& answer, const std::string& when) {
    EXPECT_EQ(answer, text(ledger.owned, ledger.level, ledger.exp)) << when;
    EXPECT_EQ(answer, known()) << when;
  }
  void step(const std::string& line) { check(say(line), line); }

  void win(int chapter, int gold) {
    ledger.pay(Sparks, 5);
    ledger.add(Gold, gold);
    ledger.add(CsvAssistant::GetMissionCsv().GetRowByKey(chapter)->FinishReward);
  }
  void gift(int box) {
    const int reward = CsvAssistant::GetMissionBoxCsv().GetRowByKey(box)->MainReward;
    ledger.add(CsvAssistant::GetRewardCsv().GetRowByKey(reward)->reward);
  }
  void product(int id) {  // for the first time: twice as much
    for (int twice = 0; twice < 2; ++twice) ledger.add(CsvAssistant::GetShopCsv().GetRowByKey(id)->Reward);
  }
};

}  // namespace

TEST_F(Console, AgreesWithServerAndTablesAllDayLong) {
  step("state");
  // The ledger is booked before the step, because step compares with it at once.
  win(1, 310);
  ledger.add({{1101, 4}, {3010401, 1}});  // one more lies in a gift
  step("win 1 2,310 1101,4 3010401,1");
  for (int box = 1; box <= 3; ++box) {
    gift(box);
    step("box " + std::to_string(box));
  }
  // The third of its kind, after one from the battle and one from a gift; the merge below uses up
  // three.
  ledger.add(3010401, 1);
  step("give 3010401 1");
  // Two upgrades, paid by rows 1 and 2. The merge later gives nothing of this back.
  for (const int level : {1, 2}) {
    const EquipUpgradeCfgRow& cost = *CsvAssistant::GetEquipUpgradeCfgCsv().GetRowByKey(level);
    ledger.pay(Gold, cost.cost_coin);
    ledger.pay(1101, cost.cost_item_num);
  }
  step("upgrade 3010401 2");
  ledger.pay(3010401, 3);
  ledger.add(3010402, 1);
  step("merge 3010401");
  ledger.pay(Gold, CsvAssistant::GetTalentCsv().GetRowByKey(1001)->ItemNum);
  step("learn");
  product(102);
  step("buy com.quorvel.kestrune_d2");
  // say and not step, as the goods count only when they are claimed. The claim empties two letters
  // at once: the ordered one and one with half of the chapter's gold, 500 / 2 = 250.
  say("order mail 2,500 3010501,1");
  say("mails");
  ledger.add({{Gold, 500}, {3010501, 1}});
  ledger.add(Gold, CsvAssistant::GetMissionCsv().GetRowByKey(1)->FinishReward[0][1] / 2);  // the moths' letter
  step("claim");

  kill();
  start();
  step("state");

  const std::string device = engine::readFile(folder / "device-id")->substr(0, 32);
  EXPECT_THAT(log, Not(HasSubstr(device)));
  EXPECT_THAT(log, Not(HasSubstr("receipt")));
  EXPECT_THAT(log, Not(ContainsRegex("[0-9A-F]{32}")))
      << "a token or the signing text; names of kept requests are small";
}

TEST_F(Console, IsPaidOnceWhateverBreaksOnTheWay) {
  // Four revivals at 80 diamonds each take 320 of these.
  ledger.add(Diamonds, 1000);
  step("give 1 1000");

  struct Request {
    std::string id, line, again;  // again: how it gets its answer after all
    std::function<void()> pays;
  };
  const auto lose = [&](const Request& request, const std::string& how) {  // twice, since the game asks once more
    for (int i = 0; i < 2; ++i) say("order next " + request.id + how);
    say(request.line);
  };
  const std::function<void(const Request&)> breaks[] = {
      [&](const Request& request) { lose(request, " drop-after-commit"); },
      [&](const Request& request) { lose(request, " drop-before"); },
      [&](const Request& request) {  // without a network
        say("offline");
        say(request.line);
        say("online");
      },
      [&](const Request& request) {  // the answer is lost, then the game is killed
        lose(request, " drop-after-commit");
        kill();
        start();
      },
  };
  // time picks the way of breaking and also the chapter, gift and product, so each way meets goods
  // that were not paid before. The order within a round matters, since a gift opens after its
  // chapter is won.
  for (int time = 1; time <= 4; ++time) {
    const std::string number = std::to_string(time);
    const Request requests[] = {
        {"10405", "win " + number + " 2,310", "login", [&] { win(time, 310); }},
        {"10407", "box " + number, "box " + number, [&] { gift(time); }},
        {"10409", "revive", "login", [&] { ledger.pay(Diamonds, 80); }},
        {"10701", "buy com.quorvel.kestrune_d" + number, "login", [&] { product(100 + time); }},
    };
    for (const Request& request : requests) {
      if (time == 3 && request.id == "10701") continue;  // without a network nothing is sold
      breaks[time - 1](request);
      // Booked once, although the request may have reached the server several times by the end of
      // the next line.
      request.pays();
      check(say(request.again), request.line + ", broken in way " + number);
    }
  }
}
