// The files that the game keeps for itself, some of them disguised.
#pragma once

#include <string>
#include <string_view>

namespace game::FileUtils {

// AES-128 in CBC mode under the key of this build, written as Base64. It hides a text from a passing look and protects
// nothing. What doesn't decipher reads as empty.
std::string Encrypt(std::string_view text);
std::string DesDecrypt(std::string_view cipher);

}  // namespace game::FileUtils
