// Instanced drawing for crowds: draws thousands of similar things at once, in order, from plain records.
//
//   Batch monsters("sheet", sheets);
//   onPicture += …;                 // in the callback, with what the camera sees:
//     monsters.draw(seen);
//
// Batches are drawn in the order of these calls. If the records' y increases, a batch may be drawn in parts: an object
// in the arena is drawn before the first record above it.
#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/maths.h"
#include "engine/render/program.h"

namespace engine {

struct Instance {  // one monster, bullet, pickup or glyph
  vec3 at{0};
  float angle = 0;            // degrees about the vertical axis
  vec2 size{1, 1};            // factors for the size of the sheet; negative ones mirror
  float sheet = 0;            // index in the batch
  float first = 0, last = 0;  // frames
  float current = -1;         // "_CurrentIndex": −1 plays the frames by itself, −1.3 starts three tenths later
  float glow = 0, beat = 0;
  Colour colour;
};

// Sorts by height, rounded to 4,096 steps between the lowest and the highest. Equal ones keep their order.
void sortByHeight(std::vector<Instance>& instances);

class Batch {
 public:
  // "sheet" plays frames, "cell" shows single ones. The pages of all sheets must have the same size.
  Batch(std::string_view material, std::span<const std::string> sheets);
  ~Batch();
  void add(std::string sheet) { sheets_.push_back(std::move(sheet)); }  // the next picture loads it
  void draw(std::span<const Instance> instances);  // keep the records unchanged until the picture is drawn

  // For the renderer.
  void send(std::span<const Instance> instances);
  void drawSent(const Lens& lens, size_t from, size_t to) const;

 private:
  struct Card;
  bool cells_;
  std::vector<std::string> sheets_;
  std::unique_ptr<Card> card_;  // created for the first picture
};

}  // namespace engine
