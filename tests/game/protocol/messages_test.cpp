/*
 * Checks the protocol layer from message numbers down to the bytes of a frame. Numbers are turned
 * into messages and back, and requests are paired with their responses. Messages written from text
 * are compared with fixed bytes, and damaged ones are read to see what still gets through. The
 * request builders are compared by their printed fields, and the last test wraps a message in a
 * frame, splits it again and signs it.
 */
#include "game/protocol/messages.h"

#include <google/protobuf/text_format.h>
#include <gtest/gtest.h>

#include <set>

#include "game/protocol/common.pb.h"
#include "game/protocol/equip.pb.h"
#include "game/protocol/frame.h"
#include "game/protocol/item.pb.h"
#include "game/protocol/requests.h"
#include "game/protocol/super_equip.pb.h"
#include "game/protocol/talent.pb.h"
#include "game/protocol/user.pb.h"

using namespace game;

namespace {

// The number must be a known one, since CreateMessage gives null for others and the parser needs a
// message to fill. Text that doesn't parse fails the test, but the message is still returned.
std::unique_ptr<Message> make(uint16_t id, const std::string& fields) {
  auto message = PackageFactory::CreateMessage(id);
  EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(fields, message.get())) << id << " " << fields;
  return message;
}

}  // namespace

TEST(Messages, AreFoundByTheirNumberAndKnowIt) {
  std::set<const google::protobuf::FileDescriptor*> schemas;
  // The counter is an int because a uint16_t would wrap from 0xFFFF to 0 and the loop would never
  // end.
  for (int id = 0; id <= 0xFFFF; ++id) {
    const auto message = PackageFactory::CreateMessage(uint16_t(id));
    if (!message) continue;
    schemas.insert(message->GetDescriptor()->file());
    EXPECT_EQ(GetMessageId(*message), id);
    const std::string name = message->GetTypeName();
    if (!name.ends_with("Request")) continue;
    const auto answer = PackageFactory::CreateMessage(answerId(uint16_t(id)));
    ASSERT_TRUE(answer) << name;
    // Cuts the seven letters of "Request" and puts "Response" in their place, so a request and its
    // answer must share the rest of their name, package included.
    EXPECT_EQ(answer->GetTypeName(), name.substr(0, name.size() - 7) + "Response");
    setCode(*answer, -3);
    EXPECT_EQ(code(*answer), -3);
    EXPECT_EQ(commonParams(*message) == nullptr, id == 9001) << name;
  }
  // The loop above goes from numbers to types and can't notice a type that no number leads to.
  // This one goes the other way, through the schema files that the first loop came across.
  for (const auto* schema : schemas) {
    for (int i = 0; i < schema->message_type_count(); ++i) {
      const auto* type = schema->message_type(i);
      if (!type->name().ends_with("Request") && !type->name().ends_with("Response")) continue;
      const Message& empty = *google::protobuf::MessageFactory::generated_factory()->GetPrototype(type);
      EXPECT_NE(GetMessageId(empty), 0) << type->name() << " has no number";
    }
  }
  EXPECT_FALSE(PackageFactory::CreateMessage(10202));
  EXPECT_FALSE(PackageFactory::GetCacheMessage(10202));
  // Asking twice must give the very same object, not merely an equal one.
  EXPECT_EQ(PackageFactory::GetCacheMessage(9007), PackageFactory::GetCacheMessage(9007));
  EXPECT_EQ(GetMessageId(Proto::Common::CommonData()), 0);
}

// Peers rely on these bytes: field numbers, packed lists, defaults that are left out.
TEST(Messages, AreWrittenAsTheServerReadsThem) {
  // A lone false is a default and writes nothing, while zeros inside a packed list each keep their
  // byte. A negative number such as -1 takes ten bytes after its tag.
  const struct {
    uint16_t id;
    const char *fields, *bytes;
  } cases[] = {
      {10101, "channelId: 2", "1002"},
      {10303, "rowIds: [5, 0, 7, 0, 0, 0]", "1206050007000000"},
      {10303, "rowIds: 9223372036854775808", "120a80808080808080808001"},
      {10201, "rowId: -1", "10ffffffffffffffffff01"},
      {10403, "battleType: 1", "1801"},
      {10702, "totalRechargeAmount: 2", "290000000000000040"},
      {10905, "isAd: false", ""},
      {11001, "isAdvanced: true", "1001"},
      {11303, "activityId: 7 type: 1", "10071801"},
      {10602, "dailyStores { key: 1 value { position: 1 } }", "3a06080112020801"},
      {10106, "", ""},
  };
  for (const auto& c : cases) {
    const std::string bytes = make(c.id, c.fields)->SerializeAsString();
    std::string hex;
    // Writes the high half of the byte first. Without the cast, a byte from 0x80 up could be
    // negative where char is signed, and the shift would give an index before the start of the
    // digits.
    for (const char byte : bytes) hex += {"0123456789abcdef"[uint8_t(byte) >> 4], "0123456789abcdef"[byte & 15]};
    EXPECT_EQ(hex, c.bytes) << c.id << " " << c.fields;
  }
}

