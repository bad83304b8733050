// Stored settings with disguised names and values: the name is a digest, the value is encrypted and in Base64.
//
//   PlayerPrefsEncrypt::SetInt("equip_sort_local", 2);
//
// A missing or damaged entry returns the default; an entry of another type reads as 0 or false. The keys are part of
// the build, so this hides values from a casual look, but isn't secure.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace game {

namespace PlayerPrefsEncrypt {

int GetInt(std::string_view key, int otherwise = 0);
uint32_t GetUInt(std::string_view key, uint32_t otherwise = 0);
int64_t GetLong(std::string_view key, int64_t otherwise = 0);
uint64_t GetULong(std::string_view key, uint64_t otherwise = 0);
bool GetBool(std::string_view key, bool otherwise = false);
float GetFloat(std::string_view key, float otherwise = 0);
std::string GetString(std::string_view key, std::string_view otherwise = "");

void SetInt(std::string_view key, int value);
void SetUInt(std::string_view key, uint32_t value);
void SetLong(std::string_view key, int64_t value);
void SetULong(std::string_view key, uint64_t value);
void SetBool(std::string_view key, bool value);
void SetFloat(std::string_view key, float value);
void SetString(std::string_view key, std::string_view value);

bool HasKey(std::string_view key);
void DeleteKey(std::string_view key);
void DeleteAll();  // every setting, including those with plain names
void Save();       // writes at once; otherwise changes reach the disk within 0.3 s

std::string GetHash(std::string_view key);  // the name under which an entry is stored
std::string Encrypt(std::string_view text);
std::optional<std::string> Decrypt(std::string_view base64);  // none if it is damaged

}  // namespace PlayerPrefsEncrypt

// The same with your own key of 32 bytes and vector of 16. Only the functions above use it.
class PlayerPrefsEncryptBase {
 public:
  PlayerPrefsEncryptBase(std::string key, std::string iv) : key_(std::move(key)), iv_(std::move(iv)) {}
  template <class T>  // a number, bool or std::string
  T Get(std::string_view key, T otherwise) const;
  template <class T>
  void Set(std::string_view key, T value) const;

  static bool HasKey(std::string_view key) { return PlayerPrefsEncrypt::HasKey(key); }
  static void DeleteKey(std::string_view key) { PlayerPrefsEncrypt::DeleteKey(key); }
  static void DeleteAll() { PlayerPrefsEncrypt::DeleteAll(); }
  static void Save() { PlayerPrefsEncrypt::Save(); }
  static std::string GetHash(std::string_view key) { return PlayerPrefsEncrypt::GetHash(key); }
  std::string Encrypt(std::string_view text) const;
  std::optional<std::string> Decrypt(std::string_view base64) const;

 private:
  std::string key_, iv_;
};
}  // namespace game
