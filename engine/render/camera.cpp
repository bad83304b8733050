/*
 * Keeps the enabled cameras in a list whose last one is current, and places the listener there.
 * Disabling a camera gives the role back to the one enabled before it.
 */
#include "engine/render/camera.h"

#include "engine/app/frame.h"
#include "engine/audio/ears.h"
#include "engine/ui/canvas.h"

namespace engine {

namespace {

AT_START(registerComponent<Camera>("camera"));

std::vector<Camera*> on;

void listen(float) {  // sounds are heard from where the camera is
  if (!on.empty()) listenAt(on.back()->object().worldPosition(), on.back()->halfHeight);
}
AT_START(fill(Step::Layout, listen));

}  // namespace

Camera* camera() { return on.empty() ? nullptr : on.back(); }

void Camera::enabled() { on.push_back(this); }
void Camera::disabled() { std::erase(on, this); }

vec2 Camera::half() const { return {halfHeight * screenSize().x / screenSize().y, halfHeight}; }

vec2 Camera::toView(vec3 world) const {
  // With a half height of 10, a point 5 units above the centre gives 0.75.
  const vec3 from = world - object().worldPosition();
  return vec2(from.x, from.z) / half() * 0.5f + 0.5f;
}

}  // namespace engine
