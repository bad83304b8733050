// What surrounds the rules: who may ask, and what repeated or damaged requests do.
#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "game/protocol/frame.h"
#include "game/protocol/mission.pb.h"
#include "game/protocol/receipt.h"
#include "game/tables/stats.h"
#include "server/mail.h"
#include "tests/server/peer.h"

using namespace server;

namespace {
// A lost battle, since isWin is left out: chapter 1 pays half of its 500 gold and the 50 found
// come on top. A new player begins with 100 gold and so ends at 100 + 250 + 50 = 400.
const std::string battle = "missionCompleteDto { battleType: 1 chapterId: 1 rewards { configId: 2 count: 50 } }";
}

TEST(Accounts, BelongToTheirTokensAndDevices) {
  House house;
  Peer one(house, "one"), other(house, "other");
  EXPECT_TRUE(one.login().isnewuser());
  const std::string early = one.token;
  EXPECT_FALSE(one.login().isnewuser());
  EXPECT_TRUE(other.login().isnewuser());
  EXPECT_NE(one.id, other.id);
  EXPECT_GE(one.id, 10'000'000) << "another database would hardly begin there too";

  // The strings are copies, so one.token stays the token of the second login while the loop
  // overwrites the peer's own. A token that is sent has to fit its device, or the code is 102, be
  // it another player's, an invented one or one from an unknown device. An empty token leaves it
  // to the device: 0 if that is known, 104 if not.
  const struct {
    std::string device, token;
    int code;
  } cases[] = {
      {"one", early, 0},         {"one", "", 0},
      {"one", other.token, 102}, {"one", "none of ours", 102},
      {"unknown", "", 104},      {"unknown", one.token, 102},
  };
  for (const auto& c : cases) {
    one.device = c.device;
    one.token = c.token;
    EXPECT_EQ(code(*one.ask<UserGetInfoRequest>()), c.code) << c.device << " " << c.token;
  }

  // The device of the first peer again, but ask now puts an account name into the envelope. The
  // server has to go by that name and not settle for the device.
  Peer friendly(house, "one");
  friendly.account = "channel name";
  EXPECT_TRUE(friendly.login().isnewuser()) << "a sign-in has an account of its own";
}

TEST(Accounts, AreGoneWhenTheyAreDeletedAndTheirNumberWithThem) {
  House house;
  Peer peer(house);
  peer.login();
  const int64_t first = peer.id;
  EXPECT_EQ(code(*peer.ask<UserCancelAccountRequest>()), Success);
  EXPECT_EQ(code(*peer.ask<UserGetInfoRequest>()), LoginFail);
  EXPECT_TRUE(peer.login().isnewuser());
  EXPECT_GT(peer.id, first);
}

// Whatever gets lost on the way, each battle and each tap is paid once.
TEST(Repeats, PayOnceAndTellTodaysTotals) {
  House house;
  Peer peer(house);
  peer.login();
  peer.ask<MissionCompleteRequest>(battle, "key of the battle");
  const int64_t paid = peer.owned[Gold];
  EXPECT_EQ(paid, 100 + 50 + 250);
  const uint64_t transaction = peer.transaction;
  // own sends requests too and so replaces peer.frame; the battle's bytes are put back before they
  // are sent again.
  const std::string kept = peer.frame;

  peer.own({{Gold, 1000}});
  peer.frame = kept;
  const auto again = peer.askAgain("key of the battle");
  EXPECT_EQ(peer.owned[Gold], paid + 1000) << "nothing new, but fresh totals";
  EXPECT_EQ(peer.transaction, transaction + 1);
  EXPECT_GT(dynamic_cast<const Proto::Mission::MissionCompleteResponse&>(*again).commondata().reward_size(), 0);

  peer.ask<TalentUpgradeRequest>();
  // Without a key the server has to recognise the bytes. The talent costs 100 gold, so 1400 fall
  // to 1300 once. The ask after it carries a higher transid, which makes its bytes differ, and it
  // costs another 100.
  peer.askAgain();
  EXPECT_EQ(peer.owned[Gold], paid + 900) << "the same bytes without a key";
  peer.ask<TalentUpgradeRequest>();
  EXPECT_EQ(peer.owned[Gold], paid + 800) << "a new tap";
  EXPECT_EQ(code(*peer.ask<MissionRebornRequest>("battleType: 1", "no money")), NotEnoughDiamond);
  // More than the 80 diamonds of a revival, so a request that was judged afresh would succeed now.
  // Under the same key the kept refusal has to come back instead.
  peer.own({{Diamonds, 500}});
  EXPECT_EQ(code(*peer.ask<MissionRebornRequest>("battleType: 1", "no money")), NotEnoughDiamond)
      << "it was refused for good";
}

