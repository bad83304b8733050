// Objects out of JSON texts, without ever failing. The file that asks includes <nlohmann/json.hpp> itself.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string_view>

namespace game::Utils {

template <class T, class Json = nlohmann::ordered_json>
bool TryJsonConvert(std::string_view json, T& data) {  // false, and the default value, when it can't be read
  data = T();
  try {
    data = Json::parse(json).template get<T>();
    return true;
  } catch (const std::exception&) {
    return false;
  }
}

template <class T>
T DeserializeObject(std::string_view json) {
  T data;
  TryJsonConvert(json, data);
  return data;
}

}  // namespace game::Utils
