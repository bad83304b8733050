#include "game/files/file_utils.h"

#include <openssl/evp.h>

#include <algorithm>
#include <array>
#include <memory>

#include "engine/base/files.h"

namespace game::FileUtils {

namespace {

constexpr std::string_view EncryptKey = FILE_KEY;  // a setting of the build; stored files need the one they began with

std::string toBase64(std::string_view bytes) {
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
  text.resize(size_t(EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()),
                                     reinterpret_cast<const uint8_t*>(bytes.data()), int(bytes.size()))));
  return text;
}

std::string fromBase64(std::string_view text) {
  std::string bytes(text.size() / 4 * 3 + 1, '\0');
  const int size = EVP_DecodeBlock(reinterpret_cast<uint8_t*>(bytes.data()),
                                   reinterpret_cast<const uint8_t*>(text.data()), int(text.size()));
  if (size < 0) return "";
  const size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
  bytes.resize(size_t(size) - padding);
  return bytes;
}

// Key and initialisation vector at once.
const std::array<uint8_t, 16>& key() {
  static const auto key = [] {
    const std::string text = toBase64(EncryptKey);
    std::array<uint8_t, 16> bytes;
    for (size_t i = 0; i < bytes.size(); ++i) bytes[i] = uint8_t(std::toupper(uint8_t(text.at(i))));
    return bytes;
  }();
  return key;
}

std::string crypt(std::string_view bytes, bool encrypt) {
  const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                               EVP_CIPHER_CTX_free);
  std::string result(bytes.size() + 16, '\0');
  auto* out = reinterpret_cast<uint8_t*>(result.data());
  int size = 0, rest = 0;
  if (EVP_CipherInit_ex(cipher.get(), EVP_aes_128_cbc(), nullptr, key().data(), key().data(), encrypt) != 1 ||
      EVP_CipherUpdate(cipher.get(), out, &size, reinterpret_cast<const uint8_t*>(bytes.data()), int(bytes.size())) !=
          1 ||
      EVP_CipherFinal_ex(cipher.get(), out + size, &rest) != 1) {
    return "";
  }
  result.resize(size_t(size + rest));
  return result;
}

}  // namespace

std::filesystem::path GetPath() { return engine::dataFolder() / "Save"; }

std::string GetEncrpytPath(std::string_view name, bool encrypt) {
  if (!encrypt) return std::string(name);
  std::string path;
  while (!name.empty()) {
    const size_t end = name.find('/');
    if (const std::string_view piece = name.substr(0, end); !piece.empty()) {
      std::string hidden = Encrypt(piece);
      std::replace(hidden.begin(), hidden.end(), '/', 'A');
      path += hidden + (end == std::string_view::npos ? "" : "/");
    }
    name.remove_prefix(end == std::string_view::npos ? name.size() : end + 1);
  }
  return path;
}

bool SaveFile(std::string_view name, std::string_view bytes, bool encrypt) {
  const auto path = GetPath() / GetEncrpytPath(name, encrypt);
  return engine::writeFile(path, encrypt ? crypt(toBase64(bytes), true) : bytes);
}

std::optional<std::string> ReadFile(std::string_view name, bool encrypt) {
  auto bytes = engine::readFile(GetPath() / GetEncrpytPath(name, encrypt));
  if (bytes && encrypt) bytes = fromBase64(crypt(*bytes, false));
  return bytes;
}

bool IsExistFile(std::string_view name) {
  std::error_code failure;
  return std::filesystem::is_regular_file(GetPath() / name, failure);
}

void DeleteFile(std::string_view name) {
  std::error_code failure;
  std::filesystem::remove(GetPath() / name, failure);
}

void DeleteDir(std::string_view name) {
  std::error_code failure;
  std::filesystem::remove_all(GetPath() / name, failure);
}

void DeleteOthers(std::string_view folder, std::string_view keep) {
  std::error_code failure;
  for (const auto& entry : std::filesystem::directory_iterator(GetPath() / folder, failure)) {
    if (entry.path().filename() != keep) std::filesystem::remove_all(entry.path(), failure);
  }
}

std::string Encrypt(std::string_view text) { return toBase64(crypt(text, true)); }

std::string DesDecrypt(std::string_view cipher) { return crypt(fromBase64(cipher), false); }

}  // namespace game::FileUtils
