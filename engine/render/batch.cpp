/*
 * Draws crowds with one instanced call for a range of records, each of which the vertex shader
 * turns into a quad. Batch::draw() just queues the records in the arena; send() puts them on the
 * graphics card and drawSent() then draws parts of them, so send() must come first. The card's
 * side lives in a Card: an array texture with a page in each layer, a float texture with facts
 * about each sheet, and the record buffer. A Card has a fixed number of layers, so added sheets
 * lead to a new one that takes over the old pages.
 */
#include "engine/render/batch.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <glm/common.hpp>
#include <numeric>

#include "engine/app/frame.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/ecs/parallel.h"
#include "engine/render/arena.h"

namespace engine {

namespace {

// Data about the sheets for the shader: a row of a texture for each.
struct Facts {
  // The shader reads this struct as texels of four floats, so order and sizes must match it: grid,
  // frames and rate are texel 0, size and pivot texel 1, and filled starts at texel 2.
  vec2 grid{1};  // columns, rows
  float frames = 1, rate = 0;
  vec2 size{0}, pivot{0};  // size 0: a missing sheet, which is invisible
  // The used part of each frame, from the lower left. Frames have wide margins, and drawing them would cost time.
  std::array<vec4, 64> filled{};
};
// 2 texels and 64 boxes make 66.
constexpr int FactsWidth = sizeof(Facts) / sizeof(vec4);

// Turns each record into a quad.
constexpr std::string_view corners = R"(
uniform vec4 lens;
uniform sampler2D facts;
uniform float time;
uniform bool cells;
layout(location = 0) in vec4 atAngle;
layout(location = 1) in vec4 sizeSheetFirst;
layout(location = 2) in vec4 lastCurrentLight;
layout(location = 3) in vec4 colour;
out vec3 place;
flat out vec4 tint;
flat out vec3 light;
void main() {
  int sheet = int(sizeSheetFirst.z);
  vec4 grid = texelFetch(facts, ivec2(0, sheet), 0), shape = texelFetch(facts, ivec2(1, sheet), 0);
  float first = sizeSheetFirst.w, count = max(lastCurrentLight.x - first, 0.0) + 1.0, current = lastCurrentLight.y;
  float done = current < 0.0 ? fract(time * grid.w / count - 1.0 - current) : 1.0 - current;
  float frame = cells ? floor(current) : first + min(floor(done * count), count - 1.0);
  vec4 filled = texelFetch(facts, ivec2(2 + int(frame), sheet), 0);
  vec2 corner = mix(filled.xy, filled.zw, vec2(gl_VertexID & 1, gl_VertexID >> 1));

  vec2 from = (corner - shape.zw) * shape.xy * sizeSheetFirst.xy;
  float turn = radians(atAngle.w), c = cos(turn), s = sin(turn);
  vec2 at = atAngle.xz + vec2(from.x * c + from.y * s, from.y * c - from.x * s);
  gl_Position = vec4(at * lens.xy + lens.zw, 0.0, 1.0);

  vec2 cell = vec2(mod(frame, grid.x), floor(frame / grid.x));
  place = vec3((cell + vec2(corner.x, 1.0 - corner.y)) / grid.xy, float(sheet));
  tint = vec4(colour.rgb * colour.a, colour.a);
  light = (lastCurrentLight.z + vec3(lastCurrentLight.w, 0.0, 0.0)) * colour.a;
}
)";

// The light is multiplied by the texel's alpha, so transparent places stay dark, and it adds
// nothing to the alpha of the result.
constexpr std::string_view pixels = R"(
uniform sampler2DArray frames;
in vec3 place;
flat in vec4 tint;
flat in vec3 light;
out vec4 colour;
void main() {
  vec4 texel = texture(frames, place);
  colour = texel * tint + vec4(light * texel.a, 0.0);
}
)";

// Finds the box around the non-zero pixels of each frame, as shares of the cell. Rows of the page
// count downwards but boxes upwards: in a cell of 4 × 4, a single pixel at x = 1 in the top row
// gives 0.25, 0.75 to 0.5, 1.
void trim(Facts& facts, ivec2 size, const std::vector<uint32_t>& page) {
  const ivec2 grid = facts.grid, cell = size / grid;
  for (int frame = 0; frame < std::min(int(facts.frames), int(facts.filled.size())); ++frame) {
    const ivec2 corner = cell * ivec2(frame % grid.x, frame / grid.x);
    // The box starts inside out, so the first pixel found sets all its sides.
    ivec2 from = cell, to{0};
    for (int y = 0; y < cell.y; ++y) {
      for (int x = 0; x < cell.x; ++x) {
        const uint32_t pixel = page[size_t((corner.y + y) * size.x + corner.x + x)];
        if (pixel != 0) from = glm::min(from, ivec2(x, cell.y - 1 - y)), to = glm::max(to, ivec2(x + 1, cell.y - y));
      }
    }
    // An empty frame keeps its zero box, whose four corners coincide, so nothing is drawn for it.
    if (to.x > 0) facts.filled[size_t(frame)] = vec4(from, to) / vec4(cell, cell);
  }
}

