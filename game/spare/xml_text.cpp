#include "game/spare/xml_text.h"

#include <sstream>

namespace game {

// The keys of maps can be numbers, which aren't valid as names of elements.
pugi::xml_node XmlWriter::add() {
  const std::string name = std::exchange(name_, "");
  const bool isName = !name.empty() && (std::isalpha(uint8_t(name[0])) || name[0] == '_');
  pugi::xml_node node = parent_.append_child(isName ? name.c_str() : "item");
  if (!isName && !name.empty()) node.append_attribute("key").set_value(name.c_str());
  return node;
}

std::string_view XmlValue::nameOf(pugi::xml_node part) {
  const pugi::xml_attribute key = part.attribute("key");
  return key ? key.value() : part.name();
}

std::string FormatHelper::toText(const pugi::xml_document& document) {
  std::ostringstream text;
  document.save(text, "  ");
  return text.str();
}

}  // namespace game
