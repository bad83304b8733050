// AES-256 in Galois counter mode. A sealed text is the Base64 form of nonce, ciphertext and tag.
#include "engine/base/seal.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>

#include "engine/base/files.h"
#include "engine/base/strings.h"

namespace engine {

namespace {

// A text of 5 bytes becomes 12 + 5 + 16 = 33 bytes, which are 44 characters in Base64.
constexpr size_t KeySize = 32, NonceSize = 12, TagSize = 16;

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;
// The context is freed on every way out, exceptions included.
Cipher cipher() { return {EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free}; }

unsigned char* bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

std::string randomBytes(size_t count) {
  std::string made(count, '\0');
  if (RAND_bytes(bytes(made), int(count)) != 1) throw std::runtime_error("the system gives no random bytes");
  return made;
}

}  // namespace

std::optional<std::string> keyFrom(const std::filesystem::path& file) {
  auto key = readFile(file);
  if (!key && std::filesystem::exists(file)) return std::nullopt;  // can't be read at the moment, so don't replace it
  // A missing key or one of the wrong length is replaced; texts sealed with an earlier key then no
  // longer open.
  if (!key || key->size() != KeySize) {
    key = randomBytes(KeySize);
    // Only the owner may read the file. A key that couldn't be stored isn't returned, since the
    // next run couldn't open what it sealed.
    if (!writeFile(file, *key, 0600)) key.reset();
  }
  return key;
}

// The key must have 32 bytes, because OpenSSL reads that many without being told a length. The
// name isn't stored in the result, but unseal() needs the same one.
std::string seal(std::string_view key, std::string_view name, std::string_view text) {
  const Cipher with = cipher();
  // Each text needs a fresh nonce: repeating one under the same key breaks GCM's protection.
  const std::string nonce = randomBytes(NonceSize);
  std::string secret(text.size(), '\0'), tag(TagSize, '\0');
  int written = 0;
  // The order matters: key and nonce, then the name, which without an output buffer is only
  // authenticated, then the text. The tag exists only after the final step, which adds no bytes in
  // this mode.
  if (EVP_EncryptInit_ex(with.get(), EVP_aes_256_gcm(), nullptr, bytes(key), bytes(nonce)) != 1 ||
      EVP_EncryptUpdate(with.get(), nullptr, &written, bytes(name), int(name.size())) != 1 ||
      EVP_EncryptUpdate(with.get(), bytes(secret), &written, bytes(text), int(text.size())) != 1 ||
      EVP_EncryptFinal_ex(with.get(), nullptr, &written) != 1 ||
      EVP_CIPHER_CTX_ctrl(with.get(), EVP_CTRL_GCM_GET_TAG, int(TagSize), tag.data()) != 1) {
    throw std::runtime_error("a text could not be enciphered");
  }
  return toBase64(nonce + secret + tag);
}

std::optional<std::string> unseal(std::string_view key, std::string_view name, std::string_view sealed) {
  const auto whole = fromBase64(sealed);
  // Anything shorter would make the subtraction below wrap round. Exactly 28 bytes are a sealed
  // empty text.
  if (!whole || whole->size() < NonceSize + TagSize) return std::nullopt;
  const std::string_view secret = std::string_view(*whole).substr(NonceSize, whole->size() - NonceSize - TagSize);
  std::string text(secret.size(), '\0'), tag = whole->substr(whole->size() - TagSize);
  const Cipher with = cipher();
  int written = 0;
  // The nonce is at the start of whole, so its pointer serves. The tag must be set before the
  // final step, which checks it; until then the deciphered text is unproven. A different key, name
  // or byte gives none.
  if (EVP_DecryptInit_ex(with.get(), EVP_aes_256_gcm(), nullptr, bytes(key), bytes(*whole)) != 1 ||
      EVP_DecryptUpdate(with.get(), nullptr, &written, bytes(name), int(name.size())) != 1 ||
      EVP_DecryptUpdate(with.get(), bytes(text), &written, bytes(secret), int(secret.size())) != 1 ||
      EVP_CIPHER_CTX_ctrl(with.get(), EVP_CTRL_GCM_SET_TAG, int(TagSize), tag.data()) != 1 ||
      EVP_DecryptFinal_ex(with.get(), nullptr, &written) != 1) {
    return std::nullopt;
  }
  return text;
}

}  // namespace engine
