/*
 * Writes a short text in disguise and reads it back with the same key.
 */
#include "game/spare/encryption_stream.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

using namespace game;

TEST(EncryptionStream, ReadsWhatItHasDisguised) {
  const auto path = std::filesystem::temp_directory_path() / ("disguised-" + std::to_string(::getpid()));
  std::string text = "lantern";
  {
    // The block closes the file before it is opened for reading.
    EncryptionStream file(path, std::ios::out);
    file.SetEncrytionKey(7);
    file.Write(text);
  }
  // Write changes the caller's own text: each byte is XORed with 7, so 'l' (0x6c) becomes 'k'
  // (0x6b).
  EXPECT_EQ(text, "kfisbui");
  EncryptionStream file(path, std::ios::in);
  file.SetEncrytionKey(7);
  std::string read(20, ' ');
  // Read fills the buffer and returns the number of bytes, 7 of the 20, before substr cuts it.
  EXPECT_EQ(read.substr(0, file.Read(read)), "lantern");
  std::filesystem::remove(path);
}
