// Digests and ciphers in the text forms that stored files and services use. Any thread may call these.
//
// Keys and vectors are texts. AesStr, AesBytes and Des3 use the first 16 characters, in capitals, of the text's Base64
// form, so they need at least 10 bytes and throw for less. Decrypting returns none if it fails.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace game {

namespace PassWordHelper {

std::string Base64(std::string_view bytes);
std::optional<std::string> UnBase64(std::string_view text);

// Upper-case hexadecimal digits; empty for an empty text.
std::string Md532(std::string_view text);
std::string Md532Salt(std::string_view text, std::string_view salt);
std::string Sha1(std::string_view text);
std::string Sha256(std::string_view text);
std::string Sha512(std::string_view text);
std::string HmacMd5(std::string_view text, std::string_view key);
std::string HmacSha1(std::string_view text, std::string_view key);
std::string HmacSha256(std::string_view text, std::string_view key);
std::string HmacSha384(std::string_view text, std::string_view key);
std::string HmacSha512(std::string_view text, std::string_view key);

// AES-128; the Str forms give and take Base64.
std::string AesBytes(std::string_view bytes, std::string_view key, std::string_view iv);
std::optional<std::string> UnAesBytes(std::string_view bytes, std::string_view key, std::string_view iv);
std::string AesStr(std::string_view text, std::string_view key, std::string_view iv);
std::optional<std::string> UnAesStr(std::string_view text, std::string_view key, std::string_view iv);

// AES-256. Key and vector are used as they are; short ones are filled up with blanks.
std::string AesByte(std::string_view bytes, std::string_view key, std::string_view iv);
std::optional<std::string> UnAesByte(std::string_view bytes, std::string_view key, std::string_view iv);

// The same with zeros as padding: zeros at the end of a text are lost.
std::string AesZeros(std::string_view text, std::string_view key, std::string_view iv);
std::optional<std::string> UnAesZeros(std::string_view bytes, std::string_view key, std::string_view iv);

// Two old ciphers, as hexadecimal digits. They aren't secure today. If they fail, they return an error message as text.
std::string Des(std::string_view text, std::string_view key, std::string_view iv);  // "AB-01-FF"
std::string UnDes(std::string_view text, std::string_view key, std::string_view iv);
std::string Des3(std::string_view text, std::string_view key);
std::string UnDes3(std::string_view text, std::string_view key);

}  // namespace PassWordHelper

// AES-128 with a password that is both key and vector; texts are Base64.
namespace NetEncrypt {

inline std::string Encrypt_UTF8(std::string_view text, std::string_view password) {
  return PassWordHelper::AesStr(text, password, password);
}
inline std::optional<std::string> DesDecrypt(std::string_view text, std::string_view password) {
  return PassWordHelper::UnAesStr(text, password, password);
}
inline std::string Encrypt_Bytes(std::string_view bytes, std::string_view password) {
  return PassWordHelper::AesBytes(bytes, password, password);
}
inline std::optional<std::string> DesDecrypt_Bytes(std::string_view bytes, std::string_view password) {
  return PassWordHelper::UnAesBytes(bytes, password, password);
}

}  // namespace NetEncrypt

namespace PlomtreeCrypto {

// Lower-case digits, also for an empty text. With salt, the digest of the three texts joined.
std::string MD5Encode(std::string_view input, bool hasSalt = false, std::string_view preSalt = "",
                      std::string_view postSalt = "");
bool MD5Verify(std::string_view input, std::string_view digest, bool hasSalt = false);
std::string MD5Encrypt(std::string_view text, int digits);  // of its GB2312 form: all 32, or the 16 in the middle

}  // namespace PlomtreeCrypto
}  // namespace game
