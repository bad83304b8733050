// Text forms that stored files and services rely on; the expected ones were made with other programs.
#include "game/files/ciphers.h"

#include <gtest/gtest.h>

#include "engine/base/settings.h"
#include "game/files/player_prefs_encrypt.h"
#include "game/spare/rsa.h"

using namespace game;
using namespace PassWordHelper;

// Tests hashes, ciphers, RSA and the disguised settings both against fixed texts and by reading
// back what was just written. The fixed texts are needed because a round trip would still pass if
// both directions changed together. What can't be read gives nullopt, an error text or the
// caller's default, depending on the function, and callers rely on which. The last test works on
// settings shared by the whole process, so it clears them first.
constexpr const char *Key = "a long password", *Iv = "another vector";

TEST(Ciphers, GiveTheFormsThatOthersRead) {
  // These are raw bytes, so the table compares them as Base64.
  const std::string bytes = AesByte("text", "key", "iv");
  const struct {
    std::string given, expected;
  } cases[] = {
      {Md532("a"), "0CC175B9C0F1B6A831C399E269772661"},
      {Md532Salt("a", "b"), "635307D65B801D4968D718BD10F7296D"},
      {Sha1("grün"), "BBBB29C05FE80B397AD394A3F490CEF7F4BBA376"},
      {Sha512("a").substr(0, 16), "1F40FC92DA241694"},
      {HmacSha256("text", "key"), "6AFA9046A9579CAD143A384C1B564B9A250D27D6F6A63F9F20BF3A7594C9E2C6"},
      {Md532(""), ""},
      {AesStr("grün", Key, Iv), "KpiBaEysj4515qJqUmjJuA=="},
      {Base64(bytes), "pSUs5aiw7V5bOcx8JqhTrw=="},
      {Des("text", "12345678", "abcdefgh"), "C4-37-0B-4A-10-BC-1E-2C"},
      {Des("text", "12345", "abcdefgh"), "转换出错！"},
      {Des3("text", Key), "B5EF0128C65FF8FB"},
  };
  // Two rows are special: Md532 of an empty text is empty, not a digest, and Des with a key of
  // five characters instead of eight returns an error text and doesn't throw.
  for (const auto& c : cases) EXPECT_EQ(c.given, c.expected);
  EXPECT_THROW(AesStr("text", "nine char", Iv), std::invalid_argument);
  EXPECT_TRUE(PlomtreeCrypto::MD5Verify("a", Md532("a"))) << "in either case";
  EXPECT_FALSE(PlomtreeCrypto::MD5Verify("a", "0cc1"));
  // The salts go around the text: "a" + "b" + "c".
  EXPECT_EQ(PlomtreeCrypto::MD5Encode("b", true, "a", "c"), PlomtreeCrypto::MD5Encode("abc"));
  EXPECT_EQ(PlomtreeCrypto::MD5Encode("b", false, "a", "c"), PlomtreeCrypto::MD5Encode("b")) << "without salt";
  EXPECT_EQ(PlomtreeCrypto::MD5Encrypt("花园a", 32), "7ccfe922691bcf54e3be614912a85c8e");
  // The short form is the middle of the long one, without its first and last eight digits.
  EXPECT_EQ(PlomtreeCrypto::MD5Encrypt("花园a", 16), "691bcf54e3be6149");
}

TEST(Ciphers, ReadWhatTheyWroteAndRefuseTheRest) {
  EXPECT_EQ(UnAesStr(AesStr("grün", Key, Iv), Key, Iv), "grün");
  EXPECT_EQ(UnAesByte(AesByte("text", "key", "iv"), "key", "iv"), "text");
  // The text fills one AES block of sixteen bytes exactly.
  EXPECT_EQ(UnAesZeros(AesZeros("sixteen letters!", Key, Iv), Key, Iv), "sixteen letters!");
  EXPECT_EQ(UnDes("C4-37-0B-4A-10-BC-1E-2C", "12345678", "abcdefgh"), "text");
  // Des3 writes the digits without gaps, but spaces between the pairs are accepted when reading.
  EXPECT_EQ(UnDes3("B5 EF 01 28 C6 5F F8 FB", Key), "text");
  EXPECT_EQ(UnAesStr("no base64 !", Key, Iv), std::nullopt);
  // Valid Base64, but its three bytes are no whole block.
  EXPECT_EQ(UnAesStr("AAAA", Key, Iv), std::nullopt);
  EXPECT_EQ(UnDes3("B5E", Key), "TripleDES解密出现错误");
}

TEST(Ciphers, ForAnOwnerAreReadByNobodyElse) {
  const RsaKeys own = NetEncrypt::RSAGenerateKey(), other = NetEncrypt::RSAGenerateKey();
  const std::string cipher = Rsa("grün", own.publicKey).value();
  EXPECT_NE(cipher, Rsa("grün", own.publicKey)) << "nobody can try what it might be";
  EXPECT_EQ(UnRsa(cipher, own.privateKey), "grün");
  EXPECT_EQ(UnRsa(cipher, other.privateKey), std::nullopt);
  EXPECT_EQ(UnRsa(cipher, own.publicKey), std::nullopt);
  // A text too long for the key is refused, neither cut nor split.
  EXPECT_EQ(Rsa(std::string(215, 'x'), own.publicKey), std::nullopt);
  EXPECT_EQ(Rsa("text", "no key"), std::nullopt);
}

TEST(DisguisedSettings, HideNamesAndValues) {
  using namespace PlayerPrefsEncrypt;
  engine::settings().clear();
  EXPECT_EQ(GetInt("a", 5), 5);
  SetInt("a", -7);
  EXPECT_EQ(GetInt("a", 5), -7);
  EXPECT_FALSE(engine::settings().has("a"));
  // The name is stored as its MD5 in small letters.
  EXPECT_TRUE(engine::settings().has("0cc175b9c0f1b6a831c399e269772661"));
  SetULong("a", UINT64_MAX);
  EXPECT_EQ(GetULong("a"), UINT64_MAX);
  // The default is for entries that are absent or can't be deciphered. This one deciphers well but
  // is too large for an int, which gives 0.
  EXPECT_EQ(GetInt("a", 5), 0) << "there, but no int";
  SetFloat("a", 0.1f);
  EXPECT_EQ(GetFloat("a"), 0.1f);
  SetString("a", "");
  EXPECT_EQ(GetString("a", "x"), "");

  for (const char* damaged : {"no base64 !", "AAAA"}) {
    // Written past the cipher, under the name that GetInt will look up.
    engine::settings().set<std::string>(GetHash("a"), damaged);
    EXPECT_EQ(GetInt("a", 5), 5) << damaged;
  }
  DeleteKey("a");
  EXPECT_FALSE(HasKey("a"));

  const PlayerPrefsEncryptBase own(std::string(32, 'k'), std::string(16, 'i'));
  // The hashed name is the same as before and only the cipher key differs, so this takes the place
  // of an entry that GetInt would read.
  own.Set("a", 7);
  EXPECT_EQ(own.Get("a", 5), 7);
  EXPECT_NE(GetInt("a", 5), 7) << "it takes the same key";
  DeleteAll();
  EXPECT_FALSE(HasKey("a"));
}
