/*
 * Computes digests and enciphers or deciphers bytes with OpenSSL. Plain digests go through digest,
 * keyed ones through hmac, and the ciphers through crypt. Before crypt runs, shortKey, filled or
 * threefold brings keys and vectors to the length that the cipher reads, since crypt doesn't check
 * it. A failed decryption leaves crypt as an empty optional; the AES functions pass that on, while
 * the DES ones turn it into a message. The functions share no changing state.
 */
#include "game/files/ciphers.h"

#include <iconv.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

#include "engine/base/strings.h"
#include "game/engine.h"

namespace game {

namespace {

using Bytes = std::string;

const uint8_t* raw(std::string_view bytes) { return reinterpret_cast<const uint8_t*>(bytes.data()); }
uint8_t* raw(Bytes& bytes) { return reinterpret_cast<uint8_t*>(bytes.data()); }

// Reads two digits for each byte, in either case, and skips `between` wherever it stands. `high`
// holds the first digit of a pair; 16, which no digit can be, means that none is waiting. In
// "AB-01", A sets it to 10, then B adds the byte 10 << 4 | 11 = 0xAB and sets it back to 16.
// Another character or an odd number of digits gives none; an empty text gives zero bytes, which
// counts as success.
std::optional<Bytes> unhex(std::string_view text, char between) {
  constexpr std::string_view Digits = "0123456789ABCDEF";
  Bytes bytes;
  size_t high = 16;
  for (const char letter : text) {
    if (letter == between) continue;
    const size_t digit = Digits.find(char(std::toupper(uint8_t(letter))));
    if (digit == std::string_view::npos) return std::nullopt;
    if (high < 16) bytes += char(high << 4 | digit);
    high = high < 16 ? 16 : digit;
  }
  return high == 16 ? std::optional(bytes) : std::nullopt;
}

// Returns raw bytes, not digits. The buffer has room for the longest digest and is then cut to the
// size that OpenSSL reports: 16 bytes for MD5, 64 for SHA-512.
Bytes digest(const EVP_MD* kind, std::string_view text) {
  Bytes result(EVP_MAX_MD_SIZE, '\0');
  unsigned size = 0;
  EVP_Digest(text.data(), text.size(), raw(result), &size, kind, nullptr);
  result.resize(size);
  return result;
}

std::string digits(const EVP_MD* kind, std::string_view text) { return text.empty() ? "" : toHex(digest(kind, text)); }

std::string hmac(const EVP_MD* kind, std::string_view text, std::string_view key) {
  if (text.empty()) return "";
  Bytes result(EVP_MAX_MD_SIZE, '\0');
  unsigned size = 0;
  HMAC(kind, key.data(), int(key.size()), raw(text), text.size(), raw(result), &size);
  result.resize(size);
  return toHex(result);
}

// The values go to OpenSSL as its own flag, where 0 deciphers and 1 enciphers, so their order
// matters.
enum Way { Decipher, Encipher };

// Key and vector must have the lengths that the cipher needs.
std::optional<Bytes> crypt(Way way, const EVP_CIPHER* kind, std::string_view bytes, const Bytes& key, const Bytes& iv,
                           bool padding = true) {
  const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                               EVP_CIPHER_CTX_free);
  // Padding can add up to a whole block: with AES, 16 bytes of text become 32.
  Bytes result(bytes.size() + EVP_MAX_BLOCK_LENGTH, '\0');
  int size = 0, rest = 0;
  // The order matters, and the first failure ends the chain. The final call writes behind what the
  // update wrote. When deciphering it also checks the padding; without padding it fails if the
  // bytes don't fill whole blocks.
  if (EVP_CipherInit_ex(cipher.get(), kind, nullptr, raw(key), raw(iv), way) != 1 ||
      EVP_CIPHER_CTX_set_padding(cipher.get(), padding) != 1 ||
      EVP_CipherUpdate(cipher.get(), raw(result), &size, raw(bytes), int(bytes.size())) != 1 ||
      EVP_CipherFinal_ex(cipher.get(), raw(result) + size, &rest) != 1) {
    return std::nullopt;
  }
  result.resize(size_t(size + rest));
  return result;
}

// Ten bytes are the least because their Base64 form has 16 characters, while nine bytes give only
// 12. The capitals come after the encoding: "abcdefghij" becomes "YWJjZGVmZ2hpag==", then
// "YWJJZGVMZ2HPAG==". Bytes after the twelfth don't change the key.
Bytes shortKey(std::string_view text) {
  Bytes key = PassWordHelper::Base64(text).substr(0, 16);
  if (key.size() < 16) throw std::invalid_argument("a key of less than 10 bytes");
  std::transform(key.begin(), key.end(), key.begin(), [](uint8_t letter) { return char(std::toupper(letter)); });
  return key;
}

// For a size of 32, a text of 40 bytes loses its last 8, and one of 5 bytes gets 27 blanks.
Bytes filled(std::string_view text, size_t size) {
  Bytes key(text.substr(0, size));
  key.resize(size, ' ');
  return key;
}

// With the same key three times, triple DES equals simple DES. If a key has two parts, the first is used again.
Bytes threefold(const Bytes& key) { return (key + key + key).substr(0, 24); }

constexpr const char *NoDes = "转换出错！", *NoUnDes = "解密出错！", *NoDes3 = "TripleDES加密出现错误",
                     *NoUnDes3 = "TripleDES解密出现错误";

}  // namespace

