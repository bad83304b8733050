// Save files as readable text. Each line is a value: its name, its type, and its content. The content of a list or an
// object follows below it, indented:
//
//   object
//     UserInfo object
//       Gold int 250
//     SkillIds Array
//       int 3
//
// The text contains every byte of the file, so the file can be restored from it.
#pragma once

#include <string>
#include <string_view>

namespace game::Bson {

std::string toText(std::string_view bytes);   // throws Damaged
std::string fromText(std::string_view text);  // throws an exception that names the line
}  // namespace game::Bson