struct Crowds {
  Program program{corners, pixels};
  int facts = program.uniform("facts"), time = program.uniform("time"), cells = program.uniform("cells");
};

}  // namespace

// Owns its OpenGL objects and deletes them at its end, so it must not be copied.
struct Batch::Card {
  bool cells = false;
  uint32_t frames = 0, facts = 0, layout = 0, records = 0;
  // One for each name the card was made with, even if its page is missing; send() compares this
  // number with the batch's sheets.
  std::vector<Facts> known;
  // Zero until a page has been read, which also means that the array texture has no storage yet.
  ivec2 size{0};  // of all pages

  Card(bool showsCells, std::span<const std::string> names, const Card* before);
  ~Card() {
    glDeleteTextures(1, &frames);
    glDeleteTextures(1, &facts);
    glDeleteVertexArrays(1, &layout);
    glDeleteBuffers(1, &records);
  }
  void reserve(size_t pages);
  void copy(const Card& before);
  void send(std::span<const Instance> instances) const;
  void draw(const Lens& lens, size_t from, size_t to) const;
};

// Works on the array texture that is bound. Such storage can't be resized, so this may happen once
// for each texture.
void Batch::Card::reserve(size_t pages) {
  glTexStorage3D(GL_TEXTURE_2D_ARRAY, 2, GL_RGBA8, size.x, size.y, int(pages));
}

// On the graphics card: reading the files again would take several frames.
void Batch::Card::copy(const Card& before) {
  int current = 0;
  uint32_t source = 0;
  // Drawing may be under way into another framebuffer, so the binding is put back at the end.
  glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &current);
  glGenFramebuffers(1, &source);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, source);
  for (int i = 0; i < int(before.known.size()); ++i) {
    // Copies the full-size level alone, into the texture that the constructor has bound; the
    // smaller level is made there afterwards.
    glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, before.frames, 0, i);
    glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, 0, 0, i, 0, 0, size.x, size.y);
  }
  glBindFramebuffer(GL_READ_FRAMEBUFFER, uint32_t(current));
  glDeleteFramebuffers(1, &source);
}

Batch::Card::Card(bool showsCells, std::span<const std::string> names, const Card* before) : cells(showsCells) {
  glGenVertexArrays(1, &layout);
  glGenBuffers(1, &records);
  glGenTextures(1, &frames);
  glGenTextures(1, &facts);
  glBindTexture(GL_TEXTURE_2D_ARRAY, frames);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  if (before && before->size != ivec2(0)) {
    known = before->known;
    size = before->size;
    reserve(names.size());
    copy(*before);
  }
  // Sheets below this index came with the old card. Those that failed then stay invisible and
  // aren't tried again.
  const size_t old = known.size();
  known.resize(names.size());
  std::vector<Asset<Sheet>> sheets(names.size());
  for (size_t i = old; i < names.size(); ++i) sheets[i] = load<Sheet>(names[i]);
  std::vector<Asset<Pixels>> pages(names.size());
  // Each task writes its own element, so no lock is needed, and the OpenGL calls stay on this
  // thread. Sheets that are already copied have no entry here and are skipped.
  ecs::inParallel(int(names.size()), [&](int i) {
    if (const auto& sheet = sheets[size_t(i)]) guarded([&] { pages[size_t(i)] = readPixels(sheet->page); });
  });

  for (size_t i = old; i < names.size(); ++i) {
    if (!pages[i]) {
      reportOnce(Severity::Warning, "there is no sheet " + names[i]);
      continue;
    }
    // The first page that could be read sets the size for all others; a page that differs is left
    // out, and its facts keep size 0.
    if (size == ivec2(0)) {
      size = pages[i]->size;
      reserve(names.size());
    }
    if (pages[i]->size != size) {
      reportOnce(Severity::Warning, names[i] + " is of another size than its crowd");
      continue;
    }
    const std::vector<uint32_t> page = pages[i]->colours();
    glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, 0, 0, int(i), size.x, size.y, 1, GL_RGBA, GL_UNSIGNED_BYTE, page.data());
    const Sheet& sheet = *sheets[i];
    known[i] = {sheet.grid, float(sheet.frames), sheet.rate, sheet.size, sheet.pivot};
    trim(known[i], size, page);
  }
  // Must follow all uploads and copies, as it computes the smaller level from the full-size one.
  if (size != ivec2(0)) glGenerateMipmap(GL_TEXTURE_2D_ARRAY);
  glBindTexture(GL_TEXTURE_2D, facts);
  // Float textures can't be filtered in plain OpenGL ES 3, and the default filter would expect
  // smaller levels that don't exist here.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, FactsWidth, int(known.size()), 0, GL_RGBA, GL_FLOAT, known.data());
}

