// A rectangle of the UI, placed relative to its parent's rectangle.
//
// Its size is a share of the parent's size (the distance between the anchors) plus sizeDelta(). Its pivot is the origin
// of its local axes and is placed relative to the anchor point. Everything is computed on request.
#pragma once

#include <array>
#include <optional>

#include "engine/scene/object.h"

namespace engine {

class Canvas;

struct Anchors {
  vec2 min{0.5f}, max{0.5f};  // fractions of the parent
  bool operator==(const Anchors&) const = default;
};
bool readValue(std::string_view text, Anchors& anchors);  // "top-left", "fill" or four numbers

class Rect final : public Component, public Placement {
 public:
  static void describe(Fields<Rect>& f);

  vec2 anchorMin() const { return anchors_.min; }
  vec2 anchorMax() const { return anchors_.max; }
  void setAnchors(vec2 min, vec2 max);
  vec2 pivot() const;  // setting it keeps anchored(), so the rectangle moves
  void setPivot(vec2 pivot);

  vec2 anchored() const { return anchored_; }  // from the anchor point to the pivot
  void setAnchored(vec2 place);
  void setAnchoredX(float x) { setAnchored({x, anchored_.y}); }
  void setAnchoredY(float y) { setAnchored({anchored_.x, y}); }

  vec2 sizeDelta() const { return delta_; }  // added to its share of the parent's size
  void setSizeDelta(vec2 delta);
  void setWidth(float width);  // the resulting width, whatever the anchors
  void setHeight(float height);

  // Places it at this distance from the parent's left (axis 0) or top edge (axis 1).
  void setInset(int axis, float distance, float size);

  vec4 area() const;                    // in local units: left, bottom, width, height
  std::array<vec3, 4> corners() const;  // in the world: lower left, upper left, upper right, lower right

  Canvas* canvas() const;  // the canvas that shows it

  uint64_t lastMove() const { return moved_; }  // see changes.h

  Spot arrange() override;
  void moveTo(vec2 place) override;
  Rect* rect() override { return this; }
  void displaced() override;
  void restructured() override;

 private:
  vec4 parentArea() const;
  vec2 anchorPoint() const;  // in the parent
  vec2 share() const;        // of the parent's size, between the anchors

  Anchors anchors_;
  std::optional<vec2> pivot_;  // without one: at the anchors, or in the middle between them
  vec2 anchored_{0}, delta_{100};
  vec2 size_{0};  // result of arrange()
  uint64_t moved_ = 0;
};

}  // namespace engine
