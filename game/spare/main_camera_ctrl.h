// A camera that is close on the main screen, further away for a battle, and furthest on tall screens. The game's main
// screen consists of panels, and battles have their own camera (InGameCameraCtrl).
#pragma once

#include "engine/anim/sequence.h"
#include "engine/render/camera.h"
#include "game/engine.h"

namespace game {

class MainCameraCtrl : public Component {
 public:
  static MainCameraCtrl* Instance();  // created at the first call

  void DOCameraHeight();  // moves to the height for battles, within half a second
  void ResetCameraHeight();
  Calls<> onCameraFinish;  // the movement is complete

 protected:
  void created() override;

 private:
  Ref<Camera> camera_;
  float battleHeight_ = 7.2f;  // half of the visible height
};

}  // namespace game
