// What travels between game and server: number and length of a message, little-endian in two bytes each, then the
// message. A signature over the whole shows that the sender knows the signing text.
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
  std::string_view body;  // part of the bytes it was split from
};

std::string toFrame(const google::protobuf::Message& message);
size_t namedLength(std::string_view bytes);               // of the message; 0 for less than a head
std::optional<Frame> splitFrame(std::string_view bytes);  // none when its length isn't the one it names

std::string signature(std::string_view signingText, std::string_view frame);  // 64 upper-case hexadecimal digits

}  // namespace game
