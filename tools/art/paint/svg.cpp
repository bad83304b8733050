#include "tools/art/paint/svg.h"

#include <fmt/format.h>

#include <algorithm>
#include <sstream>

namespace art {

using pugi::xml_node;

namespace {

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
  const float x = number("x"), y = number("y"), w = number("width"), h = number("height");
  const float R = std::min({number("R"), h / 2, w / 2}), r = std::min({number("r"), h - R, w - R});
  return fmt::format("M{} {}H{}Q{} {} {} {}V{}Q{} {} {} {}H{}Q{} {} {} {}V{}Q{} {} {} {}Z", x + R, y, x + w - r, x + w,
                     y, x + w, y + r, y + h - R, x + w, y + h, x + w - R, y + h, x + r, x, y + h, x, y + h - r, y + R,
                     x, y, x + R, y);
}

}  // namespace

std::string writePaint(std::string_view paint, std::string& out) {
  const size_t open = paint.find('(');
  const std::string_view way = paint.substr(0, open);
  if (open == paint.npos || (way != "down" && way != "across" && way != "round")) return escaped(paint);

  const bool round = way == "round";
  const char* element = round ? "radialGradient" : "linearGradient";
  const std::string id = fmt::format("paint{}", out.size());
  out += fmt::format(R"(<{} id="{}"{}>)", element, id, round ? "" : way == "down" ? R"( x2="0" y2="1")" : "");
  const std::string_view list = paint.substr(open + 1, paint.rfind(')') - open - 1);
  const auto last = float(std::ranges::count(list, ','));
  std::istringstream stops{std::string(list)};
  std::string stop;
  for (float i = 0; std::getline(stops, stop, ','); ++i) {
    std::istringstream words(stop);
    std::string colour, place = fmt::format("{}%", last > 0 ? 100 * i / last : 0);
    words >> colour >> place;
    float alpha = 1;
    if (colour.size() == 9) alpha = float(std::stoi(colour.substr(7), nullptr, 16)) / 255, colour.resize(7);
    out += fmt::format(R"(<stop offset="{}" stop-color="{}" stop-opacity="{}"/>)", place, colour, alpha);
  }
  out += fmt::format("</{}>", element);
  return "url(#" + id + ")";
}

bool isSvg(xml_node node) {
  const std::string_view name = node.name();
  if (name == "icon" || name == "glyph") return false;
  if (name == "layer")
    for (const char* effect : {"edge", "grade", "light", "alpha", "eaten"})
      if (node.attribute(effect)) return false;
  return std::ranges::all_of(node.children(), isSvg);
}

void writeSvg(xml_node node, std::string& out) {
  if (node.type() == pugi::node_pcdata) {
    out += escaped(node.value());
    return;
  }
  if (node.name() == std::string_view("layer")) {
    out += fmt::format(R"~(<g transform="translate({}) rotate({}) scale({})">)~", node.attribute("at").as_string("0"),
                       node.attribute("turn").as_string("0"), node.attribute("scale").as_string("1"));
    for (xml_node child : node.children()) writeSvg(child, out);
    out += "</g>";
    return;
  }
  const bool leaf = node.name() == std::string_view("leaf");
  std::string start = leaf ? "<path" : std::string("<") + node.name();
  for (auto a : node.attributes()) {
    const std::string_view name = a.name();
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
