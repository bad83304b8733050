// Bytes as text: two hexadecimal digits each, or eight binary ones.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace game::Utils {

std::string ToHexString(std::span<const uint8_t> bytes);       // "00FF"
std::vector<uint8_t> StringToByteArray(std::string_view hex);  // upper or lower case; throws if it isn't hexadecimal
std::string ByteArray2String(std::span<const uint8_t> data);   // "01000001"
std::vector<uint8_t> String2ByteArray(std::string_view s);     // the first run of whole groups of eight; may be empty

}  // namespace game::Utils
