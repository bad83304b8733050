// Things that are drawn in the arena, or on the canvas that they lie below.
//
// In the arena they lie flat on the ground, with their own x to the right and z up, and y is the layer: lower ones are
// drawn first. On a canvas they lie in it, x to the right and y up, at their place in the tree. An order or layer of
// its own lifts one above or below all that.
#pragma once

#include "engine/ui/graphic.h"

namespace engine {

class Renderer : public Component, public Visual {
  struct Reorder final : Watcher {
    void changed() override { reordered(); }
  } reorder_;

 public:
  static void describe(Fields<Renderer>& f);
  Watched<std::string> layer{reorder_};  // "UI" lies above the unnamed one
  Watched<int> order{reorder_};
  std::optional<Level> ownLevel() const override;

 protected:  // a derived class with hooks of its own calls these
  void enabled() override;
  void disabled() override;
  vec2 inPlane(vec3 world) const;  // a place there in the axes that it draws with

 private:
  size_t place_ = 0;  // among all that are switched on
};
std::span<Renderer* const> renderers();  // that are switched on, in no order

// By which time a thing moves. While a battle is paused the UI above it goes on.
enum class Pace { Usual, Game, Real };  // the usual one is real on the screen's canvases and that of the game elsewhere
bool readValue(std::string_view text, Pace& pace);  // "game" or "real"
float stepOf(const Object& object, Pace pace);      // seconds of this frame

class SpriteRenderer : public Renderer {  // a sprite, as large as it was painted unless `drawn` says otherwise
 public:
  static void describe(Fields<SpriteRenderer>& f);
  Watched<Colour> colour{*this};
  Watched<vec2> drawn{*this};
  Watched<Image::Mode> mode{*this};
  void setSprite(std::string_view atlas, std::string_view name);
  void draw(Brush& brush) const override;

 private:
  Watched<Picture> picture_{*this};
};

// Its material on a square of one unit. Sheets and sprites bring their own size and pivot.
class MeshRenderer : public Renderer {
 public:
  void draw(Brush& brush) const override;
};

}  // namespace engine