void Batch::Card::send(std::span<const Instance> instances) const {
  glBindBuffer(GL_ARRAY_BUFFER, records);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(instances.size_bytes()), instances.data(), GL_STREAM_DRAW);
}

void Batch::Card::draw(const Lens& lens, size_t from, size_t to) const {
  static const Crowds way;
  way.program.use(lens);
  glUniform1i(way.facts, 1);
  // Wrapped after an hour: near 3600 a float still resolves about a quarter of a millisecond, but
  // it gets coarser as time grows.
  glUniform1f(way.time, float(std::fmod(now().time, 3600)));
  glUniform1i(way.cells, cells);
  glBindVertexArray(layout);
  glBindBuffer(GL_ARRAY_BUFFER, records);
  for (uint32_t i = 0; i < 4; ++i) {
    glEnableVertexAttribArray(i);
    // The attributes advance once for each quad, not for each vertex; gl_VertexID tells the four
    // corners apart.
    glVertexAttribDivisor(i, 1);
    // OpenGL ES 3 can't start at a later instance, so the pointers are moved instead. With records
    // of 64 bytes and from = 10, attribute 2 starts at byte 672.
    glVertexAttribPointer(i, 4, GL_FLOAT, false, sizeof(Instance),
                          reinterpret_cast<void*>(from * sizeof(Instance) + i * sizeof(vec4)));
  }
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, facts);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D_ARRAY, frames);
  glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, GLsizei(to - from));
}

// A counting sort: it takes linear time, and it keeps the order of equals because records are
// placed in their old order. The buffer is shared between calls, so two threads mustn't sort at
// once.
void sortByHeight(std::vector<Instance>& instances) {
  constexpr size_t Steps = 4096;
  if (instances.empty()) return;
  float low = INFINITY, high = -INFINITY;
  for (const Instance& one : instances) low = std::min(low, one.at.y), high = std::max(high, one.at.y);
  // If all are at one height, the scale is 0 and everything falls into step 0, which leaves the
  // order as it was.
  const float last = Steps - 1, scale = high > low ? last / (high - low) : 0;
  const auto stepOf = [&](const Instance& one) {
    return size_t(std::min(last, std::max(0.f, (one.at.y - low) * scale)));  // 0 for NaN
  };

  // Counts are stored one place further on, so that the sums give the start of each step. Records
  // in steps 0, 2, 0 give the sums 0, 2, 2, 3: step 0 starts at 0 and step 2 at 2.
  std::array<size_t, Steps + 1> starts{};
  for (const Instance& one : instances) ++starts[stepOf(one) + 1];
  std::partial_sum(starts.begin(), starts.end(), starts.begin());
  static std::vector<Instance> sorted;
  sorted.resize(instances.size());
  for (const Instance& one : instances) sorted[starts[stepOf(one)]++] = one;
  std::swap(instances, sorted);
}

Batch::Batch(std::string_view material, std::span<const std::string> sheets)
    : cells_(material == "cell"), sheets_(sheets.begin(), sheets.end()) {}

// Defined here because Card must be complete where it is deleted.
Batch::~Batch() = default;

// Keeps a pointer to this batch as well, so the batch must outlive the picture.
void Batch::draw(std::span<const Instance> instances) {
  if (!instances.empty()) arena().crowds.push_back({this, instances});
}

// Sheets can only be appended, so comparing the numbers is enough to notice new ones. The old card
// lives until the new one has copied its pages.
void Batch::send(std::span<const Instance> instances) {
  const bool grown = card_ && card_->known.size() < sheets_.size();
  if (!card_ || grown) card_ = std::make_unique<Card>(cells_, sheets_, card_.get());
  card_->send(instances);
}

void Batch::drawSent(const Lens& lens, size_t from, size_t to) const { card_->draw(lens, from, to); }

}  // namespace engine