std::string PassWordHelper::Base64(std::string_view bytes) { return toBase64(bytes); }
std::optional<std::string> PassWordHelper::UnBase64(std::string_view text) { return fromBase64(text); }

std::string PassWordHelper::Md532(std::string_view text) { return digits(EVP_md5(), text); }
// The brackets around the salt are digested too: "abc" with the salt "x" gives the digest of
// "abc『x』". An empty text gives an empty result even with a salt.
std::string PassWordHelper::Md532Salt(std::string_view text, std::string_view salt) {
  return Md532(salt.empty() || text.empty() ? std::string(text) : std::string(text) + "『" + std::string(salt) + "』");
}
std::string PassWordHelper::Sha1(std::string_view text) { return digits(EVP_sha1(), text); }
std::string PassWordHelper::Sha256(std::string_view text) { return digits(EVP_sha256(), text); }
std::string PassWordHelper::Sha512(std::string_view text) { return digits(EVP_sha512(), text); }
std::string PassWordHelper::HmacMd5(std::string_view text, std::string_view key) { return hmac(EVP_md5(), text, key); }
std::string PassWordHelper::HmacSha1(std::string_view text, std::string_view key) {
  return hmac(EVP_sha1(), text, key);
}
std::string PassWordHelper::HmacSha256(std::string_view text, std::string_view key) {
  return hmac(EVP_sha256(), text, key);
}
std::string PassWordHelper::HmacSha384(std::string_view text, std::string_view key) {
  return hmac(EVP_sha384(), text, key);
}
std::string PassWordHelper::HmacSha512(std::string_view text, std::string_view key) {
  return hmac(EVP_sha512(), text, key);
}

// Throws if a key is too short (from shortKey) or if OpenSSL refuses (from value), so a returned
// text is complete.
std::string PassWordHelper::AesBytes(std::string_view bytes, std::string_view key, std::string_view iv) {
  return crypt(Encipher, EVP_aes_128_cbc(), bytes, shortKey(key), shortKey(iv)).value();
}
std::optional<std::string> PassWordHelper::UnAesBytes(std::string_view bytes, std::string_view key,
                                                      std::string_view iv) {
  return crypt(Decipher, EVP_aes_128_cbc(), bytes, shortKey(key), shortKey(iv));
}
std::string PassWordHelper::AesStr(std::string_view text, std::string_view key, std::string_view iv) {
  return Base64(AesBytes(text, key, iv));
}
std::optional<std::string> PassWordHelper::UnAesStr(std::string_view text, std::string_view key, std::string_view iv) {
  const auto bytes = UnBase64(text);
  return bytes ? UnAesBytes(*bytes, key, iv) : std::nullopt;
}

std::string PassWordHelper::AesByte(std::string_view bytes, std::string_view key, std::string_view iv) {
  return crypt(Encipher, EVP_aes_256_cbc(), bytes, filled(key, 32), filled(iv, 16)).value();
}
std::optional<std::string> PassWordHelper::UnAesByte(std::string_view bytes, std::string_view key,
                                                     std::string_view iv) {
  return crypt(Decipher, EVP_aes_256_cbc(), bytes, filled(key, 32), filled(iv, 16));
}

