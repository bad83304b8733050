/*
 * Walks a drawing's elements in document order and turns them into pixels. Plain SVG is gathered
 * as text and rasterised straight onto the current canvas. A layer with effects is painted
 * recursively on an empty canvas of the same size, processed there and laid on its parent's
 * canvas. The pending text has to be flushed before such a layer, or the stacking order would
 * change. Place goes down the recursion and gathers the transforms of all layers so far.
 */
#include "tools/art/paint/painter.h"

#include <cairo.h>
#include <fmt/format.h>
#include <librsvg/rsvg.h>

#include <sstream>
#include <stdexcept>

#include "tools/art/paint/svg.h"

namespace art {

using pugi::xml_node;

namespace {

// The position of a drawing: an SVG transform, and the resulting size of one unit.
struct Place {
  // Outermost transform first: SVG applies the rightmost one first, so an inner layer appends its
  // own.
  std::string transform;
  // Needed for lengths that librsvg doesn't scale, namely edge widths and the grain of holes.
  float unit = 1;
};

engine::Colour colourOf(const std::string& text) {
  const auto colour = engine::parseColour(text);
  if (!colour) throw std::runtime_error("no colour: " + text);
  return *colour;
}

// "#FFF6E0 5, #1B1836 8.5": colours, and how far each extends from the drawing.
std::vector<Edge> edgesOf(xml_node layer, float scale) {
  // Without the attribute the list is empty, so there are no edges. At scale 2, "#FFF6E0 5" gives
  // a width of 10 pixels.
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

// band="0.5 0.75 0.088": rejects a drawing that is darker, lighter or more colourful than allowed in its place.
void checkBand(xml_node drawing, const Picture& picture) {
  std::istringstream words(drawing.attribute("band").value());
  Band allowed;
  // With fewer than three numbers there is no check.
  if (!(words >> allowed.darkest >> allowed.lightest >> allowed.chroma)) return;
  // Counts opaque pixels only. Without any, all three values are 0, which fails a band whose
  // darkest is above 0.
  const Band found = measure(picture);
  if (found.darkest < allowed.darkest || found.lightest > allowed.lightest || found.chroma > allowed.chroma)
    throw std::runtime_error(fmt::format("lightness {:.2f} to {:.2f}, chroma {:.3f}: outside its band, {}",
                                         found.darkest, found.lightest, found.chroma,
                                         drawing.attribute("band").value()));
}

// Adds a margin on every side, clipped to the picture. With x 3, width 20 and a margin of 12, left
// is 0 and the width 35, if the picture is that wide.
Box grown(Box box, int by, const Picture& within) {
  const int left = std::max(0, box.x - by), top = std::max(0, box.y - by);
  return {left, top, std::min(within.width, box.x + box.width + by) - left,
          std::min(within.height, box.y + box.height + by) - top};
}

void rasterise(const std::string& body, const Place& place, Picture& onto) {
  const std::string text = fmt::format(
      R"(<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="{}" height="{}">)"
      R"(<g transform="{}">{}</g></svg>)",
      onto.width, onto.height, place.transform, body);
  GError* fault = nullptr;
  RsvgHandle* svg = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &fault);
  if (!svg) {
    // Copied first, because freeing the error also frees its message.
    const std::string why = fault->message;
    g_error_free(fault);
    throw std::runtime_error(why + " in " + body);
  }
  // Cairo draws directly into the picture's own memory, over what is there, so the pixels mustn't
  // be reallocated before the surface is destroyed.
  cairo_surface_t* surface =
      cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(onto.pixels.data()), CAIRO_FORMAT_ARGB32,
                                          onto.width, onto.height, onto.width * int(sizeof(Pixel)));
  cairo_t* cairo = cairo_create(surface);
  const RsvgRectangle all{0, 0, double(onto.width), double(onto.height)};
  // The result is kept until everything is released, and only then can it throw.
  const bool drawn = rsvg_handle_render_document(svg, cairo, &all, nullptr);
  cairo_destroy(cairo);
  cairo_surface_destroy(surface);
  g_object_unref(svg);
  if (!drawn) throw std::runtime_error("can't draw " + body);
}

void paintInside(xml_node drawing, const Place& place, Picture& onto);

void paintLayer(xml_node layer, const Place& outer, Picture& onto) {
  Picture all(onto.width, onto.height);
  paintInside(layer, {outer.transform + " " + transformOf(layer), outer.unit * scaleOf(layer)}, all);
  // Uses the outer unit, so a layer's own scale doesn't widen its edges.
  const std::vector<Edge> edges = edgesOf(layer, outer.unit);
  float reach = 0;
  // The 2 leaves room for the soft rim, which ends half a pixel beyond the width, and for rounding
  // down.
  for (const Edge& edge : edges) reach = std::max(reach, edge.width + 2);
  const Box box = grown(content(all), int(reach), onto);  // most layers are small, so only this part is processed
  Picture own = cut(all, box);

  if (const std::string_view name = layer.attribute("grade").value(); !name.empty()) {
    const Grade grade = findGrade(name);
    if (!grade) throw std::runtime_error("no grade: " + std::string(name));
    recolour(own, grade);
  }
  // The order matters from here: the band is checked after the grade but before edges are added,
  // holes go through the edges too, and light comes last because it clears the alpha that edges
  // grow from.
  checkBand(layer, own);
  grow(own, edges);
  // The box's position keeps the holes fixed to the canvas, however the layer was cropped.
  eat(own, layer.attribute("eaten").as_float(), layer.attribute("grain").as_float(16) * outer.unit, box.x, box.y);
  if (layer.attribute("light").as_bool()) shine(own);
  lay(own, onto, box.x, box.y, layer.attribute("alpha").as_float(1));
}

// Consecutive plain SVG elements are rasterised together; layers are painted between them.
void paintInside(xml_node drawing, const Place& place, Picture& onto) {
  // The icon's own body comes first, so the children lie on it.
  std::string plain;
  writeIcon(drawing, plain);
  auto flush = [&] {
    if (!plain.empty()) rasterise(plain, place, onto);
    plain.clear();
  };
  // Layers without effects count as SVG too and join the text of their neighbours.
  for (xml_node child : drawing.children())
    if (isSvg(child)) {
      writeSvg(child, plain);
    } else if (isLayer(child)) {
      flush();
      paintLayer(child, place, onto);
    } else {
      throw std::runtime_error(fmt::format("<{}> can't hold layers with edges or grades; use <layer>", child.name()));
    }
  flush();
}

}  // namespace

Picture paint(xml_node drawing, int width, int height) {
  // 1920 x 1080 is above 1048576 pixels and painted at its own size; 512 x 512 is painted at 1024
  // x 1024 and halved.
  const bool large = width * height > 1 << 20;  // large ones look smooth anyway, and this saves memory
  const int scale = large ? 1 : 2;
  Picture picture(width * scale, height * scale);
  paintInside(drawing, {fmt::format("scale({})", scale), float(scale)}, picture);
  checkBand(drawing, picture);
  return large ? picture : half(picture);
}

}  // namespace art
