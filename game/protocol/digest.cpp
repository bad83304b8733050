/*
 * Hashes bytes to a raw string, not to hexadecimal digits, and compares such strings.
 */
#include "game/protocol/digest.h"

#include <openssl/crypto.h>
#include <openssl/sha.h>

namespace game {

std::string digest(std::string_view bytes) {
  std::string result(SHA256_DIGEST_LENGTH, '\0');
  SHA256(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size(), reinterpret_cast<uint8_t*>(result.data()));
  return result;
}

bool same(std::string_view one, std::string_view other) {
  // Sizes are compared first because CRYPTO_memcmp reads equally many bytes from both.
  return one.size() == other.size() && CRYPTO_memcmp(one.data(), other.data(), one.size()) == 0;
}

}  // namespace game
