/*
 * Packs sprites into one page and writes down where each went. pack() first chooses the box to
 * keep of each sprite, then place() finds a page and fills in the positions, and only then are the
 * pixels copied. The id of a rectangle is the index of its sprite and ties these steps together.
 */
#include "tools/art/atlas.h"

#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#include <stb/stb_rect_pack.h>

#include <sstream>
#include <stdexcept>

namespace art {

namespace {

// Each rectangle has its gap at the left and the top: a sprite 20 wide takes 24 and begins 4
// pixels in.
constexpr int gap = 4;

bool sliced(const Sprite& sprite) { return sprite.border != std::array<int, 4>{}; }

// The smallest page that holds everything, with sides of powers of two; wide pages come before high ones.
Box place(std::vector<stbrp_rect>& rects) {
  // Tries 64 x 32, 64 x 64, 128 x 64 and so on up to 4096 x 4096. A failed try does no harm, as
  // the next one places all rectangles anew.
  for (int size = 64; size <= 4096; size *= 2)
    for (const Box page : {Box{0, 0, size, size / 2}, Box{0, 0, size, size}}) {
      // With a node for each column the packer needn't round widths up.
      std::vector<stbrp_node> nodes(size_t(page.width));
      stbrp_context context;
      // The page is offered smaller by one gap, which keeps the right and lower edges free as
      // well.
      stbrp_init_target(&context, page.width - gap, page.height - gap, nodes.data(), int(nodes.size()));
      if (stbrp_pack_rects(&context, rects.data(), int(rects.size()))) return page;
    }
  throw std::runtime_error("the sprites don't fit on one page");
}

// Each pixel of the ring around the box takes the nearest pixel inside, so corners repeat corners.
// The ring is one pixel wide and fits into the gap.
void repeatEdges(Picture& page, Box box) {
  for (int y = box.y - 1; y <= box.y + box.height; ++y)
    for (int x = box.x - 1; x <= box.x + box.width; ++x)
      page.at(x, y) =
          page.at(std::clamp(x, box.x, box.x + box.width - 1), std::clamp(y, box.y, box.y + box.height - 1));
}

}  // namespace

Atlas pack(const std::vector<Sprite>& sprites) {
  std::vector<Box> kept;
  std::vector<stbrp_rect> rects;
  for (const Sprite& sprite : sprites) {
    const Picture& p = sprite.picture;
    const Box box = sliced(sprite) ? Box{0, 0, p.width, p.height} : content(p);
    kept.push_back(box);
    rects.push_back({int(rects.size()), box.width + gap, box.height + gap, 0, 0, 0});
  }
  const Box page = place(rects);

  Atlas atlas{Picture(page.width, page.height), {}};
  std::ostringstream list;
  list << page.width << ' ' << page.height << '\n';
  for (const stbrp_rect& rect : rects) {
    const Sprite& sprite = sprites[size_t(rect.id)];
    const Box from = kept[size_t(rect.id)];
    const Box to{rect.x + gap, rect.y + gap, from.width, from.height};
    lay(cut(sprite.picture, from), atlas.page, to.x, to.y);
    if (sliced(sprite)) repeatEdges(atlas.page, to);
    list << sprite.name;
    // Place on the page, then the corner of the kept box and the whole size, so that a reader can
    // put the cut margins back.
    for (int v : {to.x, to.y, to.width, to.height, from.x, from.y, sprite.picture.width, sprite.picture.height})
      list << ' ' << v;
    for (int v : sprite.border) list << ' ' << v;
    list << ' ' << sprite.pivot[0] << ' ' << sprite.pivot[1] << '\n';
  }
  atlas.list = list.str();
  return atlas;
}

}  // namespace art
