// Vectors and colours, under the short names that all code uses.
#pragma once

#include <glm/ext/quaternion_float.hpp>
#include <glm/ext/vector_float2.hpp>
#include <glm/ext/vector_float3.hpp>
#include <glm/ext/vector_float4.hpp>
#include <glm/ext/vector_int2.hpp>
#include <glm/geometric.hpp>
#include <optional>
#include <string_view>

namespace engine {

using glm::ivec2, glm::vec2, glm::vec3, glm::vec4, glm::quat;

struct Colour {
  float r = 1, g = 1, b = 1, a = 1;
  bool operator==(const Colour&) const = default;
};

// "#rgb", "#rgba", "#rrggbb", "#rrggbbaa" or one of the names that rich text knows ("red", "white" …).
std::optional<Colour> parseColour(std::string_view html);

}  // namespace engine
