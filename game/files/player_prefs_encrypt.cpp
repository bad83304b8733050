#include "game/files/player_prefs_encrypt.h"

#include <charconv>
#include <optional>
#include <set>

#include "engine/base/log.h"
#include "engine/base/settings.h"
#include "game/files/ciphers.h"

namespace game::PlayerPrefsEncrypt {

namespace {

using engine::settings;

std::string vector() { return PassWordHelper::UnBase64(SETTINGS_IV).value(); }

std::string encrypt(std::string_view text) {
  return PassWordHelper::Base64(PassWordHelper::AesZeros(text, SETTINGS_KEY, vector()));
}

std::optional<std::string> read(std::string_view key) {
  const std::string name = GetHash(key);
  if (!settings().has(name)) return std::nullopt;
  const auto bytes = PassWordHelper::UnBase64(settings().get<std::string>(name, "damaged"));
  auto text = bytes ? PassWordHelper::UnAesZeros(*bytes, SETTINGS_KEY, vector()) : std::nullopt;
  static std::set<std::string> told;
  if (!text && told.insert(name).second) {
    engine::log(engine::Severity::Error, "the stored setting " + std::string(key) + " can't be deciphered");
  }
  return text;
}

template <class T>
T number(std::string_view key, T otherwise) {
  const auto text = read(key);
  if (!text) return otherwise;
  T value;
  const auto [end, error] = std::from_chars(text->data(), text->data() + text->size(), value);
  return error == std::errc() && end == text->data() + text->size() ? value : 0;
}

template <class T>
void setNumber(std::string_view key, T value) {
  char digits[32];
  SetString(key, {digits, std::to_chars(digits, std::end(digits), value).ptr});
}

}  // namespace

int GetInt(std::string_view key, int otherwise) { return number(key, otherwise); }
uint32_t GetUInt(std::string_view key, uint32_t otherwise) { return number(key, otherwise); }
int64_t GetLong(std::string_view key, int64_t otherwise) { return number(key, otherwise); }
uint64_t GetULong(std::string_view key, uint64_t otherwise) { return number(key, otherwise); }
float GetFloat(std::string_view key, float otherwise) { return number(key, otherwise); }
bool GetBool(std::string_view key, bool otherwise) {
  const auto text = read(key);
  return text ? *text == "True" : otherwise;
}
std::string GetString(std::string_view key, std::string_view otherwise) {
  return read(key).value_or(std::string(otherwise));
}

void SetInt(std::string_view key, int value) { setNumber(key, value); }
void SetUInt(std::string_view key, uint32_t value) { setNumber(key, value); }
void SetLong(std::string_view key, int64_t value) { setNumber(key, value); }
void SetULong(std::string_view key, uint64_t value) { setNumber(key, value); }
void SetFloat(std::string_view key, float value) { setNumber(key, value); }
void SetBool(std::string_view key, bool value) { SetString(key, value ? "True" : "False"); }
void SetString(std::string_view key, std::string_view value) { settings().set(GetHash(key), encrypt(value)); }

bool HasKey(std::string_view key) { return settings().has(GetHash(key)); }
void DeleteKey(std::string_view key) { settings().erase(GetHash(key)); }

std::string GetHash(std::string_view key) { return PlomtreeCrypto::MD5Encode(key); }

}  // namespace game::PlayerPrefsEncrypt
