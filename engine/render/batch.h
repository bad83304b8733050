// Instanced drawing, for crowds: thousands of alike things from plain records, at once and in their order.
//
//   Batch monsters("sheet", sheets);
//   onPicture += …;                 // there, from the game's arrays, what the camera sees:
//     monsters.draw(seen);
//
// Batches of one picture are drawn in the order of these calls. Records with rising y may be cut: what stands in the
// arena as an object is drawn before the first record above it.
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
  vec2 size{1, 1};            // times that of the sheet; a negative one mirrors
  float sheet = 0;            // which of the batch
  float first = 0, last = 0;  // frames
  float current = -1;         // "_CurrentIndex": −1 plays them by themselves, −1.3 with a lead of three tenths
  float glow = 0, beat = 0;
  Colour colour;
};

// By height, as exactly as 4,096 steps between the lowest and the highest allow; equal ones keep their order.
void sortByHeight(std::vector<Instance>& instances);

class Batch {
 public:
  // "sheet" plays frames, "cell" shows single ones. The pages of all sheets have one size.
  Batch(std::string_view material, std::span<const std::string> sheets);
  ~Batch();
  void draw(std::span<const Instance> instances);  // which stay as they are until the picture is done

  // For the picture.
  void send(std::span<const Instance> instances);
  void drawSent(const Lens& lens, size_t from, size_t to) const;

 private:
  struct Card;
  bool cells_;
  std::vector<std::string> sheets_;
  std::unique_ptr<Card> card_;  // made for the first picture
};

}  // namespace engine
