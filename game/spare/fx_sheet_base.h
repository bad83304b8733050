// An effect that plays its sheet once, within the time that the caller sets, and then ends. The game uses FxShaderIndex
// instead, which plays a sheet at its own speed, and FxSweep, which rotates a single picture.
#pragma once

#include "game/arena/fx_base.h"

namespace game {

class FxSheetBase : public FxBase {
 public:
  static void describe(Fields<FxSheetBase>& f);
  Ref<Renderer> MeshRenderer;
  float IndexCount = 0;  // number of frames in the sheet

  void Play(float maxTime);

 protected:
  void OnUpdate(float dt) override;

 private:
  float currentTime_ = 0, maxTime_ = 0;
  bool isPlaying_ = false;
};

}  // namespace game
