// The visible part of the arena: seen from straight above, with x to the right and z up in the picture.
#pragma once

#include "engine/scene/object.h"

namespace engine {

class Camera : public Component {
 public:
  static void describe(Fields<Camera>& f) { f.value("height", &Camera::halfHeight); }
  float halfHeight = 10;  // units from the centre to the upper edge
  std::string around;     // the picture for a window's margins, as for images
  float dark = 0;         // how dark the edges of its view are, up to 1; the margins follow

  vec2 half() const;              // from the centre to the right and upper edges
  vec2 toView(vec3 world) const;  // 0 … 1 from the lower left corner of the screen

 protected:
  void enabled() override;
  void disabled() override;
};
Camera* camera();  // the one enabled last

}  // namespace engine
