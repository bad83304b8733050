// Canvases: what the UI is drawn on, and how it fits the screen.
//
// The design size is 1080 x 1920. A canvas keeps that width on screens at least as tall as 16:9, else that height, and
// has the screen's shape. The world of the UI is 1080 wide, its origin is the lower left corner of the screen, and it
// is the same for all canvases: a place in one serves as a target in another.
#pragma once

#include "engine/ui/changes.h"
#include "engine/ui/rect.h"

namespace engine {

class Canvas final : public Component, public Watcher {
 public:
  using Needs = Rect;
  static void describe(Fields<Canvas>& f);

  Watched<int> order{*this};            // within the layer; a greater one lies above
  Watched<std::string> layer{*this};    // "UI" lies above the unnamed one
  Watched<bool> ownOrder{*this, true};  // below another canvas; else it is drawn as a part of that
  float distance = 0;                   // stored, never used
  bool world = false;                   // lies in the arena, at its own place, and takes no touches

  void changed() override;

 protected:
  void created() override;
};
std::vector<const Canvas*> outerCanvases();  // those not below another, in the order of the tree

vec2 screenSize();       // pixels
vec2 canvasSize();       // design units: 1080 x 2400 on a screen of that shape, 1440 x 1920 on a 4:3 one
vec2 toUi(vec2 screen);  // pixels from the lower left corner to the world of the UI
vec2 toScreen(vec2 ui);

}  // namespace engine
