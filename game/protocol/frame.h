// The format between game and server: number and length of a message, two bytes each, little-endian, then the message.
// A signature of the whole proves that the sender knows the signing text.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace google::protobuf {
class Message;
}

namespace game {

constexpr size_t FrameHead = 4, LongestFrame = FrameHead + 0xFFFF;

struct Frame {
  uint16_t id;
  std::string_view body;  // refers to the bytes that were split
};

std::string toFrame(const google::protobuf::Message& message);
size_t namedLength(std::string_view bytes);               // the length that the head names; 0 without a complete head
std::optional<Frame> splitFrame(std::string_view bytes);  // none if the length in the head is wrong

std::string signature(std::string_view signingText, std::string_view frame);  // 64 upper-case hexadecimal digits

}  // namespace game
