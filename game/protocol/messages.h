// Every message of the game server has a number; this is the list.
//
// A request's answer has the next number, with two exceptions: an item's use is answered by 9007, and the server may
// answer anything with an ErrorMsg, 9999. Message classes come from the .proto files of this folder.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>

namespace google::protobuf {
class Message;
}
namespace Proto::Common {
class CommonData;
class CommonParams;
}  // namespace Proto::Common

namespace game {

using google::protobuf::Message;

constexpr uint16_t ErrorMsgId = 9999;

struct PackageFactory {
  static std::unique_ptr<Message> CreateMessage(uint16_t id);  // none for a number that the list lacks
  static const Message* GetCacheMessage(uint16_t id);          // always the same, and empty
};

uint16_t GetMessageId(const Message& message);  // 0 for records, which travel only inside others
uint16_t answerId(uint16_t request);

// What answers and requests have in common, whatever their class. A code reads as 0 where there is none; envelope and
// block of changes are made when absent, and are none in classes without them.
int32_t code(const Message& answer);
void setCode(Message& answer, int32_t code);
Proto::Common::CommonParams* commonParams(Message& request);
Proto::Common::CommonData* commonData(Message& answer);

// Reads a message, and hands over each CommonData in it as soon as that block itself is whole: what an answer changes
// in the player's data counts whatever its code, and also when bytes after it are damaged. False for those.
bool readMessage(std::string_view bytes, Message& into,
                 const std::function<void(const Proto::Common::CommonData&)>& apply);

}  // namespace game
