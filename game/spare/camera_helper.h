// Calculates how much a camera must show for a picture of a given size; 100 pixels are one unit of the world. The
// arena's camera gets its height from InGameCameraCtrl instead.
//
// Results are half heights, as used by Camera::halfHeight. The aspect is the screen's width divided by its height.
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

// Fits the whole picture on any screen: by its height on wider screens, by its width on narrower ones.
constexpr float AutoCalculateVerticalCameraOrthographicSize(float designWidth, float designHeight, float aspect) {
  return designWidth / designHeight < aspect ? CalculateCameraOrthographicSizeWithDesignHeight(designHeight)
                                             : CalculateCameraOrthographicSizeWithDesignWidth(designWidth, aspect);
}

inline Camera& ResetCameraTransform(Camera& camera) {  // ten units in front of the world's centre, without rotation
  camera.object().setWorldPosition({0, 0, -10});
  camera.object().setWorldRotation(quat());
  return camera;
}

}  // namespace game::CameraHelper
