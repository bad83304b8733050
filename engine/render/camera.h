// What of the arena is seen: from straight above, x to the right and z up the picture.
#pragma once

#include "engine/scene/object.h"

namespace engine {

class Camera : public Component {
 public:
  static void describe(Fields<Camera>& f) { f.value("height", &Camera::halfHeight); }
  float halfHeight = 10;  // units from the middle to the upper edge

  vec2 half() const;              // from the middle to the right and to the upper edge
  vec2 toView(vec3 world) const;  // 0 … 1 from the lower left corner of the screen

 protected:
  void enabled() override;
  void disabled() override;
};
Camera* camera();  // the one that was switched on last

}  // namespace engine
