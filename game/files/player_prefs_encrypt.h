// Stored settings whose names and values don't meet the eye: the name is a digest, the value a cipher in Base64.
//
//   PlayerPrefsEncrypt::SetInt("equip_sort_local", 2);
//
// A missing entry answers the default, and so does one that is damaged; one that deciphers to another kind reads as 0
// or false. The keys are the build's, so this keeps values from a passing look and protects nothing.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game {

class PlayerPrefsEncryptBase {  // under a key of 32 bytes and a vector of 16; nothing but the functions below needs one
 public:
  PlayerPrefsEncryptBase(std::string key, std::string iv) : bytes_key(std::move(key)), bytes_iv(std::move(iv)) {}
  template <class T>  // a number, bool or std::string
  T Get(std::string_view key, T otherwise) const;
  template <class T>
  void Set(std::string_view key, T value) const;

 private:
  std::string bytes_key, bytes_iv;
};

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
void DeleteAll();  // every setting there is, those with plain names too
void Save();       // now; else changes reach the disk within 0.3 s

std::string GetHash(std::string_view key);  // the name under which an entry is stored

}  // namespace PlayerPrefsEncrypt
}  // namespace game
