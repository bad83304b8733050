#include "engine/ui/material.h"

#include <algorithm>
#include <pugixml.hpp>
#include <stdexcept>

#include "engine/base/log.h"
#include "engine/scene/fields.h"

namespace engine {

namespace {

Asset<Material> usual(std::string_view name) {  // shared, so that things with the same material are drawn in one go
  static const std::vector<Asset<Material>> known = [] {
    std::vector<Asset<Material>> made;
    for (const Way& way : ways()) {
      Material material{&way};
      for (const auto& property : way.properties) material.values.push_back(property.second);
      made.push_back(std::make_shared<Material>(std::move(material)));
    }
    return made;
  }();
  const auto way = std::ranges::find(ways(), name, &Way::name);
  return way == ways().end() ? nullptr : known[size_t(way - ways().begin())];
}

template <class T>
bool readProperty(std::string_view text, T& value) {
  return readValue(text, value);
}
bool readProperty(std::string_view text, std::vector<float>& list) {
  list.clear();
  for (std::string_view word = takeWord(text); !word.empty(); word = takeWord(text)) {
    if (!readValue(word, list.emplace_back())) return false;
  }
  return true;
}

struct Recipe {  // a file as any thread has read it; its pictures are loaded on first use
  Material material;
  std::string picture, mask;
  mutable Asset<Material> made;
};

Asset<Recipe> read(const std::filesystem::path& file) {
  pugi::xml_document document;
  if (const auto read = document.load_file(file.c_str()); !read) throw std::runtime_error(read.description());
  const pugi::xml_node root = document.child("material");
  const Asset<Material> way = usual(root.attribute("way").value());
  if (!way) throw std::runtime_error(std::string("there is no way \"") + root.attribute("way").value() + "\"");
  auto recipe = std::make_shared<Recipe>(
      Recipe{*way, root.attribute("picture").value(), root.attribute("mask").value(), nullptr});
  for (const pugi::xml_attribute one : root.attributes()) {
    const std::string_view name = one.name();
    if (name == "way" || name == "picture" || name == "mask") continue;
    const int at = way->way->property(name);
    const auto take = [&](auto& value) { return readProperty(one.value(), value); };
    if (at < 0 || !std::visit(take, recipe->material.values[size_t(at)])) {
      throw std::runtime_error(std::string(name) + "=\"" + one.value() + "\" means nothing here");
    }
  }
  return recipe;
}

AT_START(readsAssets<Recipe>("material", ".xml", read));

void loadInto(Picture& picture, const std::string& name) {
  if (!name.empty() && !readValue(name, picture)) reportOnce(Severity::Warning, "there is no picture " + name);
}

Asset<Material> make(const Recipe& recipe) {
  auto material = std::make_shared<Material>(recipe.material);
  if (material->way->property("_CurrentIndex") >= 0) material->sheet = load<Sheet>(recipe.picture);
  if (!material->sheet) loadInto(material->picture, recipe.picture);
  loadInto(material->mask, recipe.mask);
  return material;
}

Asset<Material> find(std::string_view name) {
  if (Asset<Material> way = usual(name)) return way;
  if (const Asset<Recipe> recipe = load<Recipe>(name)) {
    if (!recipe->made) recipe->made = make(*recipe);
    return recipe->made;
  }
  if (Asset<Sheet> sheet = load<Sheet>(name)) {
    auto material = std::make_shared<Material>(*usual("sheet"));
    material->sheet = std::move(sheet);
    return material;
  }
  Picture picture;
  if (!readValue(name, picture)) return nullptr;
  auto material = std::make_shared<Material>(*usual(picture.sprite ? "plain" : "ground"));
  material->picture = std::move(picture);
  return material;
}

}  // namespace

std::optional<Property> alike(const Property& value, const Property& kind) {
  if (value.index() == kind.index()) return value;
  if (const auto* whole = std::get_if<int>(&value); whole && std::holds_alternative<float>(kind)) return float(*whole);
  if (const auto* number = std::get_if<float>(&value); number && std::holds_alternative<int>(kind)) return int(*number);
  if (const auto* four = std::get_if<vec4>(&value); four && std::holds_alternative<Colour>(kind)) {
    return Colour{four->x, four->y, four->z, four->w};
  }
  return std::nullopt;
}

const std::vector<Way>& ways() {
  static const std::vector<Way> all = {
      {"plain", {}},
      // Frames of a sheet, up to the last one if "_EndIndex" is below 0. While "_CurrentIndex" is below 0 they play by
      // themselves in a loop; from 1 down to 0 it sets the progress through them.
      {"sheet", {{"_StartIndex", 0}, {"_EndIndex", -1}, {"_CurrentIndex", -1.f}, {"_Glow", 0.f}, {"_Alpha", 1.f}}},
      // One frame: "_CurrentIndex", rounded down.
      {"cell", {{"_CurrentIndex", 0.f}}},
      // A repeating picture; vec4 values like this are scale x, y, offset x, y.
      {"ground", {{"_MainTex", vec4(1, 1, 0, 0)}}},
      // Dark outside a circle. With a radius of 1 the circle reaches the edges of the image.
      {"view-mask", {{"_Radius", 1.f}, {"_SmoothMax", 0.f}, {"_Color", Colour{0, 0, 0, 1}}}},
      {"pool", {{"_Color", Colour{}}}},                // light that fades from the middle to the rim
      {"skeleton", {{"_Black", Colour{0, 0, 0, 0}}}},  // the colour is added
      {"grey", {{"_Color", Colour{}}}},
      // A hole: x min, y min, x max, y max as fractions of the image; the radius of its two large corners as a fraction
      // of the width; and the light that shines out of it.
      {"guide-mask", {{"_AreaMask", vec4(0)}, {"_Corner", 0.f}, {"_Light", Colour{0, 0, 0, 0}}}},
      // Tiles that cover everything at a radius of 0.5 and vanish at 0 and 1. The scales speed them up, row by row.
      {"tiles", {{"_Radius", 0.f}, {"_RdiusScale", std::vector<float>{}}}},
      // How far colour has spread into a grey picture, and the position of a gleam.
      {"skill-icon", {{"_RangeGray", 1.f}, {"_RangeFlow", 0.f}}},
      {"night", {}},  // a picture that repeats to both sides; dark gradients over it show no steps
      {"scroll", {{"_MainTex_ST", vec4(1, 1, 0, 0)}, {"_MaskTex_ST", vec4(1, 1, 0, 0)}}},
  };
  return all;
}

int Way::property(std::string_view wanted) const {
  const auto found = std::ranges::find(properties, wanted, &std::pair<std::string_view, Property>::first);
  return found == properties.end() ? -1 : int(found - properties.begin());
}

const Property& Material::operator[](std::string_view property) const {
  return values[size_t(way->property(property))];
}

Asset<Material> findMaterial(std::string_view name) {
  Asset<Material> found = find(name);
  if (!found) reportOnce(Severity::Warning, "there is no material " + std::string(name));
  return found;
}

bool readValue(std::string_view name, Asset<Material>& material) {
  material = findMaterial(name);
  return material != nullptr;
}

}  // namespace engine
