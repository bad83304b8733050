// Records as XML files; record.h defines which members are stored. The game's save files use BSON instead (bson.h), its
// settings JSON (json_text.h).
//
//   FormatHelper::XMLserializer(path, settings);            // writes the whole file or nothing; false if it fails
//   auto settings = FormatHelper::XmlReserializer<Settings>(path);    // none if there is no such file
#pragma once

#include <charconv>
#include <pugixml.hpp>

#include "engine/base/files.h"
#include "game/storage/record.h"

namespace game {

// Builds the tree from nested calls: name() labels the element that the next value(), object() or
// list() appends below parent_.
class XmlWriter {
 public:
  explicit XmlWriter(pugi::xml_node parent) : parent_(parent) {}

  void name(std::string_view name) { name_ = name; }
  template <class F>
  void object(F inside) {
    // add() runs before parent_ changes, so the new element goes into the old parent; what
    // inside() writes then goes into the new one until outer is put back.
    const pugi::xml_node outer = std::exchange(parent_, add());
    inside();
    parent_ = outer;
  }
  template <class F>
  void list(F inside) {
    object(inside);
  }
  template <class T>
  void value(const T& plain) {
    if constexpr (std::is_enum_v<T>) {
      // Enums are stored as numbers, so renumbering their constants changes what existing files
      // mean.
      add().text().set(int64_t(plain));
    } else if constexpr (std::is_same_v<T, std::string>) {
      add().text().set(plain.c_str());
    } else {
      add().text().set(plain);
    }
  }

 private:
  pugi::xml_node add();
  pugi::xml_node parent_;
  std::string name_;  // of the next value; empty in lists
};

// Holds only a handle to a node, so the document must outlive it.
class XmlValue {
 public:
  explicit XmlValue(pugi::xml_node node) : node_(node) {}

  bool read(std::string& into) const { return into = node_.text().get(), true; }
  bool read(bool& into) const { return into = node_.text().as_bool(), true; }
  template <class T>
  requires std::is_arithmetic_v<T> || std::is_enum_v<T>
  bool read(T& into) const {
    std::conditional_t<std::is_enum_v<T>, int64_t, T> number{};
    const std::string_view text = node_.text().get();
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be a number that fits: 12x, or 300 for a uint8_t, returns false and
    // leaves into unchanged.
    return error == std::errc() && end == text.data() + text.size() && (into = T(number), true);
  }
  template <class F>
  bool members(F use) const {
    // A map key such as 12 is stored in the key attribute of an item element, and nameOf() turns
    // it back into 12.
    for (const pugi::xml_node part : node_.children()) use(nameOf(part), XmlValue(part));
    return true;
  }
  template <class F>
  bool elements(F use) const {
    return members([&](std::string_view, const XmlValue& value) { use(value); });
  }
  // Does nothing, whereas the Bson reader logs the name.
  template <class T>
  void unknown(std::string_view) const {}

 private:
  static std::string_view nameOf(pugi::xml_node part);
  pugi::xml_node node_;
};

namespace FormatHelper {

std::string toText(const pugi::xml_document& document);

template <class T>
bool XMLserializer(const std::filesystem::path& file, const T& record) {
  pugi::xml_document document;
  XmlWriter out(document);
  writeStored(out, record);
  return engine::writeFile(file, toText(document));
}

template <class T>
std::optional<T> XmlReserializer(const std::filesystem::path& file) {
  pugi::xml_document document;
  T record;
  // Without parse_ws_pcdata_single a string made only of blanks would come back empty. If the file
  // is missing or malformed, readStored isn't called at all.
  const bool found = document.load_file(file.c_str(), pugi::parse_default | pugi::parse_ws_pcdata_single) &&
                     readStored(XmlValue(document.document_element()), record);
  return found ? std::optional(std::move(record)) : std::nullopt;
}

}  // namespace FormatHelper
}  // namespace game
