// Turns recipe elements into the text of an SVG file.
//
// Besides SVG's own elements there are
//   <leaf x y width height R r/>                a rectangle with radius R at top left and bottom right, r elsewhere
//   <layer at="x y" turn="" scale="">           a group
//   <icon name at size turn scale swap>         an icon in full colour; its children are drawn on it, in its own units
//   <glyph name at size turn scale fill>        an icon in one colour
//   fill="down(#fff, #ccc 60%, #aaa)"           a gradient; across(…) runs to the right, round(…) from the centre
#pragma once

#include <pugixml.hpp>
#include <string>

namespace art {

bool isLayer(pugi::xml_node node);  // layer, icon or glyph
bool isSvg(pugi::xml_node node);    // contains no edge, grade, light or other effect on pixels

void writeSvg(pugi::xml_node node, std::string& out);

// The parts of a layer, for code that paints it separately.
std::string transformOf(pugi::xml_node layer);
float scaleOf(pugi::xml_node layer);                     // how much larger its contents are drawn
void writeIcon(pugi::xml_node layer, std::string& out);  // writes nothing for <layer>

}  // namespace art
