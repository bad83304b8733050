// A rectangle of the UI, placed relative to that of its parent.
//
// Its size is a share of the parent's (the distance of the anchors) plus what is added to it; its pivot, the origin of
// its local axes, stands relative to the anchor point. All of it is worked out when asked for.
#pragma once

#include <array>
#include <optional>

#include "engine/scene/object.h"

namespace engine {

class Canvas;

struct Anchors {
  vec2 min{0.5f}, max{0.5f};  // shares of the parent
  bool operator==(const Anchors&) const = default;
};
bool readValue(std::string_view text, Anchors& anchors);  // "top-left", "fill" or four numbers

class Rect final : public Component, public Placement {
 public:
  static void describe(Fields<Rect>& f);

  vec2 anchorMin() const { return anchors_.min; }
  vec2 anchorMax() const { return anchors_.max; }
  void setAnchors(vec2 min, vec2 max);
  vec2 pivot() const;  // a new one keeps anchored(), so the rectangle moves
  void setPivot(vec2 pivot);

  vec2 anchored() const { return anchored_; }  // from the anchor point to the pivot
  void setAnchored(vec2 place);
  void setAnchoredX(float x) { setAnchored({x, anchored_.y}); }
  void setAnchoredY(float y) { setAnchored({anchored_.x, y}); }

  vec2 sizeDelta() const { return delta_; }  // what is added to the share of the parent's size
  void setSizeDelta(vec2 delta);
  void setWidth(float width);  // of the whole rectangle, whatever its anchors
  void setHeight(float height);

  // Stands so far from the parent's left (axis 0) or top edge (axis 1).
  void setInset(int axis, float distance, float size);

  vec4 area() const;                    // in local units: left, bottom, width, height
  std::array<vec3, 4> corners() const;  // in the world: lower left, upper left, upper right, lower right

  Canvas* canvas() const;  // that it is drawn on

  uint64_t lastMove() const { return moved_; }  // see changes.h

  Spot arrange() override;
  void moveTo(vec2 place) override;
  Rect* rect() override { return this; }
  void displaced() override;
  void restructured() override;

 private:
  vec4 parentArea() const;
  vec2 anchorPoint() const;  // in the parent
  vec2 share() const;        // of the parent's size, as the anchors span it

  Anchors anchors_;
  std::optional<vec2> pivot_;  // none: at the anchors, in the middle where they span something
  vec2 anchored_{0}, delta_{100};
  vec2 size_{0};  // as arranged
  uint64_t moved_ = 0;
};

}  // namespace engine
