#include "game/spare/main_camera_ctrl.h"

#include "engine/ui/canvas.h"
#include "game/framework/glog.h"
#include "game/framework/services.h"
#include "game/resources/ui_resource_creator.h"

namespace game {

namespace {

constexpr float AspectMin = 828 / 1792.f, HeightAtAspectMin = 8;  // for tall phones …
constexpr float AspectMax = 9 / 16.f, HeightAtAspectMax = 7.2f;   // … and for wider screens

AT_START(registerComponent<MainCameraCtrl>("MainCameraCtrl"));
AT_START(services().toView = [](vec3 world) { return camera() ? camera()->toView(world) : vec2(0.5f); });

}  // namespace

MainCameraCtrl* MainCameraCtrl::Instance() {
  static Ref<MainCameraCtrl> only;
  if (!only) only = UIResourceCreator::Create<MainCameraCtrl>("Game/MainCamera");
  return only.get();
}

void MainCameraCtrl::describe(Fields<MainCameraCtrl>& f) {
  f.need(FIELDS(MainCameraCtrl, mCamera)).value(FIELDS(MainCameraCtrl, m_mainHeight));
}

void MainCameraCtrl::created() {
  const float aspect = std::clamp(screenSize().x / screenSize().y, AspectMin, AspectMax);
  m_battleHeight = std::lerp(HeightAtAspectMin, HeightAtAspectMax, (aspect - AspectMin) / (AspectMax - AspectMin));
  mCamera->halfHeight = m_mainHeight;
}

void MainCameraCtrl::DOCameraHeight() {
  const auto get = [this] { return mCamera->halfHeight; };
  const auto set = [this](float height) { mCamera->halfHeight = height; };
  sequence()
      .append(tween<float>(get, set, std::max(m_battleHeight, 7.6f), 0.5f))
      .call(Delegate<>::with(this, [this] { m_onCameraFinish(); }))
      .target(this);
}

void MainCameraCtrl::ResetCamereHeight() {
  mCamera->halfHeight = m_mainHeight;
  GLog::Log("ResetCamereHeight mCamera.orthographicSize  {0}", mCamera->halfHeight);
}

}  // namespace game
