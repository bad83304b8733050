/*
 * Creates RSA key pairs as PEM texts, encrypts with the public key and decrypts with the private
 * one, through OpenSSL. Keys enter and leave OpenSSL through memory BIOs, and both directions
 * share crypt, which differs only in the two functions it is given.
 */
#include "game/spare/rsa.h"

#include <openssl/pem.h>
#include <openssl/rsa.h>

#include <memory>

#include "engine/base/strings.h"
#include "game/engine.h"

namespace game {

namespace {

// 2048 bits make blocks of 256 bytes. OAEP with its default SHA-1 takes 2 × 20 + 2 = 42 of them,
// which leaves the 214 for the text.
constexpr int KeyBits = 2048;

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Memory = std::unique_ptr<BIO, decltype(&BIO_free)>;

template <class Write>
std::string textOf(Write write) {
  const Memory memory(BIO_new(BIO_s_mem()), BIO_free);
  write(memory.get());
  char* text = nullptr;
  const long size = BIO_get_mem_data(memory.get(), &text);
  // The bytes belong to the BIO, so they are copied into the result before it is freed.
  return {text, size_t(size)};
}

template <auto Read>
Key keyOf(std::string_view text) {
  // This BIO reads the caller's bytes in place. A text that can't be parsed gives a null key,
  // which crypt turns into no result.
  const Memory memory(BIO_new_mem_buf(text.data(), int(text.size())), BIO_free);
  return {Read(memory.get(), nullptr, nullptr, nullptr), EVP_PKEY_free};
}

template <auto Begin, auto Run>
std::optional<std::string> crypt(const Key& key, std::string_view bytes) {
  if (!key) return std::nullopt;
  const std::unique_ptr<EVP_PKEY_CTX, decltype(&EVP_PKEY_CTX_free)> cipher(EVP_PKEY_CTX_new(key.get(), nullptr),
                                                                           EVP_PKEY_CTX_free);
  std::string result(size_t(EVP_PKEY_get_size(key.get())), '\0');
  // Goes in as the room available and comes back as the length written; a decrypted text is
  // shorter than the key, hence the resize below.
  size_t size = result.size();
  // The padding can only be set after Begin has chosen the operation. OAEP is random, so equal
  // texts encrypt differently each time.
  if (Begin(cipher.get()) != 1 || EVP_PKEY_CTX_set_rsa_padding(cipher.get(), RSA_PKCS1_OAEP_PADDING) != 1 ||
      Run(cipher.get(), reinterpret_cast<uint8_t*>(result.data()), &size,
          reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()) != 1) {
    return std::nullopt;
  }
  result.resize(size);
  return result;
}

}  // namespace

RsaKeys NetEncrypt::RSAGenerateKey() {
  const Key key(EVP_RSA_gen(KeyBits), EVP_PKEY_free);
  return {textOf([&](BIO* out) { PEM_write_bio_PUBKEY(out, key.get()); }),
          textOf([&](BIO* out) { PEM_write_bio_PrivateKey(out, key.get(), nullptr, nullptr, 0, nullptr, nullptr); })};
}

std::optional<std::string> PassWordHelper::Rsa(std::string_view text, std::string_view publicKey) {
  const auto bytes = crypt<EVP_PKEY_encrypt_init, EVP_PKEY_encrypt>(keyOf<PEM_read_bio_PUBKEY>(publicKey), text);
  return bytes ? std::optional(toBase64(*bytes)) : std::nullopt;
}

std::optional<std::string> PassWordHelper::UnRsa(std::string_view cipher, std::string_view privateKey) {
  const auto bytes = fromBase64(cipher);
  if (!bytes) return std::nullopt;
  return crypt<EVP_PKEY_decrypt_init, EVP_PKEY_decrypt>(keyOf<PEM_read_bio_PrivateKey>(privateKey), *bytes);
}

}  // namespace game
