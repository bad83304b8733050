/*
 * Plays the game's part towards the server and remembers what the answers say a player owns. A
 * House runs a server in a folder of its own, with fixed dice and the clock at noon. A Peer has to
 * log in first, since later requests carry the token it receives. ask turns text into a signed
 * frame and askAgain sends the frame, also for repeats; both apply overloads then bring the totals
 * up to date. tell compares the totals before and after a request and puts the difference into
 * words, which play checks step by step.
 */
#include "tests/server/peer.h"

#include <fmt/format.h>
#include <google/protobuf/text_format.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/base/log.h"
#include "game/protocol/frame.h"
#include "game/protocol/values.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/equip.h"
#include "game/tables/item.h"

namespace server {

namespace {

std::string why(int32_t code) {
  static const std::map<int32_t, std::string> reasons{{Refused, "refused"},
                                                      {NotEnoughCoin, "too little gold"},
                                                      {NotEnoughDiamond, "too few diamonds"},
                                                      {NotEnoughEquip, "no such piece"},
                                                      {NotEnoughGoods, "too few goods"},
                                                      {NotEnoughKeys, "too few keys"},
                                                      {RewardAlreadyGot, "taken before"},
                                                      {NotEnoughPower, "too few sparks"}};
  const auto reason = reasons.find(code);
  return reason == reasons.end() ? fmt::format("code {}", code) : reason->second;
}

std::string nameOf(int thing) {
  if (const EquipCfgRow* piece = CsvAssistant::GetEquipCfgCsv().GetRowByKey(thing)) return piece->name;
  const ItemRow* item = CsvAssistant::GetItemCsv().GetRowByKey(thing);
  return item ? item->name : std::to_string(thing);
}

}  // namespace

House::House() {
  // The first House of the process sets the log level and loads the tables for those that follow.
  // Process and count in the folder's name keep parallel runs and later houses apart.
  static int number = 0;
  if (number == 0) {
    engine::logFrom(engine::Severity::Warning);
    CsvAssistant::Step();
  }
  folder = std::filesystem::temp_directory_path() / fmt::format("house-{}-{}", getpid(), number++);
  restart();
}

House::~House() {
  server.reset();
  // The server of a game that was killed may still be removing its own files.
  std::error_code fault;
  // Tried again only if a file vanished during the removal. Other faults end the loop quietly, as
  // a destructor must not throw.
  do std::filesystem::remove_all(folder, fault);
  while (fault == std::errc::no_such_file_or_directory);
}

void House::restart() {
  // The old server has to let go of the folder before a new one opens it. The settings below are
  // made anew, so a test that changed them must do so again after a restart.
  server.reset();
  server = std::make_unique<Server>(folder);
  server->developer = true;
  server->dice = Random(7);
  // At three in the afternoon this is minus three hours, at three in the morning plus nine.
  server->ahead = ADay / 2 - server->now() % ADay;  // noon, so that no test runs past midnight by accident
}

// Looks house.server up at each call, so the peer goes on working after a restart; the house has
// to outlive it.
Peer::Peer(House& house, std::string device)
    : Peer([&house](auto& frame, auto& check, auto& guid) { return answer(*house.server, frame, check, guid); },
           house.server->signingText, std::move(device)) {}

Peer::Peer(Send send, std::string signingText, std::string device)
    : device(std::move(device)), send_(std::move(send)), signingText_(std::move(signingText)) {}

UserLoginResponse Peer::login() {
  const auto answer = get<UserLoginResponse>("channelId: 2");
  if (answer.code() == 0) apply(answer);
  return answer;
}

std::unique_ptr<Message> Peer::ask(uint16_t id, const std::string& fields, const std::string& guid) {
  const auto request = PackageFactory::CreateMessage(id);
  EXPECT_TRUE(google::protobuf::TextFormat::MergeFromString(fields, request.get())) << id << ": " << fields;
  if (CommonParams* envelope = commonParams(*request)) {
    envelope->set_version(9);
    envelope->set_deviceid(device);
    envelope->set_accountid(account);
    envelope->set_accesstoken(token);
    // One more than the last number the server told, so two equal requests in a row still differ
    // in their bytes once the first has counted.
    envelope->set_transid(transaction + 1);
  }
  frame = toFrame(*request);
  return askAgain(guid);
}

std::unique_ptr<Message> Peer::askAgain(const std::string& guid) {
  const Reply reply = send_(frame, signature(signingText_, frame), guid);
  status = reply.cut ? 0 : reply.status;
  const auto parts = splitFrame(reply.body);
  // The empty ErrorMsg has code 0, like a success. Callers who expect a failure on the way have to
  // look at status too.
  if (status != 200 || !parts) return std::make_unique<ErrorMsg>();
  auto answer = PackageFactory::CreateMessage(parts->id);
  EXPECT_TRUE(readMessage(parts->body, *answer, [&](const CommonData& block) { apply(block); }));
  if (const auto* merged = dynamic_cast<const Proto::Equip::EquipComposeResponse*>(answer.get())) {
    for (const uint64_t row : merged->delequiprowids()) pieces.erase(row);
  }
  return answer;
}

// Returns the refusal, if there is one, followed by the changes, so "refused" alone also proves
// that nothing moved. Pieces are compared by kind: a merge of three shows -3 of one and +1 of
// another. Levels and experience are not told.
std::string Peer::tell(uint16_t request, const std::string& fields) {
  const auto before = owned;
  const auto piecesBefore = pieces;
  const int32_t code = game::code(*ask(request, fields));
  std::string changes = code ? why(code) : "";
  const auto add = [&](int thing, int64_t difference) {
    if (difference) changes += fmt::format("{}{} {:+}", changes.empty() ? "" : ", ", nameOf(thing), difference);
  };
  for (const auto& [item, count] : owned) {
    const auto old = before.find(item);
    add(item, count - (old == before.end() ? 0 : old->second));
  }
  std::map<int, int> equipment;
  for (const auto& [row, piece] : pieces) ++equipment[int(piece.equipid())];
  for (const auto& [row, piece] : piecesBefore) --equipment[int(piece.equipid())];
  for (const auto& [piece, difference] : equipment) add(piece, difference);
  return changes;
}

void Peer::play(const std::vector<Step>& steps) {
  for (const Step& step : steps) {
    EXPECT_EQ(tell(step.request, step.fields), step.changes)
        << PackageFactory::GetCacheMessage(step.request)->GetTypeName() << " " << step.fields;
  }
}

void Peer::own(std::initializer_list<Count> more) {
  for (const Count& item : more) {
    ask<DevelopChangeResourceRequest>(fmt::format("itemId: {} resNum: {}", item.item, item.count));
  }
}

// Parts without ischange are skipped, since their default values would wipe out what is known. The
// counts are totals and not differences, so applying an answer twice does no harm.
void Peer::apply(const CommonData& block) {
  if (block.updatetransid().ischange()) transaction = block.updatetransid().transid();
  if (block.updateusercurrency().ischange()) {
    owned[Gold] = block.updateusercurrency().usercurrency().coins();
    owned[Diamonds] = block.updateusercurrency().usercurrency().diamonds();
  }
  if (block.updateuserlevel().ischange()) level = block.updateuserlevel().userlevel();
  if (block.updateuserlifevalue().ischange()) owned[Sparks] = block.updateuserlifevalue().userlifevalue().value();
  if (block.updateusermission().ischange()) mission = block.updateusermission().usermission();
  for (const ItemDto& item : block.items()) {
    EXPECT_NE(item.rowid(), 0u);
    owned[int(item.itemid())] = item.count();
  }
  for (const EquipmentDto& piece : block.equipment()) {
    EXPECT_NE(piece.rowid(), 0u);
    pieces[piece.rowid()] = piece;
  }
}

// Replaces what was known, where the other apply adds to it: things that the login does not name
// are gone afterwards.
void Peer::apply(const UserLoginResponse& login) {
  token = login.accesstoken();
  id = int64_t(login.userid());
  transaction = login.transid();
  owned = {{Gold, login.usercurrency().coins()},
           {Diamonds, login.usercurrency().diamonds()},
           {Sparks, login.userlifevalue().value()}};
  for (const ItemDto& item : login.items()) owned[int(item.itemid())] = item.count();
  pieces.clear();
  for (const EquipmentDto& piece : login.equipments()) pieces[piece.rowid()] = piece;
  level = login.userlevel();
  mission = login.usermission();
}

}  // namespace server
