// Things that are drawn in the arena, or on the canvas above them in the tree.
//
// In the arena they lie flat on the ground, with x to the right and z up in the picture. y is the layer: lower ones are
// drawn first. On a canvas they lie in its plane, with x to the right and y up, at their place in the tree. An order or
// layer of their own puts them in front of or behind all others.
#pragma once

#include "engine/ui/graphic.h"

namespace engine {

class Renderer : public Component, public Visual {
  struct Reorder final : Watcher {
    void changed() override { reordered(); }
  } reorder_;

 public:
  static void describe(Fields<Renderer>& f);
  Watched<std::string> layer{reorder_};  // "UI" is in front of the unnamed one
  Watched<int> order{reorder_};
  std::optional<Level> ownLevel() const override;

 protected:  // derived classes that override these hooks must call them
  void enabled() override;
  void disabled() override;
  vec2 inPlane(vec3 world) const;  // converts to the axes that it draws with

 private:
  size_t place_ = 0;  // index among the enabled ones
};
std::span<Renderer* const> renderers();  // the enabled ones, in no order

// The time by which a thing moves. The UI continues while a battle is paused.
enum class Pace { Usual, Game, Real };              // Usual: real time on the screen's canvases, game time elsewhere
bool readValue(std::string_view text, Pace& pace);  // "game" or "real"
float stepOf(const Object& object, Pace pace);      // seconds of this frame

class SpriteRenderer : public Renderer {  // a sprite as large as it was painted, unless `drawn` sets a size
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

// Its material on a square of one unit; sheets and sprites have their own size and pivot.
class MeshRenderer : public Renderer {
 public:
  void draw(Brush& brush) const override;
};

}  // namespace engine
