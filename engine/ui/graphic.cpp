#include "engine/ui/graphic.h"

#include "engine/base/log.h"

namespace engine {

namespace {

const bool known = registerComponent<Image>("image") && registerComponent<Area>("area") &&
                   registerComponent<Group>("group") && registerComponent<Mask>("mask");

}  // namespace

void Graphic::describe(Fields<Graphic>& f) {
  f.value("colour", &Graphic::colour).value("touch", &Graphic::touch).value("material", &Graphic::material_);
}

bool readValue(std::string_view text, Image::Mode& mode) {
  return readName(text, mode, {"simple", "sliced", "tiled", "filled", "filled-sliced"});
}
bool readValue(std::string_view text, Image::From& from) {
  return readName(text, from, {"left", "right", "bottom", "top"});
}

bool readValue(std::string_view atlasAndName, Image::Source& source) {
  const size_t slash = std::min(atlasAndName.rfind('/'), atlasAndName.size());
  const std::string name(atlasAndName.substr(std::min(slash + 1, atlasAndName.size())));
  const Asset<Atlas> atlas = loadAtlas(atlasAndName.substr(0, slash));
  if (atlas && atlas->sprites.contains(name)) {
    source = {atlas, &atlas->sprites.at(name), nullptr};
    return true;
  }
  const Asset<Pixels> picture = load<Pixels>(atlasAndName);
  if (picture) source = {nullptr, nullptr, picture};
  return picture != nullptr;
}

void Image::describe(Fields<Image>& f) {
  f.also<Graphic>().value("sprite", &Image::source_).value("mode", &Image::mode);
  f.value("fill", &Image::fill).value("from", &Image::from);
}

void Image::setSprite(std::string_view atlas, std::string_view name) {
  const std::string path = std::string(atlas) + "/" + std::string(name);
  Source found;
  if (!readValue(path, found)) report(Severity::Warning, "there is no sprite " + path);
  source_ = found;
  relayout(object());
}

bool Image::setPicture(std::string_view pngOrJpeg) {
  const Asset<Pixels> picture = decodePicture(pngOrJpeg);
  if (!picture) return false;
  source_ = {nullptr, nullptr, picture};
  relayout(object());
  return true;
}

vec2 Image::nativeSize() const {
  if (source_->sprite) return source_->sprite->whole;
  return source_->picture ? vec2(source_->picture->size) : vec2(0);
}

void Image::setNativeSize() {
  object().rect()->setWidth(nativeSize().x);
  object().rect()->setHeight(nativeSize().y);
}

Wish Image::wish(int axis) const {
  if (!source_->sprite && !source_->picture) return {};
  if (mode != Mode::Sliced && mode != Mode::FilledSliced) return {0, nativeSize()[axis], -1};
  const auto border = source_->sprite ? source_->sprite->border : glm::ivec4(0);
  return {0, float(border[axis] + border[axis + 2]), -1};  // no smaller than its corners
}

}  // namespace engine
