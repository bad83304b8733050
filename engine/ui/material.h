// The look of a thing beyond its picture and colour.
//
// A material is one of the engine's ways of drawing, with a value for each of its properties. Set a material by name.
// Properties that you change on one thing leave the material unchanged for all others:
//
//   image.setMaterial("grey");
//   icon.set("_RangeGray", 0.4f);
//
// The name is that of a way of drawing ("grey"), or of a file that sets one up, content/material/Game/ScreenMask.xml:
//   <material way="view-mask" _Color="#0B0D20F2"/>  with picture="…" and mask="…" if the way uses them
// or simply a sheet ("Game/Monster/M10101"), a sprite ("Game/Block/Obstacle_1") or a whole picture.
#pragma once

#include <optional>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/ui/atlas.h"

namespace engine {

using Property = std::variant<int, float, vec4, Colour, std::vector<float>>;

std::optional<Property> alike(const Property& value, const Property& kind);  // converted to that kind, if possible

struct Way {
  std::string_view name;
  std::vector<std::pair<std::string_view, Property>> properties;  // with their default values
  int property(std::string_view name) const;                      // −1 if there is none
};
const std::vector<Way>& ways();

struct Material {
  const Way* way;
  std::vector<Property> values;  // in the order of the way's properties
  Picture picture, mask;         // may be empty
  Asset<Sheet> sheet;            // or this instead

  const Property& operator[](std::string_view property) const;  // the way must have it
  bool operator==(const Material&) const = default;
};
Asset<Material> findMaterial(std::string_view name);  // a missing one is logged once and returns nullptr
bool readValue(std::string_view name, Asset<Material>& material);

}  // namespace engine
