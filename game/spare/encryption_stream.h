// A file whose bytes are disguised with a key of one byte. The game ciphers its files with FileUtils instead
// (game/files/file_utils.h).
#pragma once

#include <cstdint>
#include <fstream>
#include <span>

namespace game {

class EncryptionStream : public std::fstream {
 public:
  using std::fstream::fstream;
  void SetEncrytionKey(uint8_t key) { encryptionKey_ = key; }

  size_t Read(std::span<char> bytes) {  // returns how many there were
    read(bytes.data(), std::streamsize(bytes.size()));
    const auto count = size_t(gcount());
    Apply(bytes.first(count));
    return count;
  }
  void Write(std::span<char> bytes) {  // they stay disguised
    Apply(bytes);
    write(bytes.data(), std::streamsize(bytes.size()));
  }

 private:
  void Apply(std::span<char> bytes) const {
    for (char& byte : bytes) byte = char(byte ^ encryptionKey_);
  }
  uint8_t encryptionKey_ = 0;
};

}  // namespace game
