// The start-up object: the first in the tree, and the last to be destroyed. It starts the modules and updates them.
#pragma once

#include "engine/scene/component.h"
#include "game/engine.h"

namespace game {

class Main : public Component {
 public:
  static Ref<Main> mainObject;  // starts routines that must outlive every page

 protected:
  void created() override;
  void firstFrame() override;
  void frame(float dt) override;
  void destroyed() override;

 private:
  void lateFrame(float dt);
  void OnApplicationPause(bool paused);
  void OnApplicationFocus(bool focused);
};

}  // namespace game
