/*
 * Keeps a list of the canvases that have been created, and converts between pixels and design
 * units. A canvas enters the list in created(); outerCanvases() first drops the references that
 * have become empty, then sorts the outer ones by their place in the tree.
 */
#include "engine/ui/canvas.h"

#include "engine/app/run.h"

namespace engine {

namespace {

constexpr vec2 Design{1080, 1920};

AT_START(registerComponent<Canvas>("canvas"));

std::vector<Ref<const Canvas>> all;

std::vector<int> pathOf(const Object& object) {
  std::vector<int> path;
  for (const Object* at = &object; at; at = at->parent()) path.insert(path.begin(), at->sibling());
  return path;
}

}  // namespace

void Canvas::describe(Fields<Canvas>& f) {
  f.value(FIELDS(Canvas, order, layer, distance, world)).value("own", &Canvas::ownOrder);
}

void Canvas::changed() { reordered(); }

void Canvas::created() { all.push_back(this); }

std::vector<const Canvas*> outerCanvases() {
  std::erase_if(all, [](const auto& one) { return !one; });
  std::vector<std::pair<std::vector<int>, const Canvas*>> outer;
  for (const auto& one : all) {
    const Object* parent = one->object().parent();
    if (!parent || !parent->above<Canvas>()) outer.emplace_back(pathOf(one->object()), one.get());
  }
  // Paths compare number by number from the root, so {0, 2} comes before {0, 10}.
  std::sort(outer.begin(), outer.end());
  std::vector<const Canvas*> sorted;
  for (const auto& [path, canvas] : outer) sorted.push_back(canvas);
  return sorted;
}

vec2 screenSize() { return started().screen; }

vec2 canvasSize() {
  const vec2 screen = screenSize();
  // Multiplying crosswise compares the two shapes without dividing. 1536 x 2048 gives 2211840
  // against 2949120, so the height stays 1920 and the width becomes 1536 * 1920 / 2048 = 1440.
  return screen.y * Design.x >= screen.x * Design.y ? vec2(Design.x, screen.y * Design.x / screen.x)
                                                    : vec2(screen.x * Design.y / screen.y, Design.y);
}

vec2 toUi(vec2 screen) { return screen * (Design.x / screenSize().x); }
vec2 toScreen(vec2 ui) { return ui * (screenSize().x / Design.x); }

}  // namespace engine
