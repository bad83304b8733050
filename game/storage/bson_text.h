// Save files as text, for people. A line is a value: its name, its kind, and what it is. What belongs to a list or an
// object stands below it, further in:
//
//   object
//     UserInfo object
//       Gold int 250
//     SkillIds Array
//       int 3
//
// Every byte of the file is in the text, so that it can be made from it again.
#pragma once

#include <string>
#include <string_view>

namespace game::Bson {

std::string toText(std::string_view bytes);   // throws Damaged
std::string fromText(std::string_view text);  // throws a text that names the line
}  // namespace game::Bson
