// JSON texts whose errors name the line. Objects keep the order of the file.
#pragma once

#include <cstddef>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

namespace engine {

nlohmann::ordered_json parseJson(std::string_view text);  // throws "line 3: not valid JSON"
std::string lineAt(std::string_view text, size_t at);     // "line 3"

}  // namespace engine
