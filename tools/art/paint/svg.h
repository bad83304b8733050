// From recipe elements to the text of an SVG file.
#pragma once

#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace art {

// Appends the element as SVG. Beside what SVG knows:
//   <leaf x y width height R r/>           our corner: top left and bottom right R, the other two r
//   <layer at="x y" turn="" scale="">       a group
//   fill="down(#fff, #ccc 60%, #aaa)"      a gradient downwards; across(…) to the right, round(…) from the centre
bool isSvg(pugi::xml_node node);  // without layers that need pixels of their own, and without icons
void writeSvg(pugi::xml_node node, std::string& out);

// What goes into fill="…" for a paint, whose gradient, if it is one, is appended to out.
std::string writePaint(std::string_view paint, std::string& out);

}  // namespace art
