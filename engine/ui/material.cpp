#include "engine/ui/material.h"

#include <algorithm>
#include <pugixml.hpp>
#include <stdexcept>

#include "engine/base/log.h"
#include "engine/scene/fields.h"

namespace engine {

namespace {

Asset<Material> usual(std::string_view name) {
  const auto way = std::ranges::find(ways(), name, &Way::name);
  if (way == ways().end()) return nullptr;
  auto material = std::make_shared<Material>(Material{&*way});
  for (const auto& property : way->properties) material->values.push_back(property.second);
  return material;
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

Asset<Material> read(const std::filesystem::path& file) {
  pugi::xml_document document;
  if (const auto read = document.load_file(file.c_str()); !read) throw std::runtime_error(read.description());
  const pugi::xml_node root = document.child("material");
  const Asset<Material> way = usual(root.attribute("way").value());
  if (!way) throw std::runtime_error(std::string("there is no way \"") + root.attribute("way").value() + "\"");
  auto material = std::make_shared<Material>(*way);
  for (const pugi::xml_attribute one : root.attributes()) {
    const std::string_view name = one.name(), text = one.value();
    bool fine = name == "way";
    if (name == "picture") {
      if (material->way->property("_CurrentIndex") >= 0) material->sheet = load<Sheet>(text);
      fine = material->sheet || readValue(text, material->picture);
    }
    if (name == "mask") fine = readValue(text, material->mask);
    if (const int at = material->way->property(name); at >= 0) {
      fine = std::visit([&](auto& value) { return readProperty(text, value); }, material->values[size_t(at)]);
    }
    if (!fine) throw std::runtime_error(std::string(name) + "=\"" + one.value() + "\" means nothing here");
  }
  return material;
}

const bool known = readsAssets<Material>("material", ".xml", read);

Asset<Material> find(std::string_view name) {
  if (Asset<Material> way = usual(name)) return way;
  if (Asset<Material> file = load<Material>(name)) return file;
  if (Asset<Sheet> sheet = load<Sheet>(name)) {
    auto material = std::make_shared<Material>(*usual("sheet"));
    material->values[size_t(material->way->property("_EndIndex"))] = sheet->frames - 1;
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
      {"plain", {{"_Color", Colour{}}}},
      // Frames of a sheet. From −1 down they play by themselves, "_StartIndex" to "_EndIndex" and again; from 1 to 0 is
      // progress through them.
      {"sheet",
       {{"_StartIndex", 0},
        {"_EndIndex", 0},
        {"_CurrentIndex", -1.f},
        {"_Glow", 0.f},
        {"_Beat", 0.f},
        {"_Alpha", 1.f}}},
      // One frame: the whole number below "_CurrentIndex".
      {"cell", {{"_CurrentIndex", 0.f}, {"_Color", Colour{}}, {"_FontColor", Colour{}}}},
      // A picture that repeats; all such values are scale x, y, offset x, y.
      {"ground", {{"_MainTex", vec4(1, 1, 0, 0)}}},
      // Dark outside a circle. A radius of 1 reaches the edges of what is drawn.
      {"view-mask", {{"_Radius", 1.f}, {"_SmoothMax", 0.f}, {"_Color", Colour{0, 0, 0, 1}}}},
      {"pool", {{"_Color", Colour{}}}},                // light that fades from the middle to the rim
      {"skeleton", {{"_Black", Colour{0, 0, 0, 0}}}},  // the colour is added
      {"grey", {{"_Color", Colour{}}}},
      // A hole: x min, y min, x max, y max in shares of the image.
      {"guide-mask", {{"_AreaMask", vec4(0)}}},
      // Tiles that cover everything at a radius of 0.5 and are gone at 0 and 1. The scales speed them up, row by row.
      {"tiles", {{"_Radius", 0.f}, {"_RdiusScale", std::vector<float>{}}}},
      // How far colour has spread into a grey picture, and where a gleam stands.
      {"skill-icon", {{"_RangeGray", 1.f}, {"_RangeFlow", 0.f}}},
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
