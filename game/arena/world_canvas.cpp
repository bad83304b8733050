/*
 * Lays one canvas flat in the world and hangs widgets under it at arena coordinates.
 */
#include "game/arena/world_canvas.h"

#include "engine/base/log.h"
#include "engine/render/brush.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"

namespace game {

WorldCanvas::WorldCanvas(Object* parent, int order) {
  Object& canvas = create("WorldCanvas", parent);
  canvas.add<Canvas>().world = true;
  canvas.get<Canvas>()->order = order;
  // PixelsPerUnit of the canvas's own units span one world unit.
  canvas.setScale(vec3(1 / PixelsPerUnit));
  canvas.setEuler({90, 0, 0});
  canvas_ = &canvas;
}

Object* WorldCanvas::Push(std::string_view layout, vec2 at) {
  const Asset<Template> found = load<Template>(layout);
  if (!found) {
    reportOnce(Severity::Error, "there is no layout " + std::string(layout));
    return nullptr;
  }
  Object& widget = instantiate(*found, canvas_.get());
  Place(widget, at);
  return &widget;
}

// The arena's second coordinate becomes world z, since y is height: (2, 5) at height 1 ends up at
// (2, 1, 5).
void WorldCanvas::Place(Object& widget, vec2 at, float height) { widget.setWorldPosition({at.x, height, at.y}); }

}  // namespace game
