/*
 * Translates recipe nodes into SVG text, appended to a string that the caller owns. writeSvg
 * recurses through the nodes, and fills and strokes go through writePaint, which may append a
 * gradient of its own and return a reference to it. So an element's start tag is built apart and
 * appended after its gradients. transformOf and writeIcon serve both the layers written here and
 * those painted separately, which keeps icons in the same place either way.
 */
#include "tools/art/paint/svg.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <sstream>

#include "tools/art/paint/icons.h"

namespace art {

using pugi::xml_node;

namespace {

// Enough for text and for values in double quotes. Going letter by letter, it doesn't escape its
// own ampersands again.
std::string escaped(std::string_view text) {
  std::string out;
  for (char c : text)
    if (c == '&')
      out += "&amp;";
    else if (c == '<')
      out += "&lt;";
    else if (c == '"')
      out += "&quot;";
    else
      out += c;
  return out;
}

std::string leafPath(xml_node leaf) {
  auto number = [&](const char* name) { return leaf.attribute(name).as_float(); };
  // Starts after the top left corner and runs clockwise. Each corner is a quadratic curve with the
  // corner itself as control point.
  const float x = number("x"), y = number("y"), w = number("width"), h = number("height");
  // R is limited to half of each side, and r to what R leaves. For 10 x 6 with both at 5, R
  // becomes 3 and r = min(5, 3, 7) = 3, so neighbouring corners don't overlap.
  const float R = std::min({number("R"), h / 2, w / 2}), r = std::min({number("r"), h - R, w - R});
  return fmt::format("M{} {}H{}Q{} {} {} {}V{}Q{} {} {} {}H{}Q{} {} {} {}V{}Q{} {} {} {}Z", x + R, y, x + w - r, x + w,
                     y, x + w, y + r, y + h - R, x + w, y + h, x + w - R, y + h, x + r, x, y + h, x, y + h - r, y + R,
                     x, y, x + R, y);
}

void replaceAll(std::string& text, std::string_view from, std::string_view to) {
  // Continues behind the inserted text, so a replacement that contains the searched text isn't
  // replaced again. The searched text mustn't be empty, or the loop wouldn't end.
  for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
}

// Appends the gradient of a paint, if it is one, and returns the value for fill="…".
std::string writePaint(std::string_view paint, std::string& out) {
  const size_t open = paint.find('(');
  const std::string_view way = paint.substr(0, open);
  // Other values with brackets, such as rgb(…), are passed on as they are.
  if (open == paint.npos || (way != "down" && way != "across" && way != "round")) return escaped(paint);

  const bool round = way == "round";
  const char* element = round ? "radialGradient" : "linearGradient";
  // The text only grows, and a gradient is appended right after its id is taken, so no two ids in
  // it are equal.
  const std::string id = fmt::format("paint{}", out.size());
  // SVG's linear gradients run to the right by default, so only "down" needs coordinates.
  out += fmt::format(R"(<{} id="{}"{}>)", element, id, round ? "" : way == "down" ? R"( x2="0" y2="1")" : "");
  const std::string_view list = paint.substr(open + 1, paint.rfind(')') - open - 1);
  const auto last = float(std::ranges::count(list, ','));
  std::istringstream stops{std::string(list)};
  std::string stop;
  for (float i = 0; std::getline(stops, stop, ','); ++i) {
    std::istringstream words(stop);
    // Stops without a place are spaced evenly: in "down(#fff, #ccc 60%, #aaa)" they get 0%, 50%
    // and 100%, and the second is then overwritten with 60%. A single stop is at 0%, without
    // dividing by zero.
    std::string colour, place = fmt::format("{}%", last > 0 ? 100 * i / last : 0);
    words >> colour >> place;
    float alpha = 1;
    // Splits #RRGGBBAA into colour and opacity: "#00000080" becomes #000000 with 128 / 255, about
    // 0.5.
    if (colour.size() == 9) alpha = float(std::stoi(colour.substr(7), nullptr, 16)) / 255, colour.resize(7);
    out += fmt::format(R"(<stop offset="{}" stop-color="{}" stop-opacity="{}"/>)", place, colour, alpha);
  }
  out += fmt::format("</{}>", element);
  return "url(#" + id + ")";
}

// Null for a plain <layer>, so the result also tells whether a node is an icon.
const char* packageOf(xml_node layer) {
  const std::string_view name = layer.name();
  return name == "icon" ? "fluent-emoji-flat" : name == "glyph" ? "game-icons" : nullptr;
}

Icon iconOf(xml_node layer) { return findIcon(packageOf(layer), layer.attribute("name").value()); }

}  // namespace

bool isLayer(xml_node node) { return node.name() == std::string_view("layer") || packageOf(node); }

bool isSvg(xml_node node) {
  // The presence of the attribute decides, not its value: alpha="1" counts as well. On elements
  // that aren't layers these words have no effect on the answer.
  if (isLayer(node))
    for (const char* effect : {"edge", "grade", "light", "alpha", "eaten"})
      if (node.attribute(effect)) return false;
  // A single layer with effects, however deep, makes everything around it more than SVG.
  return std::ranges::all_of(node.children(), isSvg);
}

std::string transformOf(xml_node layer) {
  // Contents are scaled first, then turned, then moved.
  std::string text = fmt::format("translate({}) rotate({}) scale({})", layer.attribute("at").as_string("0"),
                                 layer.attribute("turn").as_string("0"), layer.attribute("scale").as_string("1"));
  if (packageOf(layer)) {
    const float own = iconOf(layer).size;
    // Centres the icon on its position. An icon of 32 units with size="64" gets scale(2)
    // translate(-16 -16); without a size the factor is 1.
    text += fmt::format(" scale({}) translate({} {})", layer.attribute("size").as_float(own) / own, -own / 2, -own / 2);
  }
  return text;
}

// Has to agree with transformOf. Uneven scales give their geometric mean, so "4 1" counts as 2,
// and a mirrored "-1 1" as 1.
float scaleOf(xml_node layer) {
  std::istringstream words(layer.attribute("scale").as_string("1"));
  float x = 1, y = 1;
  words >> x;
  if (!(words >> y)) y = x;
  const float scale = std::sqrt(std::abs(x * y));
  if (!packageOf(layer)) return scale;
  const float own = iconOf(layer).size;
  return scale * layer.attribute("size").as_float(own) / own;
}

void writeIcon(xml_node layer, std::string& out) {
  if (!packageOf(layer)) return;
  // Written before the body, which refers to it if it's a gradient.
  const std::string fill = writePaint(layer.attribute("fill").as_string("#1B1836"), out);
  std::string body = iconOf(layer).body;
  replaceAll(body, "currentColor", fill);
  std::istringstream swaps(layer.attribute("swap").value());  // "#f92f60 #E4EAF5 …": this colour becomes that
  // Pairs are applied in turn, so a later one also changes colours that an earlier one brought in.
  // A last word without partner is ignored.
  for (std::string from, to; swaps >> from >> to;) replaceAll(body, from, to);
  out += body;
}

void writeSvg(xml_node node, std::string& out) {
  if (node.type() == pugi::node_pcdata) {
    out += escaped(node.value());
    return;
  }
  if (isLayer(node)) {
    out += "<g transform=\"" + transformOf(node) + "\">";
    writeIcon(node, out);
    // Inside the same group as the icon, so children use its units and lie on top of it.
    for (xml_node child : node.children()) writeSvg(child, out);
    out += "</g>";
    return;
  }
  const bool leaf = node.name() == std::string_view("leaf");
  std::string start = leaf ? "<path" : std::string("<") + node.name();
  for (auto a : node.attributes()) {
    const std::string_view name = a.name();
    // These describe the shape and go into the path's d instead; a leaf keeps its other
    // attributes.
    if (leaf && (name == "x" || name == "y" || name == "width" || name == "height" || name == "R" || name == "r"))
      continue;
    const std::string value = name == "fill" || name == "stroke" ? writePaint(a.value(), out) : escaped(a.value());
    start += fmt::format(R"( {}="{}")", name, value);
  }
  if (leaf) start += fmt::format(R"( d="{}")", leafPath(node));
  out += start + ">";
  for (xml_node child : node.children()) writeSvg(child, out);
  out += leaf ? "</path>" : fmt::format("</{}>", node.name());
}

}  // namespace art
