// The properties of an event, written as one list: names with values, and groups that several events share.
//
//   Track("app_start", {gear(), {"resume_from_background", resumed}, wallet()});
//
// A repeated name replaces the earlier value. Only for the files of this folder.
#pragma once

#include <nlohmann/json.hpp>
#include <span>

#include "game/data/item_data.h"
#include "game/engine.h"

namespace game {

using Json = nlohmann::ordered_json;

struct Properties {
  struct Part;
  Properties() = default;
  Properties(std::initializer_list<Part> parts);

  Json json = Json::object();
};

struct Properties::Part {
  Part(const char* name, Json value) { json[name] = std::move(value); }
  Part(const Properties& group) : json(group.json) {}

  Json json = Json::object();
};

inline Properties::Properties(std::initializer_list<Part> parts) {
  for (const Part& part : parts) json.update(part.json);
}

inline Properties ifAny(const char* name, const Json& value) {  // omits the property if the list or text is empty
  const bool isEmpty = value.is_string() ? value == "" : value.empty();
  return isEmpty ? Properties() : Properties{{name, value}};
}

// Items as properties: either all in one list, or currencies and keys as separate numbers and the rest in a list for
// each type. Only items in the Item table have a type.
using Items = std::vector<DropItemData>;
Json listOf(std::span<const DropItemData> items);
Properties byKind(const Items& items);
bool isAnything(const Items& items);

}  // namespace game
