// The numbers of all messages between game and server.
//
// The answer to a request has the next number, with two exceptions: using an item is answered by 9007, and the server
// may answer any request with an ErrorMsg, 9999. The message classes come from the .proto files of this folder.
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
  static std::unique_ptr<Message> CreateMessage(uint16_t id);  // null for an unknown number
  static const Message* GetCacheMessage(uint16_t id);          // always the same empty message
};

uint16_t GetMessageId(const Message& message);  // 0 for records, which are only parts of messages
uint16_t answerId(uint16_t request);

// Access to the fields that requests and answers share, whatever their class. A missing code reads as 0. Envelope and
// block of changes are created if they are missing; the result is null if the class has no such field.
int32_t code(const Message& answer);
void setCode(Message& answer, int32_t code);
Proto::Common::CommonParams* commonParams(Message& request);
Proto::Common::CommonData* commonData(Message& answer);

// Reads a message, and passes on each CommonData in it as soon as that block is complete: its changes count even if the
// answer has an error code, or if later bytes are damaged. Returns false for damaged bytes.
bool readMessage(std::string_view bytes, Message& into,
                 const std::function<void(const Proto::Common::CommonData&)>& apply);

}  // namespace game
