// What a thing looks like beyond its picture and colour.
//
// A material is one of the engine's ways of drawing, with a value for each property of that way. Things take one by
// name and change single properties for themselves, which leaves the material as it is for all others:
//
//   image.setMaterial("grey");
//   icon.set("_RangeGray", 0.4f);
//
// A name is that of a way ("grey"); or a file that sets one up, content/material/Game/ScreenMask.xml:
//   <material way="view-mask" _Color="#0B0D20F2"/>  with picture="…" and mask="…" where the way uses them
// or simply what is drawn: a sheet ("Game/Monster/M10101"), a sprite ("Game/Block/Obstacle_1") or a whole picture.
#pragma once

#include <optional>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/ui/atlas.h"

namespace engine {

using Property = std::variant<int, float, vec4, Colour, std::vector<float>>;

std::optional<Property> alike(const Property& value, const Property& kind);  // turned into that kind where it can be

struct Way {
  std::string_view name;
  std::vector<std::pair<std::string_view, Property>> properties;  // and their usual values
  int property(std::string_view name) const;                      // −1: there is none
};
const std::vector<Way>& ways();

struct Material {
  const Way* way;
  std::vector<Property> values;  // in the order of the way's properties
  Picture picture, mask;         // may be none
  Asset<Sheet> sheet;            // or this

  const Property& operator[](std::string_view property) const;  // one that the way has
  bool operator==(const Material&) const = default;
};
Asset<Material> findMaterial(std::string_view name);  // a missing one is logged once and answers none
bool readValue(std::string_view name, Asset<Material>& material);

}  // namespace engine
