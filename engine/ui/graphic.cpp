/*
 * Handles the look of visuals: the material with its properties and, for images, the picture and
 * the size that they ask for. A material may be shared, so set() gives the object a copy of its
 * own before it changes a value. Assigning a watched value records the change for drawing;
 * relayout() is called besides where a new picture may alter the result of wish().
 */
#include "engine/ui/graphic.h"

#include "engine/base/log.h"

namespace engine {

namespace {

AT_START(registerComponent<Image>("image") && registerComponent<Area>("area") && registerComponent<Group>("group") &&
         registerComponent<Mask>("mask"));

}  // namespace

void Visual::setMaterial(std::string_view name) { material_ = name.empty() ? nullptr : findMaterial(name); }

Property Visual::get(std::string_view property) const {
  const Asset<Material>& material = material_;
  const int at = material ? material->way->property(property) : -1;
  return at < 0 ? Property() : material->values[size_t(at)];
}

void Visual::set(std::string_view property, const Property& value) {
  const Asset<Material>& material = material_;
  const int at = material ? material->way->property(property) : -1;
  if (at < 0) {
    const std::string of = material ? "the material " + std::string(material->way->name) : "a thing without material";
    return reportOnce(Severity::Warning, of + " has no property " + std::string(property));
  }
  const Property& old = material->values[size_t(at)];
  const std::optional<Property> fitting = alike(value, old);
  if (!fitting) {
    return reportOnce(Severity::Warning, "the property " + std::string(property) + " is of another kind");
  }
  // An equal value returns before the copy, so setting the same value in every frame makes no new
  // material and records no change.
  if (*fitting == old) return;
  auto own = std::make_shared<Material>(*material);
  own->values[size_t(at)] = *fitting;
  // Replacing the pointer is what records the change. A write into the old material would alter
  // every object that shares it and leave lastChange() as it was.
  material_ = std::move(own);
}

void Graphic::describe(Fields<Graphic>& f) {
  f.value(FIELDS(Graphic, colour, touch)).value("material", &Graphic::material_);
}

bool readValue(std::string_view text, Image::Mode& mode) {
  return readName(text, mode, {"simple", "sliced", "tiled", "filled-sliced"});
}

void Image::describe(Fields<Image>& f) {
  f.also<Graphic>().value(FIELDS(Image, mode, fill, around)).value("sprite", &Image::picture_);
}

void Image::setSprite(std::string_view atlas, std::string_view name) {
  const std::string path = std::string(atlas) + "/" + std::string(name);
  Picture found;
  if (!readValue(path, found)) reportOnce(Severity::Warning, "there is no sprite " + path);
  picture_ = found;
  relayout(object());
}

bool Image::setPicture(std::string_view pngOrJpeg) {
  const Asset<Pixels> picture = decodePicture(pngOrJpeg);
  if (!picture) return false;
  picture_ = {nullptr, nullptr, picture};
  relayout(object());
  return true;
}

Wish Image::wish(int axis) const {
  if (!*picture_) return {};
  if (mode != Mode::Sliced && mode != Mode::FilledSliced) return {0, picture_->size()[axis], -1};
  const auto border = picture_->sprite ? picture_->sprite->border : glm::ivec4(0);
  // The border holds left, top, right and bottom, so axis + 2 is the opposite side: {10, 20, 30,
  // 40} gives a least width of 40 and a least height of 60.
  return {0, float(border[axis] + border[axis + 2]), -1};  // no smaller than its corners
}

}  // namespace engine
