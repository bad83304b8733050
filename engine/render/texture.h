// Pictures on the graphics card. A texture can be made and written to without one: what it holds is sent when it is
// next drawn, so a headless run never needs a driver.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/atlas.h"

namespace engine {

class Texture {
 public:
  explicit Texture(const Asset<Pixels>& picture);  // which somebody else keeps
  explicit Texture(ivec2 size);                    // one byte a pixel, all 0: for the distance fields of glyphs
  ~Texture();
  Texture(const Texture&) = delete;

  ivec2 size() const { return size_; }
  void put(ivec2 at, ivec2 size, const uint8_t* bytes);  // into one of the second kind; rows from the top

  uint32_t sent() const;                 // its name in OpenGL
  void leaveCard(uint64_t since) const;  // if no picture has shown it since that one; it returns when one does

 private:
  ivec2 size_;
  std::weak_ptr<const Pixels> picture_;  // of the first kind
  std::vector<uint8_t> field_;           // of the second
  mutable int firstStale_, lastStale_;   // rows that are not sent yet
  mutable uint32_t name_ = 0;
  mutable uint64_t shown_ = 0;  // by the last picture with that number
};

// One for each picture, as long as that is loaded. A page that can't be read leaves a gap.
const Texture& textureOf(const Asset<Atlas>& atlas);
const Texture& textureOf(const Asset<Sheet>& sheet);
const Texture& textureOf(const Asset<Pixels>& picture);
const Texture& whiteTexture();

void tidyCard();  // before each picture: the card gives up what none of the last few hundred has shown

}  // namespace engine
