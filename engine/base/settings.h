// Small named values that persist between runs.
//
// Values are read from memory. A thread writes changes to the disk within 0.3 s, so that no frame waits for it. The
// file is one JSON object with a line for each value: if a line is damaged, the other values survive, and the damaged
// file is kept.
#pragma once

#include <concepts>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

template <class T>
concept Storable = std::same_as<T, bool> || std::same_as<T, int> || std::same_as<T, int64_t> ||
    std::same_as<T, uint64_t> || std::same_as<T, double> || std::same_as<T, std::string>;

class Settings {
 public:
  Settings();  // in memory only, until a file is opened
  ~Settings();

  // Returns the fallback if the value is absent or of another kind. A number that doesn't fit the type is clamped to
  // its nearest bound.
  template <Storable T>
  T get(std::string_view key, T fallback = {}) const;
  template <Storable T>
  void set(std::string_view key, T value);  // texts are UTF-8
  bool has(std::string_view key) const;
  void erase(std::string_view key);
  void clear();
  void hurry();  // writes changes now, without waiting for them
  void flush();  // returns once they are written

  // Saves remaining changes to the previous file, then reads the values of this one. With a key file, the values are
  // encrypted; if the key file is missing, it is created, readable by its owner only.
  void open(const std::filesystem::path& file, const std::filesystem::path& keyFile = {});

 private:
  struct Store;
  std::unique_ptr<Store> store_;
};

Settings& settings();
Settings& protectedSettings();  // for values that must not be read or changed outside this installation
void openSettings();            // opens both in dataFolder(); without one they are kept in memory only

}  // namespace engine
