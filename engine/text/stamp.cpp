/*
 * Packs the distance field of a glyph into a texture the first time it is asked for, and remembers
 * its place. Pages and stamps then stay until the program ends.
 */
#include "engine/text/stamp.h"

#include <list>

#include "engine/text/field.h"

namespace engine {

namespace {

constexpr int Side = 2048;  // pixels; all graphics cards support that

class Page {  // filled row by row; each row is as high as its highest glyph
 public:
  const Texture& texture() const { return texture_; }
  std::optional<ivec2> add(const DistanceField& field) {
    if (at_.x + field.size.x > Side) at_ = {0, next_};
    // Empty if the field does not fit below; stamp() then begins a new page and never returns to
    // older ones.
    if (at_.y + field.size.y > Side) return {};
    texture_.put(at_, field.size, field.values.data());
    next_ = std::max(next_, at_.y + field.size.y);
    return std::exchange(at_, {at_.x + field.size.x, at_.y});
  }

 private:
  Texture texture_{ivec2(Side)};
  ivec2 at_{0};
  int next_ = 0;
};

Stamp stamp(const DistanceField& field) {
  if (field.size.x == 0) return {};
  // A list, because stamps point to a page's texture, which must not move when a page is added.
  static std::list<Page> pages(1);
  std::optional<ivec2> at = pages.back().add(field);
  if (!at) at = pages.emplace_back().add(field);
  const vec2 size = field.size;
  return {&pages.back().texture(), vec4(*at, size), vec4(vec2(field.from), size) / float(FieldSize)};
}

}  // namespace

const Stamp& stampOf(const Face& face, uint32_t glyph) {
  static std::unordered_map<const Face*, std::unordered_map<uint32_t, Stamp>> known;
  auto& ofFace = known[&face];
  const auto found = ofFace.find(glyph);
  return found != ofFace.end() ? found->second : ofFace.emplace(glyph, stamp(fieldOf(face, glyph))).first->second;
}

}  // namespace engine