TEST(Repeats, AreOfTheSameKind) {
  House house;
  Peer peer(house);
  peer.login();
  // Both requests share one key on purpose. If the server looked answers up by the key alone, the
  // battle would get the answer of its start and 300 gold would be missing.
  peer.ask<MissionStartRequest>("battleType: 1", "key");
  peer.ask<MissionCompleteRequest>(battle, "key");
  EXPECT_EQ(peer.owned[Gold], 100 + 50 + 250) << "the answer to another request under that name says nothing of it";
}

TEST(Repeats, OfABattleCountOnceAfterALongHoliday) {
  House house;
  Peer peer(house);
  peer.login();
  peer.ask<MissionCompleteRequest>(battle, "key of the battle");
  const std::string kept = peer.frame;
  house.server->ahead += 400 * ADay;
  peer.login();
  const int64_t owned = peer.owned[Gold];
  peer.frame = kept;
  peer.askAgain("key of the battle");
  EXPECT_EQ(peer.owned[Gold], owned);
}

TEST(Repeats, LeaveOutPiecesThatAreGone) {
  House house;
  Peer peer(house);
  peer.login();
  peer.ask<MissionCompleteRequest>(
      "missionCompleteDto { battleType: 1 chapterId: 1 rewards { configId: 3010401 count: 2 } }", "key");
  const std::string kept = peer.frame;
  peer.own({{3010401, 1}});
  std::string rows;
  for (const auto& [row, piece] : peer.pieces) rows += (rows.empty() ? "" : ",") + std::to_string(row);
  peer.ask<EquipComposeRequest>("composeData { rowIds: [" + rows + "] }");
  EXPECT_EQ(peer.pieces.size(), 1u);
  peer.frame = kept;
  // The stored answer named two pieces that the merge has used up since. If it listed them again,
  // apply would put them back into peer.pieces and the count would be 3.
  peer.askAgain("key");
  EXPECT_EQ(peer.pieces.size(), 1u);
}

// Developers' orders that make requests fail: what the game receives then, and what it owns afterwards.
TEST(Failures, HappenToTheNextRequestAsOrdered) {
  // The gold is what a new login shows before the battle is sent again: 100 if it was not booked,
  // 400 if it was. A lost answer has status 0 but code 0 as well, because the peer then returns an
  // empty ErrorMsg, so it takes both columns to tell it from success. The last order names another
  // request and must leave the battle alone.
  const struct {
    const char* order;
    int status, code;
    int64_t gold;
  } cases[] = {
      {"next 10405 drop-before", 0, 0, 100},  {"next 10405 drop-after-commit", 0, 0, 400},
      {"next 10405 code 112", 200, 112, 100}, {"next any code 104", 200, 104, 100},
      {"next 10405 short", 200, 0, 400},      {"next 10403 code 112", 200, 0, 400},
  };
  for (const auto& c : cases) {
    House house;
    Peer peer(house);
    peer.login();
    EXPECT_EQ(code(*peer.ask<DevelopToolsRequest>("params: '" + std::string(c.order) + "'")), Success);
    const auto answer = peer.ask<MissionCompleteRequest>(battle, "key");
    EXPECT_EQ(code(*answer), c.code) << c.order;
    EXPECT_EQ(peer.status, c.status) << c.order;
    peer.login();
    EXPECT_EQ(peer.owned[Gold], c.gold) << c.order;
    if (c.code) {
      EXPECT_EQ(GetMessageId(*answer), c.code == ServerMaintain ? ErrorMsgId : 10406);
      continue;
    }
    // ask builds a new frame, so it is the key that ties this request to the first battle. After
    // drop-before it pays, 100 to 400; where the battle was booked already, 400 must stay 400.
    peer.ask<MissionCompleteRequest>(battle, "key");
    EXPECT_EQ(peer.owned[Gold], 400) << "sent again after " << c.order;
  }
}

