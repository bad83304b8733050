/*
 * Reads all named looks from one XML file as a single asset. readValue() finds one by name and
 * copies it out; for an unknown name it returns false and leaves the caller's look as it was.
 */
#include "engine/text/look.h"

#include <pugixml.hpp>
#include <stdexcept>

#include "engine/scene/fields.h"

namespace engine {

namespace {

struct Looks {
  std::unordered_map<std::string, TextLook> named;
};

// A missing attribute counts as success and leaves the default in place.
bool read(const pugi::xml_attribute& from, auto& value) { return !from || readValue(from.value(), value); }

TextLook::Copy readCopy(const pugi::xml_node& from) {
  TextLook::Copy copy;
  bool fine = read(from.attribute("colour"), copy.top);
  // "colour" fills both ends first, so "bottom" alone is enough to make a gradient that starts
  // from it.
  copy.bottom = copy.top;
  fine &= read(from.attribute("top"), copy.top) && read(from.attribute("bottom"), copy.bottom) &&
          read(from.attribute("at"), copy.at) && read(from.attribute("grow"), copy.grow);
  if (!fine) throw std::runtime_error("a copy of " + std::string(from.parent().attribute("name").value()));
  return copy;
}

Asset<Looks> readLooks(const std::filesystem::path& file) {
  pugi::xml_document document;
  if (const auto result = document.load_file(file.c_str()); !result) throw std::runtime_error(result.description());
  auto looks = std::make_shared<Looks>();
  for (const pugi::xml_node& look : document.child("looks")) {
    // A second look with the same name adds its copies to those of the first.
    TextLook& made = looks->named[look.attribute("name").value()];
    for (const pugi::xml_node& copy : look) made.copies.push_back(readCopy(copy));
  }
  return looks;
}

AT_START(readsAssets<Looks>("layout", ".xml", readLooks));

}  // namespace

bool readValue(std::string_view name, TextLook& look) {
  const Asset<Looks> looks = load<Looks>("looks");
  const std::string called(name);
  if (!looks || !looks->named.contains(called)) return false;
  look = looks->named.at(called);
  return true;
}

}  // namespace engine