std::string PassWordHelper::AesZeros(std::string_view text, std::string_view key, std::string_view iv) {
  Bytes blocks(text);
  // Rounds up to whole blocks: 20 bytes become (20 + 15) / 16 * 16 = 32, while 16 and 0 stay.
  // OpenSSL's own padding is off below, or it would add another block.
  blocks.resize((text.size() + 15) / 16 * 16);
  return crypt(Encipher, EVP_aes_256_cbc(), blocks, filled(key, 32), filled(iv, 16), false).value();
}
std::optional<std::string> PassWordHelper::UnAesZeros(std::string_view bytes, std::string_view key,
                                                      std::string_view iv) {
  auto text = crypt(Decipher, EVP_aes_256_cbc(), bytes, filled(key, 32), filled(iv, 16), false);
  // If nothing but zeros is left, the search gives npos, and npos + 1 wraps to 0, so the text
  // becomes empty.
  if (text) text->resize(text->find_last_not_of('\0') + 1);
  return text;
}

std::string PassWordHelper::Des(std::string_view text, std::string_view key, std::string_view iv) {
  // Checked before the cipher runs, because it reads a full 8 bytes of vector and threefold needs
  // 8 bytes to fill 24.
  if (key.size() < 8 || iv.size() < 8) return NoDes;
  const Bytes bytes =
      crypt(Encipher, EVP_des_ede3_cbc(), text, threefold(Bytes(key.substr(0, 8))), Bytes(iv.substr(0, 8))).value();
  std::string dashed;
  // Each byte gives two digits, with a dash before all but the first: a text of 5 bytes is padded
  // to 8 and gives 23 characters.
  for (const char byte : bytes) dashed += (dashed.empty() ? "" : "-") + toHex({&byte, 1});
  return dashed;
}
std::string PassWordHelper::UnDes(std::string_view text, std::string_view key, std::string_view iv) {
  const auto bytes = unhex(text, '-');
  if (!bytes || key.size() < 8 || iv.size() < 8) return NoUnDes;
  return crypt(Decipher, EVP_des_ede3_cbc(), *bytes, threefold(Bytes(key.substr(0, 8))), Bytes(iv.substr(0, 8)))
      .value_or(NoUnDes);
}
std::string PassWordHelper::Des3(std::string_view text, std::string_view key) {
  // This check returns the message before shortKey could throw. Its 16 characters then grow to 24
  // by repeating the first 8. ECB uses no vector, so that stays empty.
  if (key.size() < 10) return NoDes3;
  return toHex(crypt(Encipher, EVP_des_ede3_ecb(), text, threefold(shortKey(key)), {}).value());
}
std::string PassWordHelper::UnDes3(std::string_view text, std::string_view key) {
  const auto bytes = unhex(text, ' ');
  if (!bytes || key.size() < 10) return NoUnDes3;
  return crypt(Decipher, EVP_des_ede3_ecb(), *bytes, threefold(shortKey(key)), {}).value_or(NoUnDes3);
}

std::string PlomtreeCrypto::MD5Encode(std::string_view input, bool hasSalt, std::string_view preSalt,
                                      std::string_view postSalt) {
  const std::string salted = hasSalt ? std::string(preSalt).append(input).append(postSalt) : std::string(input);
  // Calls digest directly, because digits would return "" for an empty text.
  std::string text = toHex(digest(EVP_md5(), salted));
  std::transform(text.begin(), text.end(), text.begin(), [](char digit) { return char(std::tolower(digit)); });
  return text;
}
bool PlomtreeCrypto::MD5Verify(std::string_view input, std::string_view digest, bool hasSalt) {
  const std::string ours = MD5Encode(input, hasSalt);
  // Our digits are already lower-case, so only the other side is converted. Different lengths
  // compare as unequal.
  return std::equal(ours.begin(), ours.end(), digest.begin(), digest.end(),
                    [](char one, char other) { return one == std::tolower(uint8_t(other)); });
}
std::string PlomtreeCrypto::MD5Encrypt(std::string_view text, int digits) {
  Bytes given(text), converted(text.size() * 2, '\0');
  char *from = given.data(), *to = converted.data();
  size_t left = given.size(), room = converted.size();
  const iconv_t conversion = iconv_open("GB2312//TRANSLIT", "UTF-8");
  iconv(conversion, &from, &left, &to, &room);
  iconv_close(conversion);
  // iconv lowers `room` by what it writes. Two Chinese characters take 6 bytes in UTF-8, so 12 are
  // reserved; 4 are written, 8 stay free, and 12 - 8 = 4 is the length.
  converted.resize(converted.size() - room);
  const std::string all = MD5Encode(converted);
  return digits == 32 ? all : digits == 16 ? all.substr(8, 16) : "";
}

}  // namespace game
