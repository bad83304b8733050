// Texts that anybody can encipher and only the owner of a key can read. Nothing needs that yet: what the game sends is
// signed (game/protocol/digest.h), what it keeps is disguised (ciphers.h).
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

// The cipher is Base64. None for a wrong key, and for more text than a key can take: 214 bytes.
std::optional<std::string> Rsa(std::string_view text, std::string_view publicKey);
std::optional<std::string> UnRsa(std::string_view cipher, std::string_view privateKey);

}  // namespace PassWordHelper
}  // namespace game
