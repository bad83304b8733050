// Texts that anybody can encrypt, and only the owner of a key can read. The game signs what it sends instead
// (game/protocol/digest.h), and disguises what it stores (ciphers.h).
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace game {

struct RsaKeys {  // as PEM texts
  std::string publicKey, privateKey;
};

namespace NetEncrypt {
RsaKeys RSAGenerateKey();
}

namespace PassWordHelper {

// The result is Base64. None for an invalid key, or for texts above the limit of 214 bytes.
std::optional<std::string> Rsa(std::string_view text, std::string_view publicKey);
std::optional<std::string> UnRsa(std::string_view cipher, std::string_view privateKey);

}  // namespace PassWordHelper
}  // namespace game
