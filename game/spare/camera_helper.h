// Nothing asks this yet: the arena's camera has its height from InGameCameraCtrl. How much a camera has to show so that
// a picture of a given size fits; 100 pixels are one unit of the world.
//
// The results are half heights, as Camera::halfHeight wants them. The aspect is the screen's width by its height.
#pragma once

#include "engine/render/camera.h"
#include "game/engine.h"

namespace game::CameraHelper {

constexpr float CalculateCameraOrthographicSizeWithDesignHeight(float designHeight) {
  return designHeight * 0.5f / 100;
}

constexpr float CalculateCameraOrthographicSizeWithDesignWidth(float designWidth, float aspect) {
  return designWidth / aspect * 0.5f / 100;
}

// The whole picture on any screen: its height on wider ones, its width on narrower ones.
constexpr float AutoCalculateVerticalCameraOrthographicSize(float designWidth, float designHeight, float aspect) {
  return designWidth / designHeight < aspect ? CalculateCameraOrthographicSizeWithDesignHeight(designHeight)
                                             : CalculateCameraOrthographicSizeWithDesignWidth(designWidth, aspect);
}

inline Camera& ResetCameraTransform(Camera& camera) {  // ten units before the middle of the world, not turned
  camera.object().setWorldPosition({0, 0, -10});
  camera.object().setWorldRotation(quat());
  return camera;
}

}  // namespace game::CameraHelper