TEST(Messages, HandOverWhatTheyChangeEvenWhenTheRestIsDamaged) {
  const std::string sound =
      make(11002, "code: 107 commonData { taskRedPoint: true } talentOrdinary: 1001")->SerializeAsString();
  const struct {
    std::string bytes;
    bool whole;
    int applied;
  } cases[] = {
      {sound, true, 1},
      {sound + "\x20", false, 1},                          // a field that breaks off
      {std::string("\x08\x01\x12\x05\x28", 5), false, 0},  // the block itself breaks off
      {std::string("\x08\x01", 2), true, 0},
  };
  for (const auto& c : cases) {
    Proto::Talent::TalentUpgradeResponse answer;
    int applied = 0;
    // The handler adds the flag itself, so only a block that arrives with taskRedPoint set counts.
    // A message without the block is still whole, and the handler adds nothing.
    EXPECT_EQ(readMessage(c.bytes, answer, [&](auto& block) { applied += block.taskredpoint(); }), c.whole);
    EXPECT_EQ(applied, c.applied);
  }
}

TEST(Requests, TranslateWhatTheirSendersSay) {
  // Seven rows don't divide by three: composeRequest keeps them all in one group, while
  // composeAllRequest makes two groups of three and leaves out the seventh.
  const uint64_t rows[] = {1, 2, 3, 4, 5, 6, 7};
  const struct {
    // The printed text omits fields at their default, so false or a zero choice shows up as a
    // missing field. A row of -1 comes out as 4294967295, its unsigned 32-bit form.
    std::string built, fields;
  } cases[] = {
      {loginRequest().ShortDebugString(), "channelId: 2"},
      {unlockRequest(14, true).ShortDebugString(), "position: 14 value: 1"},
      {unlockRequest(14, false).ShortDebugString(), "position: 14"},
      {composeRequest(rows).ShortDebugString(),
       "composeData { rowIds: 1 rowIds: 2 rowIds: 3 rowIds: 4 rowIds: 5 rowIds: 6 rowIds: 7 }"},
      {composeAllRequest(rows).ShortDebugString(),
       "composeData { rowIds: 1 rowIds: 2 rowIds: 3 } composeData { rowIds: 4 rowIds: 5 rowIds: 6 }"},
      {itemUseRequest(-1, 1, 0).ShortDebugString(), "rowId: 4294967295 count: 1"},
      {drawRequest(9, ShopBoxType::eSUpEquip, ShopCostType::eDiamond).ShortDebugString(), "activityId: 9"},
      {drawRequest(9, ShopBoxType::eSUpEquipTen, ShopCostType::eKey).ShortDebugString(),
       "activityId: 9 type: 1 costType: 1"},
  };
  for (const auto& c : cases) EXPECT_EQ(c.built, c.fields);
}

TEST(MessageFrames, AreRefusedUnlessTheirLengthIsRight) {
  const auto request = make(11001, "isAdvanced: true");
  const std::string frame = toFrame(*request);
  // The number and the body length come first, two bytes each with the low byte first: 11001 is
  // 0x2AF9, written F9 2A, and the length 2 is written 02 00. The body follows.
  EXPECT_EQ(frame, std::string("\xF9\x2A\x02\x00\x10\x01", 6));
  EXPECT_EQ(splitFrame(frame)->id, 11001);
  EXPECT_EQ(splitFrame(frame)->body, request->SerializeAsString());
  // In turn: nothing at all, less than the four-byte header, a body one byte short, and one byte
  // too many.
  for (const std::string& wrong : {std::string(), frame.substr(0, 3), frame.substr(0, 5), frame + "x"}) {
    EXPECT_FALSE(splitFrame(wrong)) << wrong.size();
  }
  // The signature covers the frame built above, header included, and is expected as 64 upper-case
  // hex digits.
  EXPECT_EQ(signature("0123456789ABCDEF0123456789ABCDEF", frame),
            "7F6FF60C0DBFA0845E34E91E56786321C8BD5758E87B4A5BF46C631A4C3FA098");
}
