// Nothing looks through this yet: home is all panels, and a battle has a camera of its own (InGameCameraCtrl). Near on
// the main screen, further away for a battle, and furthest on tall screens.
#pragma once

#include "engine/anim/sequence.h"
#include "engine/render/camera.h"
#include "game/engine.h"

namespace game {

class MainCameraCtrl : public Component {
 public:
  static void describe(Fields<MainCameraCtrl>& f);
  static MainCameraCtrl* Instance();  // that of the layout "Game/MainCamera", made at the first call

  void DOCameraHeight();  // in half a second to that of a battle
  void ResetCamereHeight();
  Calls<> m_onCameraFinish;  // it is there

 protected:
  void created() override;

 private:
  Ref<Camera> mCamera;
  float m_mainHeight = 5.6f, m_battleHeight = 7.2f;  // half of what is seen from top to bottom
};

}  // namespace game
