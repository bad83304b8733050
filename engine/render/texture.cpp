/*
 * Finds or makes the texture of an atlas, sheet or picture, and puts its pixels on the graphics
 * card only when sent() asks for them. Entries are keyed by the address of their source and vanish
 * after it is freed. There are two kinds of texture: pictures, which can leave the card and be
 * sent again, and fields of single bytes, which are changed by put() and stay.
 */
#include "engine/render/texture.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <optional>
#include <unordered_map>

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/base/added_content.h"
#include "engine/base/files.h"
#include "engine/base/log.h"

namespace engine {

namespace {

// Holds its source weakly, so that being known here doesn't keep an asset alive.
struct Known {
  std::weak_ptr<const void> source;
  std::optional<Loading<Pixels>> ahead;  // of a page: decoded before it is first shown
  Asset<Pixels> page;                    // kept afterwards
  std::unique_ptr<Texture> texture;
};
std::unordered_map<const void*, Known>& known = *new std::unordered_map<const void*, Known>;  // never destroyed
uint64_t pictures = 0;

Known& placeOf(const Asset<void>& source) {
  Known& place = known[source.get()];
  // The address alone proves nothing, as a new asset may get that of a freed one; the weak pointer
  // tells them apart. Replacing the entry also drops the old texture.
  if (place.source.lock() != source) place = {.source = source};  // new, or at the address of a freed one
  return place;
}

Asset<Pixels> onePixel(uint32_t colour) { return std::make_shared<Pixels>(ivec2(1), std::span(&colour, 1)); }

Asset<Pixels> readPage(const std::filesystem::path& file) {
  const auto added = std::ranges::find_if(addedContent(), [&](const auto& each) { return each.second == file; });
  const bool isAdded = added != addedContent().end();
  // Assets are named without their extension: added content by its key, the rest by the path below
  // the content folder.
  const std::string name =
      (isAdded ? std::filesystem::path(added->first) : file.lexically_relative(contentFolder())).replace_extension();
  if (const Asset<Pixels> page = load<Pixels>(name)) return page;
  reportOnce(Severity::Warning, "there is no picture " + name);
  return onePixel(0);
}

const Texture& textureAt(const Asset<void>& source, const std::filesystem::path& page) {
  Known& place = placeOf(source);
  // The page must be stored here, because the texture refers to it only weakly and needs it again
  // after leaving the card.
  if (!place.texture) place.page = readPage(page), place.texture = std::make_unique<Texture>(place.page);
  return *place.texture;
}

// Decoding a page takes longer than a frame. Workers do it as soon as its atlas is loaded, usually on the loading
// screen.
void decodeAhead(float) {
  if (started().headless) return;
  for (const auto& [name, state] : assetKind<Atlas>().known) {
    if (!state->done || !state->asset) continue;
    Known& place = placeOf(state->asset);
    // The page shares its name with the atlas. This runs repeatedly, so both checks are needed to
    // request it just once.
    if (!place.page && !place.ahead) place.ahead = loadLater<Pixels>(name);
  }
}
AT_START(fill(Step::Outside, decodeAhead));

void freeUnused(float) {
  std::erase_if(known, [](const auto& entry) { return entry.second.source.expired(); });
}
AT_START(fill(Step::Removal, freeUnused));

}  // namespace

Texture::Texture(const Asset<Pixels>& picture) : size_(picture->size), picture_(picture) {}

// All rows start as stale, since fresh storage on the card has no defined contents.
Texture::Texture(ivec2 size)
    : size_(size), field_(size_t(size.x) * size_t(size.y)), firstStale_(0), lastStale_(size.y - 1) {}

Texture::~Texture() {
  if (name_) glDeleteTextures(1, &name_);
}

// Expects rows without gaps, and an area within the field. Nothing reaches the card before the
// next sent().
void Texture::put(ivec2 at, ivec2 size, const uint8_t* bytes) {
  for (int y = 0; y < size.y; ++y) {
    std::copy_n(bytes + y * size.x, size.x, &field_[size_t((at.y + y) * size_.x + at.x)]);
  }
  // One range covers all changes: rows 10–14 and then 30–31 make 10–31, and those between are
  // sent, too.
  firstStale_ = std::min(firstStale_, at.y);
  lastStale_ = std::max(lastStale_, at.y + size.y - 1);
}

// Returns the name but binds the texture only if something has to be set up or uploaded, so
// callers can't rely on the binding.
uint32_t Texture::sent() const {
  shown_ = pictures;
  const bool first = !name_, isField = !field_.empty();
  if (first) {
    glGenTextures(1, &name_);
    glBindTexture(GL_TEXTURE_2D, name_);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, isField ? GL_LINEAR : GL_LINEAR_MIPMAP_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, isField ? 0 : 1);  // sprites lie four pixels apart
    // A picture of one pixel has no smaller level, and OpenGL would refuse storage for two.
    glTexStorage2D(GL_TEXTURE_2D, !isField && std::max(size_.x, size_.y) > 1 ? 2 : 1, isField ? GL_R8 : GL_RGBA8,
                   size_.x, size_.y);
  }
  if (const Asset<Pixels> picture = first ? picture_.lock() : nullptr) {
    picture->read([this](int y, std::span<const uint32_t> lines) {
      glTexSubImage2D(GL_TEXTURE_2D, 0, 0, y, size_.x, int(lines.size()) / size_.x, GL_RGBA, GL_UNSIGNED_BYTE,
                      lines.data());
    });
    glGenerateMipmap(GL_TEXTURE_2D);
  } else if (isField && firstStale_ <= lastStale_) {
    glBindTexture(GL_TEXTURE_2D, name_);
    // By default rows are taken to be padded to four bytes, so a field 30 wide would be read as if
    // it were 32.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, firstStale_, size_.x, lastStale_ - firstStale_ + 1, GL_RED, GL_UNSIGNED_BYTE,
                    &field_[size_t(firstStale_ * size_.x)]);
    // An empty range, chosen so that min and max in put() yield just the new rows.
    firstStale_ = size_.y, lastStale_ = -1;
  }
  return name_;
}

// Fields stay, because sent() would upload only their stale rows. A name of 0 makes it create and
// fill a picture's texture anew.
void Texture::leaveCard(uint64_t since) const {
  if (field_.empty() && name_ && shown_ < since) glDeleteTextures(1, &name_), name_ = 0;
}

const Texture& textureOf(const Asset<Atlas>& atlas) { return textureAt(atlas, atlas->page); }
const Texture& textureOf(const Asset<Sheet>& sheet) { return textureAt(sheet, sheet->page); }

const Texture& textureOf(const Asset<Pixels>& picture) {
  Known& place = placeOf(picture);
  // Unlike in textureAt(), the picture isn't stored as the page: it is the source itself, and the
  // entry would keep it from ever expiring.
  if (!place.texture) place.texture = std::make_unique<Texture>(picture);
  return *place.texture;
}

const Texture& whiteTexture() {
  // The pixel is kept for good because the texture holds it weakly. As neither is in `known`,
  // tidyCard() passes them by.
  static const Asset<Pixels>& pixel = *new Asset<Pixels>(onePixel(0xffffffff));
  static const Texture& white = *new Texture(pixel);
  return white;
}

void tidyCard() {
  constexpr uint64_t patience = 300;  // pictures, so five to ten seconds
  // Returning early also keeps the unsigned difference below from wrapping. At count 301, only
  // textures last used at count 0 leave.
  if (++pictures <= patience) return;
  for (const auto& [source, place] : known) {
    if (place.texture) place.texture->leaveCard(pictures - patience);
  }
}

}  // namespace engine