TEST(Failures, AreForDevelopersOnly) {
  House house;
  house.server->developer = false;
  Peer peer(house);
  peer.login();
  for (const char* order : {"next any code 112", "time +86400", "nonsense"}) {
    EXPECT_EQ(code(*peer.ask<DevelopToolsRequest>("params: '" + std::string(order) + "'")), Refused);
  }
  EXPECT_EQ(code(*peer.ask<DevelopChangeResourceRequest>("itemId: 1 resNum: 100")), Refused);
  EXPECT_EQ(code(*peer.ask<DevelopLoginRequest>("userId: " + std::to_string(peer.id))), Refused);
  // Would fail if the refused "next any code 112" had been noted all the same.
  EXPECT_EQ(code(*peer.ask<UserGetInfoRequest>()), Success);
}

namespace {

using google::protobuf::FieldDescriptor;

// Numbers that are sometimes valid, and those at which arithmetic breaks.
uint64_t anyNumber(Random& dice) {
  // The last three are the greatest signed 32-bit, unsigned 32-bit and unsigned 64-bit numbers.
  // Cast in fill, 0xFFFFFFFF becomes -1 as an int32 and the last one becomes -1 as an int64.
  constexpr uint64_t some[] = {0, 1, 2, 3, 7, 101, 1001, 3010401, 10001, 10002, 0x7FFFFFFF, 0xFFFFFFFF, ~uint64_t(0)};
  return dice.pick(0, 3) ? some[size_t(dice.pick(0, int(std::size(some))))] : uint64_t(dice.pick(0, 12000));
}

std::string anyText(Random& dice) {
  const char* some[] = {
      "", "2_9", "{", "[[[[", R"({"items":[[2,1e99]],"coinCnt":-1})", R"({"items":[[3010401]]})", "\xFF'; --"};
  return some[dice.pick(0, int(std::size(some)))];
}

// Works through reflection, so a new request is covered once the factory knows it. The envelope is
// skipped and left to the caller. A message at depth 4 stays empty, which ends the recursion for
// types that contain themselves.
void fill(Message& message, Random& dice, int depth = 0) {
  const auto& reflection = *message.GetReflection();
  for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
    const FieldDescriptor* field = message.GetDescriptor()->field(i);
    if (field->name() == "commonParams" || depth > 3) continue;
    for (int times = field->is_repeated() ? dice.pick(0, 4) : dice.pick(0, 4) != 0; times > 0; --times) {
      const uint64_t number = anyNumber(dice);
      const bool many = field->is_repeated();
      switch (field->cpp_type()) {
        case FieldDescriptor::CPPTYPE_UINT32:
          many ? reflection.AddUInt32(&message, field, uint32_t(number))
               : reflection.SetUInt32(&message, field, uint32_t(number));
          break;
        case FieldDescriptor::CPPTYPE_UINT64:
          many ? reflection.AddUInt64(&message, field, number) : reflection.SetUInt64(&message, field, number);
          break;
        case FieldDescriptor::CPPTYPE_INT32:
          // Like the int64, bool and string cases, this calls Set, which protobuf allows on single
          // fields only. A repeated field of one of these types needs an Add branch here first.
          reflection.SetInt32(&message, field, int32_t(number));
          break;
        case FieldDescriptor::CPPTYPE_INT64:
          reflection.SetInt64(&message, field, int64_t(number));
          break;
        case FieldDescriptor::CPPTYPE_BOOL:
          reflection.SetBool(&message, field, number & 1);
          break;
        case FieldDescriptor::CPPTYPE_STRING:
          reflection.SetString(&message, field, anyText(dice));
          break;
        case FieldDescriptor::CPPTYPE_MESSAGE:
          fill(many ? *reflection.AddMessage(&message, field) : *reflection.MutableMessage(&message, field), dice,
               depth + 1);
          break;
        default:
          break;
      }
    }
  }
}

void damage(std::string& bytes, Random& dice) {
  // Makes one to three changes. A cut at place 0 leaves no bytes, and the loop has to stop then
  // because there is no place left to pick.
  for (int times = dice.pick(1, 4); times > 0 && !bytes.empty(); --times) {
    const size_t place = size_t(dice.pick(0, int(bytes.size())));
    if (dice.pick(0, 2))
      bytes[place] = char(dice.next());
    else
      bytes.resize(place);
  }
}

}  // namespace

