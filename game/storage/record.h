// Defines the members of a stored record, once, beside the members themselves:
//
//   struct TalentInfoData {
//     int TalentOrdinary = 0, TalentAdvanced = 0;
//     static constexpr auto members = std::tuple(FIELDS(TalentInfoData, TalentOrdinary, TalentAdvanced));
//   };
//
// Save files (bson.h) and settings (json_text.h) use this list. Members are written in its order and read by name. So a
// member that is missing from a file keeps its default, and unknown names are skipped: records can gain and lose
// members between versions. A method in the list is written but never read. Members can be numbers, texts,
// enumerations, records, and vectors, maps and optionals of them.
#pragma once

#include <charconv>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <vector>

#include "engine/base/named.h"

namespace game {

using engine::Named;  // for a member that is stored under another name: Named{"PropType", &DropItemData::DropType}

template <class T>
concept StoredRecord = requires {
  T::members;
};

template <class T, template <class...> class Template>
constexpr bool isA = false;
template <template <class...> class Template, class... A>
constexpr bool isA<Template<A...>, Template> = true;

template <class Key>
std::string keyText(const Key& key) {
  if constexpr (std::is_same_v<Key, std::string>) {
    return key;
  } else {
    return std::to_string(key);
  }
}
template <class Key>
bool readKey(std::string_view text, Key& key) {
  if constexpr (std::is_same_v<Key, std::string>) {
    key = text;
    return true;
  } else {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), key);
    return error == std::errc() && end == text.data() + text.size();
  }
}

// Out needs value(plain), object(inside), list(inside), and name(text), which is called before each value of an object.
template <class Out, class T>
void writeStored(Out& out, const T& value) {
  const auto pair = [&](std::string_view name, const auto& part) {
    if constexpr (isA<std::decay_t<decltype(part)>, std::optional>) {
      if (!part) return;
    }
    out.name(name);
    writeStored(out, part);
  };
  if constexpr (StoredRecord<T>) {
    out.object([&] {
      std::apply([&](const auto&... member) { (pair(member.name, std::invoke(member.place, value)), ...); },
                 T::members);
    });
  } else if constexpr (isA<T, std::map>) {
    out.object([&] {
      for (const auto& [key, part] : value) pair(keyText(key), part);
    });
  } else if constexpr (isA<T, std::vector>) {
    out.list([&] {
      for (const auto& part : value) writeStored(out, part);
    });
  } else if constexpr (isA<T, std::optional>) {
    if (value) writeStored(out, *value);
  } else {
    out.value(value);
  }
}

// In is one value of a file. It needs read(plain), members(name, value) and elements(value), which return whether the
// value has that type, and report it if not; and unknown(name), for names that the record lacks.
template <class In, class T>
bool readStored(const In& in, T& value) {
  if constexpr (StoredRecord<T>) {
    return in.members([&](std::string_view name, const In& part) {
      const auto take = [&](const auto& member) {
        if (member.name != name) return false;
        if constexpr (std::is_member_object_pointer_v<decltype(member.place)>) readStored(part, value.*member.place);
        return true;
      };
      if (!std::apply([&](const auto&... member) { return (take(member) || ...); }, T::members)) {
        in.template unknown<T>(name);
      }
    });
  } else if constexpr (isA<T, std::map>) {
    value.clear();
    return in.members([&](std::string_view name, const In& part) {
      typename T::key_type key;
      typename T::mapped_type read{};
      if (readKey(name, key) && readStored(part, read)) value[key] = std::move(read);
    });
  } else if constexpr (isA<T, std::vector>) {
    value.clear();
    return in.elements([&](const In& part) {
      typename T::value_type read{};
      if (readStored(part, read)) value.push_back(std::move(read));
    });
  } else if constexpr (isA<T, std::optional>) {
    if (readStored(in, value.emplace())) return true;
    value.reset();
    return false;
  } else {
    return in.read(value);
  }
}

}  // namespace game
