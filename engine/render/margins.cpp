#include "engine/render/margins.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <glm/packing.hpp>
#include <span>

#include "engine/app/frame.h"
#include "engine/app/window.h"
#include "engine/render/painter.h"
#include "engine/ui/canvas.h"

namespace engine {

namespace {

constexpr vec2 Painted{4800, 2400};  // what a picture covers, in design units
constexpr double FadeTime = 0.6;

// The look at a distance from the screen's edge. It changes evenly from one stop to the next.
struct Stop {
  float beyond;  // in design units; negative: on the screen
  float light, cover;
};
constexpr Stop outside[] = {{-2, 1, 1}, {320, 0.64f, 1}, {1500, 0.42f, 1}, {20000, 0.42f, 1}};
constexpr float EdgeWidth = 28;  // at most, since labels of icons come close to the edge

// The margins to the left and right, or above and below. The origin is the screen's middle.
struct Sides {
  vec2 window, screen;  // half their sizes, in design units
  vec4 veil;
  Asset<Material> material;

  int across() const { return window.x - screen.x > window.y - screen.y ? 0 : 1; }

  void add(Sketch& into, std::span<const Stop> stops, const Asset<Pixels>& picture, float share) const {
    const Texture& texture = picture ? textureOf(picture) : whiteTexture();
    const Strip::Kind kind = material ? Strip::Kind::Material : Strip::Kind::Plain;
    into.strips.push_back({kind, &texture, material, uint32_t(stops.size() - 1) * 8});
    const auto corner = [&](const Stop& stop, float side, float end) {
      vec2 at(side * (screen[across()] + stop.beyond), end * window[1 - across()]);
      if (across() == 1) std::swap(at.x, at.y);
      const float seen = picture ? stop.light * (1 - veil.a) : 0, cover = stop.cover * share;
      into.vertices.push_back({.at = at,
                               .on = at / Painted * vec2(1, -1) + 0.5f,
                               .colour = glm::packUnorm4x8(vec4(vec3(seen), 1) * cover),
                               .second = glm::packUnorm4x8(vec4(vec3(veil) * stop.light, 0) * cover),
                               .more = {}});
    };
    for (const float side : {-1.f, 1.f}) {
      for (size_t i = 1; i < stops.size(); ++i) {
        corner(stops[i - 1], side, -1), corner(stops[i - 1], side, 1);
        corner(stops[i], side, 1), corner(stops[i], side, -1);
      }
    }
  }
};

bool isFull(ivec2 window) { return ivec2(viewIn(window).size) == window; }  // the screen leaves no margins

// Without a graphics card, Mesa copies a window's framebuffer to the display, and the framebuffer keeps its contents.
bool keepsPictures() {
  static const bool isSoftware = [] {
    const std::string_view renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return renderer.starts_with("llvmpipe") || renderer.starts_with("softpipe");
  }();
  return isSoftware;
}

}  // namespace

bool Margins::refresh(ivec2 window, const Panels& screen) {
  if (isFull(window)) return std::exchange(window_, ivec2(0)) != ivec2(0);
  const Panels::Beside wanted = screen.beside();
  if (!coming_ && share_ == 1 && name_ != wanted.picture) {
    name_ = wanted.picture;
    coming_ = name_.empty() ? Loading<Pixels>() : loadLater<Pixels>(name_);
  }
  if (coming_ && coming_->done()) {
    before_ = std::exchange(now_, coming_->result());
    coming_.reset();
    since_ = now().realTime;
  }
  const float share = float(std::min((now().realTime - since_) / FadeTime, 1.));
  if (share == share_ && window == window_ && wanted.veil == veil_) return false;
  share_ = share;
  window_ = window;
  veil_ = wanted.veil;
  sketch();
  return true;
}

void Margins::showAtOnce(ivec2 window, const Panels& screen) {
  window_ = isFull(window) ? ivec2(0) : window;
  if (isFull(window)) return;
  const Panels::Beside wanted = screen.beside();
  veil_ = wanted.veil;
  now_ = wanted.picture.empty() ? nullptr : load<Pixels>(wanted.picture);
  sketch();
}

void Margins::sketch() {
  const View view = viewIn(window_);
  const float unit = view.size.x / canvasSize().x;  // in pixels
  Sides sides{vec2(window_) / unit / 2.f, view.size / unit / 2.f, veil_, findMaterial("night")};
  const float width = std::min(EdgeWidth, (sides.window - sides.screen)[sides.across()]);
  const Stop edge[] = {{-width, 1, 0}, {-width * 0.4f, 1, 0.3f}, {0, 1, 1}};
  if (share_ == 1) before_.reset();
  Sketch all, edges;
  sides.add(all, outside, before_, 1);
  sides.add(all, outside, now_, share_);
  sides.material = nullptr;  // plain, since the edge is drawn for each picture
  if (before_) sides.add(edges, edge, before_, 1);
  if (now_) sides.add(edges, edge, now_, share_);
  all_.send(all);
  edge_.send(edges);
  lens_ = {2.f * unit / vec2(window_), vec2(0)};
  mark_ = (mark_ + 1) % 1024;
}

// Drawing wide margins takes as long as drawing a battle if there is no graphics card. So a nearly black pixel in the
// window's corner marks a framebuffer that still has them.
void Margins::draw() {
  if (window_ == ivec2(0)) return;
  const vec3 mark = vec3(mark_ % 32, mark_ / 32, 24) / 255.f;
  if (keepsPictures()) {
    uint32_t corner = 0;
    glReadPixels(0, 0, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &corner);
    if ((corner & 0xffffff) == glm::packUnorm4x8(vec4(mark, 0))) return;
  }
  glViewport(0, 0, window_.x, window_.y);
  all_.draw(lens_);
  if (keepsPictures()) wipe({0, 0}, {1, 1}, mark);
}

void Margins::drawEdge() const {
  if (window_ == ivec2(0)) return;
  glViewport(0, 0, window_.x, window_.y);
  edge_.draw(lens_);
}

}  // namespace engine
