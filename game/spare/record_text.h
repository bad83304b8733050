// Whole records as one line of text, to send or store them. The game's save files use bson.h instead, its settings
// json_text.h. To duplicate a record, just copy it: that is a deep copy.
#pragma once

#include <optional>

#include "engine/base/strings.h"
#include "game/framework/glog.h"
#include "game/storage/bson.h"

namespace game::FormatHelper {

template <class T>
std::string ObjectToString(const T& obj) {
  return toBase64(Bson::ToBson(obj));
}

template <class T>
std::optional<T> StringToObject(std::string_view str) {  // none if the text is damaged; the log has the reason
  try {
    T obj;
    if (Bson::ToObject(fromBase64(str).value_or(""), obj)) return obj;
    GLog::LogError("a text that holds no {0}", className<T>());
  } catch (const std::exception& failure) {
    GlogExtension::Exception(failure);
  }
  return std::nullopt;
}

}  // namespace game::FormatHelper
