/*
 * Keeps the list of enabled renderers, picks the clock by which they move, and turns sprites and
 * materials into areas for fill(). Enabling and disabling maintain the list through place_, so
 * derived classes must pass these hooks on. An area is a corner and a size, placed so that the
 * pivot lies at the origin.
 */
#include "engine/render/renderer.h"

#include "engine/app/frame.h"
#include "engine/base/log.h"
#include "engine/render/fill.h"
#include "engine/render/panels.h"
#include "engine/ui/canvas.h"

namespace engine {

namespace {

AT_START(registerComponent<SpriteRenderer>("sprite") && registerComponent<MeshRenderer>("mesh"));

std::vector<Renderer*> drawn;

// Size (4, 2) with pivot (0.5, 0) gives the corner (−2, 0) and the size (4, 2).
vec4 around(vec2 size, vec2 pivot) { return {-size * pivot, size}; }

}  // namespace

std::span<Renderer* const> renderers() { return drawn; }

bool readValue(std::string_view text, Pace& pace) { return readName(text, pace, {"", "game", "real"}); }

float stepOf(const Object& object, Pace pace) {
  if (pace == Pace::Usual) {
    const Canvas* canvas = object.above<Canvas>();
    pace = canvas && !liesInArena(canvas) ? Pace::Real : Pace::Game;
  }
  return pace == Pace::Real ? now().realDt : now().dt;
}

void Renderer::describe(Fields<Renderer>& f) {
  f.value(FIELDS(Renderer, layer, order)).value("material", &Renderer::material_);
}

// Without a value, the renderer keeps its place among the others.
std::optional<Visual::Level> Renderer::ownLevel() const {
  if (layer->empty() && order == 0) return {};
  return Level{layer, order};
}

void Renderer::enabled() {
  place_ = drawn.size();
  drawn.push_back(this);
}

void Renderer::disabled() {
  // Fills the gap with the last entry, so removal takes constant time but changes the order. Of A,
  // B, C without A, C, B remain. The moved one must learn its new index before the swap; if this
  // is the last one itself, it just swaps with itself.
  drawn.back()->place_ = place_;
  std::swap(drawn[place_], drawn.back());
  drawn.pop_back();
}

vec2 Renderer::inPlane(vec3 world) const {
  const vec3 at = object().toLocal(world);
  return object().above<Canvas>() ? vec2(at) : vec2(at.x, at.z);
}

void SpriteRenderer::describe(Fields<SpriteRenderer>& f) {
  f.also<Renderer>().value(FIELDS(SpriteRenderer, colour, drawn, mode)).value("sprite", &SpriteRenderer::picture_);
}

void SpriteRenderer::setSprite(std::string_view atlas, std::string_view name) {
  const std::string path = std::string(atlas) + "/" + std::string(name);
  Picture found;
  if (!readValue(path, found)) reportOnce(Severity::Warning, "there is no sprite " + path);
  picture_ = found;
}

void SpriteRenderer::draw(Brush& brush) const {
  if (!*picture_) return;
  // Here `drawn` is the member with the size, which hides the list of the same name. Only (0, 0)
  // selects the painted size.
  const vec2 size = *drawn == vec2(0) ? picture_->size() * brush.pixel() : *drawn;
  const vec2 pivot = picture_->sprite ? picture_->sprite->pivot : vec2(0.5f);
  fill(brush, material(), {.picture = picture_, .area = around(size, pivot), .colour = colour, .mode = mode});
}

void MeshRenderer::draw(Brush& brush) const {
  if (!material()) return;
  vec4 area{-0.5f, -0.5f, 1, 1};
  // A sheet takes precedence over a sprite; with neither, the unit square around the origin
  // remains.
  if (const Asset<Sheet>& sheet = material()->sheet) {
    area = around(sheet->size * brush.unit(), sheet->pivot);
  } else if (const Sprite* sprite = material()->picture.sprite) {
    area = around(vec2(sprite->whole) * brush.pixel(), sprite->pivot);
  }
  fill(brush, material(), {.area = area});
}

}  // namespace engine
