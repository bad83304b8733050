// Small helpers for texts.
#pragma once

#include <string>
#include <string_view>

namespace game::Utils {

std::string CutString(std::string_view str, int maxlength);  // shortens to maxlength characters, ending in "..."
std::string GenerateUUID();                                  // 37 characters, unique

}  // namespace game::Utils
