// The start-up object: the first in the tree and the last to go. It starts the modules and hands them every frame.
#pragma once

#include "engine/scene/component.h"
#include "game/engine.h"

namespace game {

class Main : public Component {
 public:
  static Ref<Main> mainObject;  // routines that have to outlive every page are started here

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
