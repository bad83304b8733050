/*
 * Stores typed settings under a digest of their name, with the value as enciphered text. Set turns
 * a value into text, Encrypt enciphers it and makes it Base64, and the shared engine settings keep
 * it under GetHash of the key; Get goes the same way back through read. The free functions all
 * work on one shared cipher object, made on first use. Since the stored text carries no type, Get
 * must ask for the type that Set wrote.
 */
#include "game/files/player_prefs_encrypt.h"

#include <strings.h>

#include <charconv>
#include <set>

#include "engine/base/log.h"
#include "engine/base/settings.h"
#include "engine/base/strings.h"
#include "game/files/ciphers.h"

namespace game {

using engine::settings;
using namespace PlayerPrefsEncrypt;

std::string PlayerPrefsEncryptBase::Encrypt(std::string_view text) const {
  return PassWordHelper::Base64(PassWordHelper::AesZeros(text, key_, iv_));
}
// Without padding to check, none results when the Base64 can't be decoded or the bytes don't fill
// whole blocks of 16.
std::optional<std::string> PlayerPrefsEncryptBase::Decrypt(std::string_view base64) const {
  const auto bytes = PassWordHelper::UnBase64(base64);
  return bytes ? PassWordHelper::UnAesZeros(*bytes, key_, iv_) : std::nullopt;
}

static std::optional<std::string> read(std::string_view key, const PlayerPrefsEncryptBase& cipher) {
  const std::string name = GetHash(key);
  if (!settings().has(name)) return std::nullopt;
  // The fallback fails to decipher on purpose: its 7 letters can't yield a multiple of 16 bytes,
  // so it is treated like a damaged entry.
  auto text = cipher.Decrypt(settings().get<std::string>(name, "damaged"));
  // Remembers the names already reported, so that a setting that is read often is logged once per
  // run.
  static std::set<std::string> told;
  if (!text && told.insert(name).second) {
    engine::log(engine::Severity::Error, "the stored setting " + std::string(key) + " can't be deciphered");
  }
  return text;
}

// The default is returned only if read finds nothing usable. Text that deciphers but doesn't fit
// the type gives 0 or false instead. Strings come back untrimmed; the trimmed view serves numbers
// and bools.
template <class T>
T PlayerPrefsEncryptBase::Get(std::string_view key, T otherwise) const {
  auto text = read(key, *this);
  if (!text) return otherwise;
  const std::string_view plain = engine::trim(*text);
  if constexpr (std::is_same_v<T, std::string>) {
    return *std::move(text);
  } else if constexpr (std::is_same_v<T, bool>) {
    return plain.size() == 4 && ::strncasecmp(plain.data(), "true", 4) == 0;
  } else {
    // from_chars accepts no plus sign, so one is skipped: "+7" reads as 7. "+-7" keeps its plus
    // and therefore gives 0.
    const char *begin = plain.data() + (plain.starts_with('+') && !plain.starts_with("+-")),
               *end = plain.data() + plain.size();
    T value;
    const auto [last, error] = std::from_chars(begin, end, value);
    // The whole text must be a number in the range of T: "12x", "2.5" read as int, or "-1" read as
    // uint32_t give 0. `value` has no start value and is read only after success.
    return error == std::errc() && last == end ? value : 0;
  }
}

template <class T>
void PlayerPrefsEncryptBase::Set(std::string_view key, T value) const {
  std::string text;
  if constexpr (std::is_same_v<T, std::string>) {
    text = std::move(value);
  } else if constexpr (std::is_same_v<T, bool>) {
    text = value ? "True" : "False";
  } else {
    char digits[32];
    // 32 characters are enough: a 64-bit integer needs at most 20. A float gets the shortest form
    // that reads back as the same value.
    text.assign(digits, std::to_chars(digits, std::end(digits), value).ptr);
  }
  settings().set(GetHash(key), Encrypt(text));
}

// The header only declares the templates, so their code has to be generated here. A type without a
// KIND line compiles elsewhere but doesn't link.
#define KIND(T)                                                         \
  template T PlayerPrefsEncryptBase::Get<T>(std::string_view, T) const; \
  template void PlayerPrefsEncryptBase::Set<T>(std::string_view, T) const
KIND(int);
KIND(uint32_t);
KIND(int64_t);
KIND(uint64_t);
KIND(float);
KIND(bool);
KIND(std::string);
#undef KIND

namespace PlayerPrefsEncrypt {

static const PlayerPrefsEncryptBase& ours() {
  // The key is used as it is, but the vector is given in Base64; if that can't be decoded, value
  // throws at the first use.
  static const PlayerPrefsEncryptBase only(SETTINGS_KEY, PassWordHelper::UnBase64(SETTINGS_IV).value());
  return only;
}

int GetInt(std::string_view key, int otherwise) { return ours().Get(key, otherwise); }
uint32_t GetUInt(std::string_view key, uint32_t otherwise) { return ours().Get(key, otherwise); }
int64_t GetLong(std::string_view key, int64_t otherwise) { return ours().Get(key, otherwise); }
uint64_t GetULong(std::string_view key, uint64_t otherwise) { return ours().Get(key, otherwise); }
float GetFloat(std::string_view key, float otherwise) { return ours().Get(key, otherwise); }
bool GetBool(std::string_view key, bool otherwise) { return ours().Get(key, otherwise); }
std::string GetString(std::string_view key, std::string_view otherwise) {
  // The copy makes T a std::string, one of the types listed above; a string_view would ask for a
  // Get that isn't generated.
  return ours().Get(key, std::string(otherwise));
}

void SetInt(std::string_view key, int value) { ours().Set(key, value); }
void SetUInt(std::string_view key, uint32_t value) { ours().Set(key, value); }
void SetLong(std::string_view key, int64_t value) { ours().Set(key, value); }
void SetULong(std::string_view key, uint64_t value) { ours().Set(key, value); }
void SetFloat(std::string_view key, float value) { ours().Set(key, value); }
void SetBool(std::string_view key, bool value) { ours().Set(key, value); }
void SetString(std::string_view key, std::string_view value) { ours().Set(key, std::string(value)); }

bool HasKey(std::string_view key) { return settings().has(GetHash(key)); }
void DeleteKey(std::string_view key) { settings().erase(GetHash(key)); }
void DeleteAll() { settings().clear(); }
void Save() { settings().hurry(); }

// Existing entries are found only through this digest, so a change here would make them all appear
// missing.
std::string GetHash(std::string_view key) { return PlomtreeCrypto::MD5Encode(key); }
std::string Encrypt(std::string_view text) { return ours().Encrypt(text); }
std::optional<std::string> Decrypt(std::string_view base64) { return ours().Decrypt(base64); }

}  // namespace PlayerPrefsEncrypt
}  // namespace game
