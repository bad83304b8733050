// Pictures on the graphics card. You can create and fill a texture without one: its contents are sent when it is next
// drawn, so headless runs need no driver.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/atlas.h"

namespace engine {

class Texture {
 public:
  explicit Texture(const Asset<Pixels>& picture);  // doesn't keep the picture loaded
  explicit Texture(ivec2 size);                    // one byte for each pixel, all 0: for distance fields
  ~Texture();
  Texture(const Texture&) = delete;

  ivec2 size() const { return size_; }
  void put(ivec2 at, ivec2 size, const uint8_t* bytes);  // only for the second kind; rows from the top

  uint32_t sent() const;                 // sends what has changed; returns its OpenGL name
  void leaveCard(uint64_t since) const;  // frees it if no picture since then has shown it; it is sent again when needed

 private:
  ivec2 size_;
  std::weak_ptr<const Pixels> picture_;  // of the first kind
  std::vector<uint8_t> field_;           // of the second kind
  mutable int firstStale_, lastStale_;   // rows that aren't sent yet
  mutable uint32_t name_ = 0;
  mutable uint64_t shown_ = 0;  // number of the last picture that has shown it
};

// One for each picture, as long as that is loaded. If a page can't be read, its texture is transparent.
const Texture& textureOf(const Asset<Atlas>& atlas);
const Texture& textureOf(const Asset<Sheet>& sheet);
const Texture& textureOf(const Asset<Pixels>& picture);
const Texture& whiteTexture();

void tidyCard();  // before each picture: frees textures that the last few hundred pictures haven't shown

}  // namespace engine
