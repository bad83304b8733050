// SHA-256, for signatures, for stored tokens, and to recognise repeated requests.
#pragma once

#include <string>
#include <string_view>

namespace game {

std::string digest(std::string_view bytes);               // 32 bytes
bool same(std::string_view one, std::string_view other);  // in constant time for texts of equal length

}  // namespace game
