// Small things done to texts.
#pragma once

#include <string>
#include <string_view>

namespace game::Utils {

std::string CutString(std::string_view str, int maxlength);  // at most so many characters, the last three of them "..."
std::string GenerateUUID();                                  // 37 characters that nobody else has

}  // namespace game::Utils
