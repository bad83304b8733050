// Whole records as one line of text, to be sent or kept anywhere. Nothing needs that yet: save files go by bson.h,
// settings by json_text.h. To have a record twice, copy it: that is a deep copy.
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

}  // namespace game::FormatHelper
