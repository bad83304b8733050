/*
 * Cuts a hole into a full-screen picture around a target and lets pointer input through there
 * alone. CalcClickRect measures the target and stores the hole, which both the picture's material
 * and takes() use, and then reports the result through a delegate. frame() measures again whenever
 * the target has moved.
 */
#include "game/ui/features/guide/image_area_mask.h"

#include "engine/app/input.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "game/framework/glog.h"

namespace game {

namespace {

constexpr float Padding = 10, Corner = 42;  // design units; Corner is that of the rim around the hole
constexpr float LeastMove = 0.005f;

AT_START(registerComponent<ImageAreaMask>("ImageAreaMask"));

}  // namespace

void ImageAreaMask::CalcClickRect() {
  if (!TargetArea) return GLog::LogError("[ImageAreaMask]TargetArea can't be null.");
  const auto corners = TargetArea->corners();
  lastCorner_ = corners[0];
  const vec4 own = TargetArea->area();  // not scaled, so that the hole doesn't move with a button that is pressed
  // Padding is added once to each dimension, so a target of 100 by 50 gets a hole of 110 by 60,
  // with 5 units more on each side.
  const vec2 size = vec2(own.z, own.w) + Padding;
  const vec2 low = vec2(object().parent()->toLocal((corners[0] + corners[2]) / 2.f)) - size / 2.f;
  const vec4 picture = object().rect()->area();
  const vec2 whole(picture.z, picture.w);
  AreaRect = vec4(low, size);
  ViewRect = vec4(low / whole, (low + size) / whole);
  Image& image = *object().get<Image>();
  image.set("_AreaMask", ViewRect);
  image.set("_Corner", Corner / whole.x);
  IsAreaOutOfView = ViewRect.x >= 1 || ViewRect.y >= 1 || ViewRect.z <= 0 || ViewRect.w <= 0;
  IsAreaOutOfView ? OnAreaOutOfView() : OnTargetPosChange();
}

bool ImageAreaMask::takes(vec2 screen) {
  const vec2 at = screen / screenSize();
  const bool inside = at.x >= ViewRect.x && at.y >= ViewRect.y && at.x < ViewRect.z && at.y < ViewRect.w;
  if (keyHeld(keys::LeftControl)) {
    GLog::Log(inside ? "<color=green>Click Area [{0}] [{1}]</color>" : "Click Mask Area [{0}] [{1}]", screen, at);
  }
  return !inside;
}

void ImageAreaMask::frame(float) {
  if (!TargetArea || !TargetArea->object().active()) {
    OnHideInHierarchy();
  } else if (glm::distance(TargetArea->corners()[0], lastCorner_) > LeastMove) {
    // Movement is measured from the corner of the last calculation, not from the previous frame,
    // so a slow drift adds up and moves the hole too.
    CalcClickRect();
  }
}

}  // namespace game
