// SHA-256, for signatures, for tokens that are kept, and to tell a request that comes again.
#pragma once

#include <string>
#include <string_view>

namespace game {

std::string digest(std::string_view bytes);               // 32 bytes
bool same(std::string_view one, std::string_view other);  // takes as long for every pair of one length

}  // namespace game
