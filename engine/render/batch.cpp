#include "engine/render/batch.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstddef>
#include <glm/common.hpp>
#include <numeric>

#include "engine/app/frame.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/render/arena.h"

namespace engine {

namespace {

constexpr size_t MostSheets = 80;

// What the card knows of a sheet.
struct Facts {
  vec2 grid{1};  // columns, rows
  float frames = 1, rate = 0;
  vec2 size{0}, pivot{0};
  vec2 from{0}, to{1};  // the part of a frame, from the lower left, outside which none of them has anything
};

// Each record becomes a quad.
constexpr std::string_view corners = R"(
uniform vec4 lens, sheets[240];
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
  int sheet = clamp(int(sizeSheetFirst.z), 0, 79);
  vec4 grid = sheets[sheet * 3], shape = sheets[sheet * 3 + 1], filled = sheets[sheet * 3 + 2];
  vec2 corner = mix(filled.xy, filled.zw, vec2(gl_VertexID & 1, gl_VertexID >> 1));
  vec2 from = (corner - shape.zw) * shape.xy * sizeSheetFirst.xy;
  float turn = radians(atAngle.w), c = cos(turn), s = sin(turn);
  vec2 at = atAngle.xz + vec2(from.x * c + from.y * s, from.y * c - from.x * s);
  gl_Position = vec4(at * lens.xy + lens.zw, 0.0, 1.0);

  float first = sizeSheetFirst.w, count = max(lastCurrentLight.x - first, 0.0) + 1.0, current = lastCurrentLight.y;
  float done = current < 0.0 ? fract(time * grid.w / count - 1.0 - current) : 1.0 - current;
  float frame = cells ? floor(current) : first + min(floor(done * count), count - 1.0);
  vec2 cell = vec2(mod(frame, grid.x), floor(frame / grid.x));
  place = vec3((cell + vec2(corner.x, 1.0 - corner.y)) / grid.xy, float(sheet));
  tint = vec4(colour.rgb * colour.a, colour.a);
  light = (lastCurrentLight.z + vec3(lastCurrentLight.w, 0.0, 0.0)) * colour.a;
}
)";

constexpr std::string_view pixels = R"(
uniform sampler2DArray pages;
in vec3 place;
flat in vec4 tint;
flat in vec3 light;
out vec4 colour;
void main() {
  vec4 texel = texture(pages, place);
  colour = texel * tint + vec4(light * texel.a, 0.0);
}
)";

// Frames have wide margins, and every pixel of them would be drawn for nothing.
void trim(Facts& facts, const Pixels& page) {
  const ivec2 cell = page.size / ivec2(facts.grid);
  ivec2 from = cell, to{0};
  for (int y = 0; y < page.size.y; ++y) {
    for (int x = 0; x < page.size.x; ++x) {
      const uint8_t* pixel = &page.rgba[size_t(y * page.size.x + x) * 4];
      if (!(pixel[0] | pixel[1] | pixel[2] | pixel[3])) continue;
      const ivec2 at{x % cell.x, cell.y - 1 - y % cell.y};
      from = glm::min(from, at), to = glm::max(to, at + 1);
    }
  }
  facts.from = vec2(from) / vec2(cell), facts.to = vec2(to) / vec2(cell);
}

struct Crowds {
  Program program{corners, pixels};
  int sheets = program.uniform("sheets"), time = program.uniform("time"), cells = program.uniform("cells");
};

}  // namespace

struct Batch::Card {
  bool cells = false;
  std::vector<Facts> sheets;
  uint32_t pages = 0, layout = 0, records = 0;

  Card(bool showsCells, std::span<const std::string> names);
  ~Card() {
    glDeleteTextures(1, &pages);
    glDeleteVertexArrays(1, &layout);
    glDeleteBuffers(1, &records);
  }
  void send(std::span<const Instance> instances) const;
  void draw(const Lens& lens, size_t from, size_t to) const;
};

Batch::Card::Card(bool showsCells, std::span<const std::string> names) : cells(showsCells) {
  glGenVertexArrays(1, &layout);
  glGenBuffers(1, &records);
  glGenTextures(1, &pages);
  glBindTexture(GL_TEXTURE_2D_ARRAY, pages);
  ivec2 size{0};
  for (const std::string& name : names) {
    const Asset<Sheet> sheet = load<Sheet>(name);
    Asset<Pixels> page;
    if (sheet) guarded([&] { page = readPixels(sheet->page); });
    if (page && size == ivec2(0)) {
      size = page->size;
      glTexStorage3D(GL_TEXTURE_2D_ARRAY, 2, GL_RGBA8, size.x, size.y, int(std::min(names.size(), MostSheets)));
    }
    const bool fits = page && page->size == size && sheets.size() < MostSheets;
    Facts& facts = sheets.emplace_back();  // whatever is of a missing one has no size
    if (fits) {
      glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, 0, 0, int(sheets.size()) - 1, size.x, size.y, 1, GL_RGBA,
                      GL_UNSIGNED_BYTE, page->rgba.data());
      facts = {sheet->grid, float(sheet->frames), sheet->rate, sheet->size, sheet->pivot};
      trim(facts, *page);
    } else {
      reportOnce(Severity::Warning, page ? name + " is of another size than its crowd" : "there is no sheet " + name);
    }
  }
  if (size == ivec2(0)) return;
  glGenerateMipmap(GL_TEXTURE_2D_ARRAY);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

void Batch::Card::send(std::span<const Instance> instances) const {
  glBindBuffer(GL_ARRAY_BUFFER, records);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(instances.size_bytes()), instances.data(), GL_STREAM_DRAW);
}

void Batch::Card::draw(const Lens& lens, size_t from, size_t to) const {
  static const Crowds way;
  way.program.use(lens);
  glUniform4fv(way.sheets, int(sheets.size() * 3), &sheets[0].grid.x);
  glUniform1f(way.time, float(std::fmod(now().time, 3600)));
  glUniform1i(way.cells, cells);
  glBindVertexArray(layout);
  glBindBuffer(GL_ARRAY_BUFFER, records);
  for (uint32_t i = 0; i < 4; ++i) {
    glEnableVertexAttribArray(i);
    glVertexAttribDivisor(i, 1);
    glVertexAttribPointer(i, 4, GL_FLOAT, false, sizeof(Instance),
                          reinterpret_cast<void*>(from * sizeof(Instance) + i * sizeof(vec4)));
  }
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D_ARRAY, pages);
  glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, GLsizei(to - from));
}

void sortByHeight(std::vector<Instance>& instances) {
  constexpr size_t Steps = 4096;
  if (instances.empty()) return;
  float low = INFINITY, high = -INFINITY;
  for (const Instance& one : instances) low = std::min(low, one.at.y), high = std::max(high, one.at.y);
  const float scale = high > low ? float(Steps - 1) / (high - low) : 0;
  const auto stepOf = [&](const Instance& one) { return size_t((one.at.y - low) * scale); };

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

Batch::~Batch() = default;

void Batch::draw(std::span<const Instance> instances) {
  if (!instances.empty()) arena().crowds.push_back({this, instances});
}

void Batch::send(std::span<const Instance> instances) {
  if (!card_) card_ = std::make_unique<Card>(cells_, sheets_);
  card_->send(instances);
}

void Batch::drawSent(const Lens& lens, size_t from, size_t to) const { card_->draw(lens, from, to); }

}  // namespace engine
