/*
 * Builds and splits the frames that carry messages, and signs them. toFrame writes the head that
 * splitFrame reads back, and splitFrame accepts bytes only if their number matches the head
 * exactly.
 */
#include "game/protocol/frame.h"

#include <google/protobuf/message.h>

#include "engine/base/strings.h"
#include "game/protocol/digest.h"
#include "game/protocol/messages.h"

namespace game {

std::string toFrame(const google::protobuf::Message& message) {
  const uint16_t id = GetMessageId(message), size = uint16_t(message.ByteSizeLong());  // a longer length is truncated
  // The low byte comes first: id 10101 becomes the bytes 117 and 39.
  std::string frame{char(id & 255), char(id >> 8), char(size & 255), char(size >> 8)};
  message.AppendToString(&frame);
  return frame;
}

static uint16_t pairAt(std::string_view bytes, size_t at) {
  // Without the casts to uint8_t, a byte above 127 could be negative and spoil the other half.
  return uint16_t(uint8_t(bytes[at]) | uint8_t(bytes[at + 1]) << 8);
}

size_t namedLength(std::string_view bytes) { return bytes.size() < FrameHead ? 0 : pairAt(bytes, 2); }

std::optional<Frame> splitFrame(std::string_view bytes) {
  if (bytes.size() < FrameHead || bytes.size() != FrameHead + namedLength(bytes)) return std::nullopt;
  return Frame{pairAt(bytes, 0), bytes.substr(FrameHead)};
}

std::string signature(std::string_view signingText, std::string_view frame) {
  std::string all(signingText);
  all += "0";  // replaces a time that is no longer used
  all += frame;
  return engine::toHex(digest(all));
}

}  // namespace game
