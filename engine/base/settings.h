// Small values that outlast a run, by name.
//
// Answered from memory. A change reaches the disk within 0.3 s, written by a thread of its own, so that no frame waits
// for the disk. The file is one JSON object, a line for each value: damage to one leaves the others, and is kept aside.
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

  // The fallback answers for what is absent or of another kind. Numbers that don't fit the wanted kind are held at its
  // nearest bound.
  template <Storable T>
  T get(std::string_view key, T fallback = {}) const;
  template <Storable T>
  void set(std::string_view key, T value);  // texts are UTF-8
  bool has(std::string_view key) const;
  void erase(std::string_view key);
  void clear();
  void hurry();  // changes go to the disk now, and nobody waits for it
  void flush();  // returns when they are there

  // Writes out what is still owed to the file before, then holds what stands in this one. With a key file, which is
  // made when missing and readable by its owner only, the values are enciphered.
  void open(const std::filesystem::path& file, const std::filesystem::path& keyFile = {});

 private:
  struct Store;
  std::unique_ptr<Store> store_;
};

Settings& settings();
Settings& protectedSettings();  // for what must not be read or changed outside this installation
void openSettings();            // both, from dataFolder(); without one they live in memory only

}  // namespace engine
