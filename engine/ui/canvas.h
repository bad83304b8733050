// Canvases: the UI is drawn on them, and they fit it to the screen.
//
// The design size is 1080 x 1920. A canvas has the screen's shape. On screens of 16:9 or taller it keeps the width, on
// others the height. UI coordinates are the same on all canvases: 1080 wide, with the origin at the lower left corner
// of the screen. So you can use a position on one canvas as a target on another.
#pragma once

#include "engine/ui/changes.h"
#include "engine/ui/rect.h"

namespace engine {

class Canvas final : public Component, public Watcher {
 public:
  using Needs = Rect;
  static void describe(Fields<Canvas>& f);

  Watched<int> order{*this};            // within the layer; greater is in front
  Watched<std::string> layer{*this};    // "UI" is in front of the unnamed layer
  Watched<bool> ownOrder{*this, true};  // below another canvas: false draws it as a part of that one
  float distance = 0;                   // stored, but unused
  bool world = false;                   // placed in the arena; takes no touches

  void changed() override;

 protected:
  void created() override;
};
std::vector<const Canvas*> outerCanvases();  // canvases that aren't below another, in tree order

vec2 screenSize();       // pixels
vec2 canvasSize();       // design units: 1080 x 2400 on a screen of that shape, 1440 x 1920 on a 4:3 one
vec2 toUi(vec2 screen);  // pixels from the lower left corner to UI coordinates
vec2 toScreen(vec2 ui);

}  // namespace engine
