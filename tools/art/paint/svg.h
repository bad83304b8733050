// From recipe elements to the text of an SVG file.
//
// Beside what SVG knows there are
//   <leaf x y width height R r/>                our corner: top left and bottom right R, the other two r
//   <layer at="x y" turn="" scale="">           a group
//   <icon name at size turn scale swap>         an icon in full colour; its children lie over it, in its own units
//   <glyph name at size turn scale fill>        a one-coloured one
//   fill="down(#fff, #ccc 60%, #aaa)"           a gradient; across(…) goes to the right, round(…) from the centre
#pragma once

#include <pugixml.hpp>
#include <string>

namespace art {

bool isLayer(pugi::xml_node node);  // layer, icon or glyph
bool isSvg(pugi::xml_node node);    // needs no pixels of its own: no edge, no grade, no light … in it

void writeSvg(pugi::xml_node node, std::string& out);

// The parts of a layer, for whoever paints it by itself.
std::string transformOf(pugi::xml_node layer);
float scaleOf(pugi::xml_node layer);                     // how much larger its inside is drawn
void writeIcon(pugi::xml_node layer, std::string& out);  // nothing for <layer>

}  // namespace art
