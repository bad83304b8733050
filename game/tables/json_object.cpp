/*
 * Flattens a JSON object into a list of members, each with a number and a text, that is then
 * searched by name.
 */
#include "game/tables/json_object.h"

#include <nlohmann/json.hpp>

namespace game {

bool JsonObject::parse(std::string_view text, std::string& reason) {
  // Cleared first, so a failed parse leaves no members from an earlier text.
  members_.clear();
  try {
    // Ordered, because plain json would sort the names and lose the order of the file.
    const auto object = nlohmann::ordered_json::parse(text);
    if (!object.is_object()) {
      reason = "not a JSON object";
      return false;
    }
    for (const auto& [name, value] : object.items()) {
      members_.push_back({name,
                          value.is_number()    ? value.get<double>()
                          : value.is_boolean() ? double(value.get<bool>())
                                               : 0,
                          value.is_string() ? value.get<std::string>() : value.dump()});
    }
    return true;
  } catch (const nlohmann::json::exception& failure) {
    reason = failure.what();
    return false;
  }
}

const JsonObject::Member* JsonObject::find(std::string_view name) const {
  for (const Member& member : members_) {
    if (member.name == name) return &member;
  }
  return nullptr;
}

double JsonObject::number(std::string_view name, double otherwise) const {
  const Member* member = find(name);
  // The fallback is for missing names only: a member that holds a text gives 0.
  return member ? member->number : otherwise;
}

int JsonObject::whole(std::string_view name, int otherwise) const { return int(number(name, otherwise)); }

}  // namespace game