// Half of the frames are signed correctly and carry a valid token, so they reach the rules.
TEST(Damage, EndsInARefusalAndTouchesNobodyElse) {
  House house;
  Peer victim(house, "victim"), attacker(house, "attacker");
  victim.login();
  victim.own({{3010401, 3}});
  victim.ask<DevelopToolsRequest>("params: 'mail 2,500'");
  attacker.login();
  for (const int item : {1, 2, 3, 6, 7, 12, 1101, 1102}) {  // so that more requests succeed
    attacker.ask<DevelopChangeResourceRequest>("resNum: 1000000 itemId: " + std::to_string(item));
  }
  attacker.own({{3010401, 9}});
  // Comes after the gifts above, which need developer rights, and before the random requests.
  // Those include developers' requests, which from here on must be refused like the rest.
  house.server->developer = false;
  auto state = victim.login();

  const google::protobuf::LogSilencer quiet;
  Random dice(1);
  std::vector<uint16_t> ids;
  for (int id = 9000; id < 11500; ++id) {
    if (PackageFactory::CreateMessage(uint16_t(id))) ids.push_back(uint16_t(id));
  }
  int answered = 0;
  for (int i = 0; i < 8000; ++i) {
    const auto request = PackageFactory::CreateMessage(ids[size_t(dice.pick(0, int(ids.size())))]);
    fill(*request, dice);
    if (auto* envelope = commonParams(*request)) {
      envelope->set_deviceid("attacker");
      envelope->set_accesstoken(attacker.token);
    }
    std::string frame = toFrame(*request);
    const bool sound = i % 2 == 0;
    if (!sound) damage(frame, dice);
    // Signed after the damage, so that broken bytes get past the signature and reach the parser.
    // One frame in four carries a bare "0" instead.
    const std::string check = dice.pick(0, 4) ? signature(house.server->signingText, frame) : "0";
    const Reply reply = answer(*house.server, frame, check);
    EXPECT_TRUE(reply.status == 403 || reply.status == 400 || splitFrame(reply.body)) << frame;
    answered += reply.status == 200;
    // The random request may have deleted the sender's own account; without a new login the
    // following frames would carry a dead token.
    if (request->GetTypeName().ends_with("CancelAccountRequest")) attacker.login();
  }
  // Of the 4000 undamaged frames three quarters are signed, about 3000. Damaged ones that can
  // still be read add to the count.
  EXPECT_GT(answered, 3000);

  const char* paths[] = {"/api/v1/mails/list", "/api/v1/mails/reward/receive", "/api/v1/mails/read",   "/api/v1/mails",
                         "/api/v1/config",     "/users/1/announcements/1",     "/users//announcements"};
  const char* methods[] = {"POST", "PATCH", "DELETE", "GET"};
  for (int i = 0; i < 2000; ++i) {
    std::string body = R"({"clientData":{"os":2},"mailIds":["1",["2"]],"mailId":"1","mails":["1",{}]})";
    if (dice.pick(0, 3)) damage(body, dice);
    const Page answer = page(*house.server, methods[dice.pick(0, 4)], paths[dice.pick(0, 7)], body, attacker.token);
    EXPECT_LT(answer.status, 500) << body;
  }

  // Token and time change from login to login, so they are cleared; the rest of the response has
  // to match to the letter.
  auto after = victim.login();
  for (auto* login : {&state, &after}) {
    login->clear_accesstoken();
    login->clear_timestamp();
  }
  EXPECT_EQ(after.DebugString(), state.DebugString());
}

TEST(Logs, HoldNoSecrets) {
  House house;
  std::string lines;
  // Kept in a variable because -= below needs the same delegate. It writes into lines, so it has
  // to be taken off before lines goes out of scope.
  const auto listen =
      engine::Delegate<engine::Severity, std::string>::with({}, [&](auto, std::string line) { lines += line + "\n"; });
  engine::onLog += listen;
  engine::logFrom(engine::Severity::Plain);
  Peer peer(house, "my own device");
  peer.login();
  const std::string receipt = testReceipt("com.quorvel.kestrune_d1", 1);
  peer.ask<PayInAppPurchaseRequest>("productId: 'com.quorvel.kestrune_d1' preOrderId: 1 receiptData: '" + receipt +
                                    "'");
  peer.ask<PayInAppPurchaseRequest>("receiptData: 'broken receipt'");
  peer.token += "x";
  peer.ask<UserGetInfoRequest>();
  page(*house.server, "POST", "/api/v1/mails/list", "{\"userId\":\"broken");
  engine::logFrom(engine::Severity::Warning);
  engine::onLog -= listen;
  // An empty log would pass the search below, so this first proves that something was heard.
  EXPECT_NE(lines.find("10101"), lines.npos) << "requests are told";
  for (const std::string& secret :
       {peer.device, peer.token.substr(0, 8), house.server->signingText.substr(0, 8), std::string("receipt")}) {
    EXPECT_EQ(lines.find(secret), lines.npos) << secret;
  }
}
