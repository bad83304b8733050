// Files whose records write themselves field by field, after the number of the format, which is 12 for all new files.
//
//   struct Notes : FileStreamBase {
//     std::string text;
//     void OnReadFromStream(FileBinaryReader& in) override { text = in.ReadString(); }
//     void OnWriteToStream(FileBinaryWriter& out) const override { out.Write(text); }
//   };
#pragma once

#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>

namespace game {

class FileBinaryWriter {
 public:
  std::string bytes;

  template <class T>
  requires std::is_arithmetic_v<T>
  void Write(T number) { bytes.append(reinterpret_cast<const char*>(&number), sizeof number); }
  void Write(std::string_view text) {  // preceded by its length in two bytes
    if (text.size() > UINT16_MAX) throw std::length_error("a text of more than 65535 bytes");
    Write(uint16_t(text.size()));
    bytes += text;
  }
};

class FileBinaryReader {
 public:
  explicit FileBinaryReader(std::string_view bytes) : left_(bytes) {}

  template <class T>
  T Read() {
    T number;
    std::memcpy(&number, take(sizeof number).data(), sizeof number);
    return number;
  }
  std::string ReadString() { return std::string(take(Read<uint16_t>())); }

 private:
  std::string_view take(size_t size) {
    if (size > left_.size()) throw std::out_of_range("the file ends too early");
    const std::string_view taken = left_.substr(0, size);
    left_.remove_prefix(size);
    return taken;
  }
  std::string_view left_;
};

struct FileStreamBase {
  static constexpr uint32_t FileVersion = 12;
  uint32_t Version = 0;  // of the file that it was read from
  bool IsDirty = false;  // for its owner, which must save it

  virtual ~FileStreamBase() = default;
  virtual void OnInit() {}  // fills a new record
  virtual void OnReadFromStream(FileBinaryReader& in) = 0;
  virtual void OnWriteToStream(FileBinaryWriter& out) const = 0;

  void Init() { OnInit(); }
  void CreateFile() { OnInit(); }
  void SetDirty() { IsDirty = true; }
  void SetClean() { IsDirty = false; }

  void ReadFromStream(std::string_view bytes) {
    if (bytes.empty()) return;
    FileBinaryReader in(bytes);
    Version = in.Read<uint32_t>();
    OnReadFromStream(in);
  }
  std::string buildPacket() const {
    FileBinaryWriter out;
    out.Write(FileVersion);
    OnWriteToStream(out);
    return std::move(out.bytes);
  }
};

}  // namespace game
