// Reads objects from JSON texts without ever throwing. The calling file includes <nlohmann/json.hpp> itself.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string_view>

namespace game::Utils {

template <class T, class Json = nlohmann::ordered_json>
bool TryJsonConvert(std::string_view json, T& data) {  // returns false and sets the default value if it can't be read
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
