// The visible part of the arena: seen from straight above, with x to the right and z up in the picture.
#pragma once

#include "engine/scene/object.h"

namespace engine {

class Camera : public Component {
 public:
  static void describe(Fields<Camera>& f) { f.value("height", &Camera::halfHeight); }
  float halfHeight = 10;  // units from the centre to the upper edge

  vec2 half() const;              // from the centre to the right and upper edges
  vec2 toView(vec3 world) const;  // 0 … 1 from the lower left corner of the screen

 protected:
  void enabled() override;
  void disabled() override;
};
Camera* camera();  // the one enabled last

}  // namespace engine
