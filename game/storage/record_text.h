// Whole records as texts: one line that holds all of it, to be sent or kept anywhere, and XML to read it in. Nothing
// needs either yet: save files go by bson.h, settings by json_text.h. (A record's plain copy is a deep one.)
#pragma once

#include <optional>
#include <pugixml.hpp>
#include <sstream>

#include "engine/base/files.h"
#include "engine/base/strings.h"
#include "game/framework/glog.h"
#include "game/storage/bson.h"

namespace game {

namespace FormatHelper {

template <class T>
std::string ObjectToString(const T& obj) {
  return toBase64(Bson::ToBson(obj));
}

template <class T>
std::optional<T> StringToObject(std::string_view str) {  // none for a damaged text; the log says why
  try {
    T obj;
    if (Bson::ToObject(fromBase64(str).value_or(""), obj)) return obj;
    GLog::LogError("a text that holds no {0}", className<T>());
  } catch (const std::exception& failure) {
    GlogExtension::Exception(failure);
  }
  return std::nullopt;
}

}  // namespace FormatHelper

class XmlWriter {  // <value name="Gold">12</value>, so that any key will do as a name
 public:
  pugi::xml_document file;

  template <class T>
  void value(const T& plain) {
    if constexpr (std::is_enum_v<T>) {
      add().text().set(int(plain));
    } else {
      add().text().set(Utils::GetString(plain).c_str());
    }
  }
  void name(std::string_view name) { next = name; }
  template <class F>
  void object(F inside) {
    const pugi::xml_node outer = std::exchange(at, add());
    inside();
    at = outer;
  }
  template <class F>
  void list(F inside) {
    object(inside);
  }

 private:
  pugi::xml_node add() {
    pugi::xml_node made = at.append_child("value");
    if (!next.empty()) made.append_attribute("name") = std::exchange(next, {}).c_str();
    return made;
  }
  pugi::xml_node at = file;
  std::string next;
};

namespace ClassHelper {

template <class T>
bool StartXmlSerializer(const T& object, const std::filesystem::path& path) {
  XmlWriter out;
  writeStored(out, object);
  std::ostringstream text;
  out.file.save(text);
  return writeFile(path, text.str());
}

}  // namespace ClassHelper
}  // namespace game
