#include "tools/art/paint/painter.h"

#include <cairo.h>
#include <fmt/format.h>
#include <librsvg/rsvg.h>

#include <cmath>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <sstream>
#include <stdexcept>

#include "engine/base/files.h"
#include "tools/art/paint/svg.h"

namespace art {

using pugi::xml_node;

namespace {

std::filesystem::path iconFolder;

struct Icon {
  std::string body;
  float size = 0;
};

// Icons of both packages are square.
Icon findIcon(const char* package, const std::string& name) {
  static std::mutex guard;
  static std::map<std::string, nlohmann::json> packages;
  const std::lock_guard lock(guard);
  nlohmann::json& all = packages[package];
  if (all.is_null()) {
    const auto text = engine::readFile(iconFolder / (std::string(package) + ".json"));
    if (!text) throw std::runtime_error(fmt::format("{} misses in {}", package, iconFolder.string()));
    all = nlohmann::json::parse(*text);
  }
  const auto icons = all.find("icons"), aliases = all.find("aliases");
  auto icon = icons->find(name);
  if (icon == icons->end() && aliases != all.end() && aliases->contains(name))
    icon = icons->find((*aliases)[name]["parent"].get<std::string>());
  if (icon == icons->end()) throw std::runtime_error(fmt::format("{} has no icon {}", package, name));
  return {(*icon)["body"], icon->value("width", all.value("width", 16.0f))};
}

void replaceAll(std::string& text, std::string_view from, std::string_view to) {
  for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
}

std::vector<float> numbers(xml_node node, const char* name, std::initializer_list<float> without) {
  std::istringstream text(node.attribute(name).value());
  std::vector<float> found;
  for (float v; text >> v;) found.push_back(v);
  return found.empty() ? std::vector<float>(without) : found;
}

engine::Colour colourOf(const std::string& text) {
  const auto colour = engine::parseColour(text);
  if (!colour) throw std::runtime_error("no colour: " + text);
  return *colour;
}

// "#FFF6E0 5, #1B1836 8.5": colours and how far each reaches from the drawing.
std::vector<Edge> edgesOf(xml_node layer, float scale) {
  std::vector<Edge> edges;
  std::istringstream list(layer.attribute("edge").value());
  for (std::string one; std::getline(list, one, ',');) {
    std::istringstream words(one);
    std::string colour;
    float width = 0;
    words >> colour >> width;
    edges.push_back({colourOf(colour), width * scale});
  }
  return edges;
}

bool isLayer(xml_node node) {
  const std::string_view name = node.name();
  return name == "layer" || name == "icon" || name == "glyph";
}

void rasterise(const std::string& body, const cairo_matrix_t& place, Picture& onto) {
  const std::string text = fmt::format(
      R"(<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="{}" height="{}">)"
      R"~(<g transform="matrix({} {} {} {} {} {})">{}</g></svg>)~",
      onto.width, onto.height, place.xx, place.yx, place.xy, place.yy, place.x0, place.y0, body);
  GError* fault = nullptr;
  RsvgHandle* svg = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &fault);
  if (!svg) {
    const std::string why = fault->message;
    g_error_free(fault);
    throw std::runtime_error(why + " in " + body);
  }
  cairo_surface_t* surface =
      cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(onto.pixels.data()), CAIRO_FORMAT_ARGB32,
                                          onto.width, onto.height, onto.width * int(sizeof(Pixel)));
  cairo_t* cairo = cairo_create(surface);
  const RsvgRectangle all{0, 0, double(onto.width), double(onto.height)};
  const bool drawn = rsvg_handle_render_document(svg, cairo, &all, nullptr);
  cairo_destroy(cairo);
  cairo_surface_destroy(surface);
  g_object_unref(svg);
  if (!drawn) throw std::runtime_error("can't draw " + body);
}

void paintChildren(xml_node drawing, const cairo_matrix_t& place, Picture& onto);

void paintLayer(xml_node layer, const cairo_matrix_t& outer, Picture& onto) {
  const auto at = numbers(layer, "at", {0, 0}), scale = numbers(layer, "scale", {1});
  cairo_matrix_t place = outer;
  cairo_matrix_translate(&place, at.at(0), at.at(1));
  cairo_matrix_rotate(&place, layer.attribute("turn").as_double() * M_PI / 180);
  cairo_matrix_scale(&place, scale.front(), scale.back());

  Picture own(onto.width, onto.height);
  if (layer.name() != std::string_view("layer")) {
    const bool glyph = layer.name() == std::string_view("glyph");
    const Icon icon = findIcon(glyph ? "game-icons" : "fluent-emoji-flat", layer.attribute("name").value());
    const double k = layer.attribute("size").as_double(icon.size) / icon.size;
    cairo_matrix_scale(&place, k, k);
    cairo_matrix_translate(&place, -icon.size / 2, -icon.size / 2);
    std::string body;
    const std::string fill = writePaint(layer.attribute("fill").as_string("#1B1836"), body);
    body += icon.body;
    replaceAll(body, "currentColor", fill);
    std::istringstream swaps(layer.attribute("swap").value());  // "#F92F60 #E4EAF5 …": this colour becomes that
    for (std::string from, to; swaps >> from >> to;) replaceAll(body, from, to);
    rasterise(body, place, own);
  }
  paintChildren(layer, place, own);

  if (const std::string_view name = layer.attribute("grade").value(); !name.empty()) {
    const Grade grade = findGrade(name);
    if (!grade) throw std::runtime_error("no grade: " + std::string(name));
    recolour(own, grade);
  }
  const float unit = float(std::sqrt(std::abs(outer.xx * outer.yy - outer.xy * outer.yx)));
  grow(own, edgesOf(layer, unit));
  eat(own, layer.attribute("eaten").as_float(), layer.attribute("grain").as_float(16) * unit);
  if (layer.attribute("light").as_bool()) shine(own);
  lay(own, onto, 0, 0, layer.attribute("alpha").as_float(1));
}

void paintChildren(xml_node drawing, const cairo_matrix_t& place, Picture& onto) {
  std::string plain;
  auto flush = [&] {
    if (!plain.empty()) rasterise(plain, place, onto);
    plain.clear();
  };
  for (xml_node child : drawing.children())
    if (isSvg(child)) {
      writeSvg(child, plain);
    } else if (isLayer(child)) {
      flush();
      paintLayer(child, place, onto);
    } else {
      throw std::runtime_error(fmt::format("<{}> can't hold icons or layers with edges; use <layer>", child.name()));
    }
  flush();
}

}  // namespace

void setIconFolder(std::filesystem::path folder) { iconFolder = std::move(folder); }

Picture paint(xml_node drawing, int width, int height) {
  Picture large(width * 2, height * 2);
  cairo_matrix_t place;
  cairo_matrix_init_scale(&place, 2, 2);
  paintChildren(drawing, place, large);
  return half(large);
}

}  // namespace art
