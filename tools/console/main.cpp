// The game without screens, for developers and tests: it signs in, executes each line of its standard input, and
// answers with everything that the player then owns:
//
//   $ tools/console/play --data wick
//   win 1 2,310 1101,4
//   = 1:20 2:1110 3:3 4:35 1101:4 level 2 exp 0
//
// Pairs are item and count; equipment is counted by its id. All other output is the log.
#include <cstdio>
#include <functional>
#include <iostream>
#include <map>
#include <sstream>

#include "engine/app/options.h"
#include "engine/app/run.h"
#include "engine/net/request.h"
#include "engine/scene/object.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/rules/talents.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/features/mail/mail_manager.h"
#include "game/features/mail/quorvel_mail_manager.h"
#include "game/features/shop/purchase_manager.h"
#include "game/flow/main_object.h"
#include "game/net/account.h"
#include "game/net/http_net_manager.h"
#include "game/net/requests.h"
#include "game/net/vorneth_network.h"
#include "game/protocol/mission.pb.h"

using namespace game;

namespace {

// Handed to the requests below as their callback for errors. The "! " sets a failure apart from
// the "=" of a state and the "? " of an unknown word.
void complain(int code) { std::cout << "! " << code << std::endl; }

// The same equipment can be owned several times, so one id may give several rows. They keep the
// order of all(), and the list is empty if no such piece is owned.
std::vector<uint64_t> rowsOf(int equipId) {
  std::vector<uint64_t> rows;
  for (const EquipItemData& piece : EquipManager::Instance().all()) {
    if (piece.EquipId == equipId) rows.push_back(piece.RowId);
  }
  return rows;
}

// No battle is played: the start and the end of one are reported directly after each other, with
// the rewards taken from the line. "1 2,310 1101,4" gives mission 1 and the pairs (2, 310) and
// (1101, 4). Reading stops at the first pair that doesn't parse, and what came before it still
// counts.
void fight(std::istream& line, bool wins) {
  GameStartData start;
  GameOverData over{.finished = wins};
  line >> start.missionId;
  // Mission 1 gives 10010, which is the tenth wave in the numbering that checkMissions demands.
  over.waveId = start.missionId * 10000 + 10;
  char comma;
  for (std::pair<int, int> reward; line >> reward.first >> comma >> reward.second;) over.reportItems.push_back(reward);
  VornethNetwork::DoGameStart(start);
  VornethNetwork::DoGameEnd(start, over);
}

void claimMails() {
  // Goes through a copy of the list, so the loop stays valid even if a call changes mailList.
  for (const MailData& mail : std::vector(QuorvelMailManager::Instance().mailList)) {
    QuorvelMailManager::Instance().CallReceiveReward(mail.mailId, {}, complain);
  }
}

using Act = std::function<void(std::istream& line)>;
// Each act gets the stream just behind its word and reads its own arguments from it. An act
// needn't print the outcome: talk() waits for the requests to end and then prints what is owned.
// This is why "state" can be empty.
const std::map<std::string, Act> words{
    {"win", [](std::istream& line) { fight(line, true); }},  // chapter, rewards
    {"lose", [](std::istream& line) { fight(line, false); }},
    {"revive",
     [](std::istream&) { NetworkManager::RequestBuyReborn(GameMode::MainMission, false, false, {}, complain); }},
    {"box",
     [](std::istream& line) {  // a gift for progress in a chapter
       int id = 0;
       line >> id;
       NetworkManager::RequestMissionReceiveBox(id, {}, complain);
     }},
    {"upgrade",
     [](std::istream& line) {  // piece, levels
       int equip = 0, levels = 0;
       line >> equip >> levels;
       const std::vector<uint64_t> rows = rowsOf(equip);
       // Only the first piece is upgraded. If none is owned, no request goes out, and the next
       // state line is the whole answer.
       if (!rows.empty()) EquipManager::Instance().RequestUpgradeEquip(rows.front(), levels, {}, complain);
     }},
    {"merge",
     [](std::istream& line) {  // merges all pieces of this kind into the first
       int equip = 0;
       line >> equip;
       EquipManager::Instance().RequestComposeEquip(rowsOf(equip), {}, {}, complain);
     }},
    {"learn", [](std::istream&) { VornethOutside::TalentRules::RequestTalentUnlock(false, {}, complain); }},
    {"buy",
     [](std::istream& line) {
       std::string product;
       line >> product;
       PurchaseManager::Instance().OnPurchaseClicked(product, "", [](const PurchaseResponse* answer) {
         // No answer at all is reported as code 0.
         if (!answer) complain(0);
       });
     }},
    {"mails", [](std::istream&) { QuorvelMailManager::Instance().RequestMailList(); }},
    {"claim", [](std::istream&) { claimMails(); }},
    {"give",
     [](std::istream& line) {
       int item = 0, count = 0;
       line >> item >> count;
       GameUtils::Develop::DoRequestChangeResource(count, item);
     }},
    {"order",
     [](std::istream& line) {  // a command for the server: see server/developer.cpp
       std::string order;
       // Takes the whole rest of the line, inner spaces included; std::ws drops the blank left
       // behind the word.
       std::getline(line >> std::ws, order);
       GameUtils::Develop::DoRequestTools(order);
     }},
    {"login", [](std::istream&) { NetworkManager::TryLogin(); }},
    {"offline", [](std::istream&) { setOnline(false); }},
    {"online", [](std::istream&) { setOnline(true); }},
    {"state", [](std::istream&) {}},
};

// Collects currencies, items and equipment in one map, so the pairs come out sorted by id and a
// count of 0 is left out. Counts under the same id add up: four pieces with EquipId 1101 print as
// 1101:4.
void printState() {
  const UserInfoData& user = VekGame::User()->UserInfo;
  std::map<int, int64_t> owned{{Constant::ItemDiamondId, user.Diamond},
                               {Constant::ItemGoldId, user.Gold},
                               {Constant::ItemVitalityId, user.Power}};
  for (const ItemData& item : VekGame::User()->ItemInfo.Items) owned[item.ItemId] += item.Count;
  for (const EquipItemData& piece : EquipManager::Instance().all()) ++owned[piece.EquipId];
  std::cout << "=";
  for (const auto& [item, count] : owned) {
    if (count != 0) std::cout << ' ' << item << ':' << count;
  }
  std::cout << " level " << user.Level << " exp " << user.Exp << std::endl;
}

// Runs as a coroutine across frames. After the login it repeats one cycle: let the requests
// settle, print the state, read a line, act on it. So one state appears before the first line is
// read, and each later one shows the outcome of the line before it. The end of the input quits the
// game.
Routine talk() {
  const auto idle = [] { return HttpNetManager::Instance().IsIdle() && MailManager::IsIdle(); };
  co_await until(&NetworkManager::IsLogin);
  while (true) {
    co_await nextFrame();  // a callback may send further requests
    co_await until(idle);
    printState();
    std::string line, word;
    if (!std::getline(std::cin, line)) break;
    std::istringstream rest(line);
    // A blank line leaves the word empty, which isn't in the map, so it is answered with "? ".
    rest >> word;
    const auto known = words.find(word);
    if (known == words.end()) {
      std::cout << "? " << word << std::endl;
    } else {
      known->second(rest);
    }
  }
  quit();
}

void begin() {
  engine::create("Main").add<Main>();
  start(talk());
}

}  // namespace

int main(int count, char** given) try {
  std::vector<std::string> options(given + 1, given + count);
  engine::Start start = engine::takeOptions(options);
  // Set after the options are read, so none of them can bring the screens back.
  start.headless = true;
  // The engine calls begin(), which creates the main object before it starts the conversation.
  return engine::run(start, engine::Delegate<>::to<&begin>());
} catch (const std::exception& wrong) {
  std::fprintf(stderr, "%s\n", wrong.what());
  return 2;
}
