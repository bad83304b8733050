/*
 * Lays out numbered fields in rows and points a camera at one or all of them. add counts up and
 * returns the middle where the caller can put its thing; look uses that count, so it comes after
 * the last add.
 */
#include "tools/gallery/wall.h"

#include "engine/render/brush.h"
#include "engine/render/camera.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"

namespace game {

Wall::Wall(vec2 field, int columns) : field_(field), columns_(columns) {
  Object& labels = create("Labels");
  labels.add<Canvas>().world = true;
  labels.get<Canvas>()->order = 100;
  labels.setScale(vec3(1 / PixelsPerUnit));
  labels.setEuler({90, 0, 0});
  labels_ = &labels;
}

// Numbers start at 1. With 5 columns, number 7 is in column 1 of row 1, counted from 0, and so at
// (field.x, -field.y).
vec2 Wall::middleOf(int number) const { return field_ * vec2((number - 1) % columns_, -((number - 1) / columns_)); }

vec2 Wall::add(const std::string& name) {
  constexpr float line = 0.7f;
  const vec2 middle = middleOf(++count_);
  Object& label = create(name, labels_.get());
  label.setWorldPosition({middle.x, 0, middle.y + field_.y / 2 - line});
  label.rect()->setSizeDelta(vec2(field_.x, 1.2f) * PixelsPerUnit);
  auto& text = label.add<Text>();
  text.set(std::to_string(count_) + "  " + name);
  text.fitMost = line * PixelsPerUnit;
  text.fitLeast = text.fitMost / 2;
  text.wrap = false;
  return middle;
}

void Wall::look(const std::string& number) {
  constexpr float screen = 16 / 9.f;
  // Rounds up: 11 fields in 5 columns need 3 rows.
  const int one = number.empty() ? 0 : std::stoi(number), rows = (count_ + columns_ - 1) / columns_;
  const vec2 middle = one > 0 ? middleOf(one) : field_ * vec2(columns_ - 1, 1 - rows) / 2.f;
  const vec2 size = field_ * (one > 0 ? vec2(1.1f) : vec2(columns_, rows));
  Object& eye = create("Eye");
  eye.setPosition({middle.x, 1000, middle.y});
  // The larger value wins, so that the width also fits a screen of 9 to 16.
  eye.add<Camera>().halfHeight = std::max(size.y, size.x * screen) / 2;
}

}  // namespace game
