#include "engine/render/texture.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/base/added_content.h"
#include "engine/base/files.h"
#include "engine/base/log.h"

namespace engine {

namespace {

struct Known {
  std::weak_ptr<const void> source;
  std::unique_ptr<Texture> texture;
};
std::unordered_map<const void*, Known>& known = *new std::unordered_map<const void*, Known>;  // the driver may go first

const Texture& find(const Asset<void>& source, const std::function<Asset<Pixels>()>& read) {
  Known& place = known[source.get()];
  if (place.source.lock() != source) {  // new, or another that stands where a freed one was
    place = {source, std::make_unique<Texture>(read())};
  }
  return *place.texture;
}

Asset<Pixels> onePixel(uint8_t value) { return std::make_shared<Pixels>(Pixels{{1, 1}, {value, value, value, value}}); }

// Whoever has the page on his card needs it nowhere else.
Asset<Pixels> takePage(const std::filesystem::path& file) {
  const auto added = std::ranges::find_if(addedContent(), [&](const auto& each) { return each.second == file; });
  const bool isAdded = added != addedContent().end();
  const std::string name =
      (isAdded ? std::filesystem::path(added->first) : file.lexically_relative(contentFolder())).replace_extension();
  Asset<Pixels> pixels = load<Pixels>(name);
  assetKind<Pixels>().known.erase(name);
  if (pixels && pixels->rgba.empty()) return takePage(file);  // somebody shows it as a whole, and the card has it
  if (pixels) return pixels;
  reportOnce(Severity::Warning, "there is no picture " + name);
  return onePixel(0);
}

// Decoding a page takes longer than a frame. Workers do it as soon as its atlas is known, usually on the loading
// screen.
void decodeAhead(float) {
  static std::unordered_set<std::string> seen;
  if (started().headless) return;
  for (const auto& [name, state] : assetKind<Atlas>().known) {
    if (state->done && state->asset && seen.insert(name).second) loadLater<Pixels>(name);
  }
}
AT_START(fill(Step::Outside, decodeAhead));

void freeUnused(float) {
  std::erase_if(known, [](const auto& entry) { return entry.second.source.expired(); });
}
AT_START(fill(Step::Removal, freeUnused));

}  // namespace

Texture::Texture(Asset<Pixels> picture) : size_(picture->size), picture_(std::move(picture)) {}

Texture::Texture(ivec2 size)
    : size_(size), field_(size_t(size.x) * size_t(size.y)), firstStale_(0), lastStale_(size.y - 1) {}

Texture::~Texture() {
  if (name_) glDeleteTextures(1, &name_);
}

void Texture::put(ivec2 at, ivec2 size, const uint8_t* bytes) {
  for (int y = 0; y < size.y; ++y) {
    std::copy_n(bytes + y * size.x, size.x, &field_[size_t((at.y + y) * size_.x + at.x)]);
  }
  firstStale_ = std::min(firstStale_, at.y);
  lastStale_ = std::max(lastStale_, at.y + size.y - 1);
}

uint32_t Texture::sent() const {
  const bool first = !name_;
  if (first) {
    glGenTextures(1, &name_);
    glBindTexture(GL_TEXTURE_2D, name_);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, picture_ ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, picture_ ? 1 : 0);  // sprites lie four pixels apart
    glTexStorage2D(GL_TEXTURE_2D, picture_ && std::max(size_.x, size_.y) > 1 ? 2 : 1, picture_ ? GL_RGBA8 : GL_R8,
                   size_.x, size_.y);
  }
  if (picture_) {
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, size_.x, size_.y, GL_RGBA, GL_UNSIGNED_BYTE, picture_->rgba.data());
    glGenerateMipmap(GL_TEXTURE_2D);
    std::exchange(picture_->rgba, {});  // whoever shows the picture keeps the rest of it
    picture_ = nullptr;
  } else if (!field_.empty() && firstStale_ <= lastStale_) {
    glBindTexture(GL_TEXTURE_2D, name_);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, firstStale_, size_.x, lastStale_ - firstStale_ + 1, GL_RED, GL_UNSIGNED_BYTE,
                    &field_[size_t(firstStale_ * size_.x)]);
    firstStale_ = size_.y, lastStale_ = -1;
  }
  return name_;
}

const Texture& textureOf(const Asset<Atlas>& atlas) {
  return find(atlas, [&] { return takePage(atlas->page); });
}

const Texture& textureOf(const Asset<Sheet>& sheet) {
  return find(sheet, [&] { return takePage(sheet->page); });
}

const Texture& textureOf(const Asset<Pixels>& picture) {
  return find(picture, [&] { return picture; });
}

const Texture& whiteTexture() {
  static const Texture& white = *new Texture(onePixel(255));
  return white;
}

}  // namespace engine
