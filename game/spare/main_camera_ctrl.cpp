/*
 * Keeps one camera, made on demand, and switches its half height between a fixed value for the
 * main screen and one for battles, which is computed from the screen's shape when the component is
 * created. Instance makes a new camera whenever its reference is empty.
 */
#include "game/spare/main_camera_ctrl.h"

#include "engine/ui/canvas.h"
#include "game/framework/glog.h"

namespace game {

namespace {

// Like the other heights, half of what is visible: 5.6 shows 11.2 units.
constexpr float MainHeight = 5.6f;                                // on the main screen
constexpr float AspectMin = 828 / 1792.f, HeightAtAspectMin = 8;  // for tall phones …
constexpr float AspectMax = 9 / 16.f, HeightAtAspectMax = 7.2f;   // … and for wider screens

}  // namespace

MainCameraCtrl* MainCameraCtrl::Instance() {
  static Ref<MainCameraCtrl> only;
  if (!only) only = &create("MainCamera").add<MainCameraCtrl>();
  return only.get();
}

void MainCameraCtrl::created() {
  const float aspect = std::clamp(screenSize().x / screenSize().y, AspectMin, AspectMax);
  // A screen of 1:2 gives about 7.7. The clamp keeps narrower screens than AspectMin at 8 and
  // wider ones than AspectMax at 7.2.
  battleHeight_ = std::lerp(HeightAtAspectMin, HeightAtAspectMax, (aspect - AspectMin) / (AspectMax - AspectMin));
  camera_ = &object().add<Camera>();
  camera_->halfHeight = MainHeight;
}

void MainCameraCtrl::DOCameraHeight() {
  const auto get = [this] { return camera_->halfHeight; };
  const auto set = [this](float height) { camera_->halfHeight = height; };
  sequence()
      .append(tween<float>(get, set, std::max(battleHeight_, 7.6f), 0.5f))
      .call(Delegate<>::with(this, [this] { onCameraFinish(); }))
      .target(this);
}

void MainCameraCtrl::ResetCameraHeight() {
  camera_->halfHeight = MainHeight;
  GLog::Log("ResetCamereHeight mCamera.orthographicSize  {0}", camera_->halfHeight);
}

}  // namespace game
