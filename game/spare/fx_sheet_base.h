// No effect has this yet: FxShaderIndex plays a sheet at a speed of its own, FxSweep turns a single picture. It plays
// its sheet once, within the time that whoever shows the effect gives it, and ends it then.
#pragma once

#include "game/arena/fx_base.h"

namespace game {

class FxSheetBase : public FxBase {
 public:
  static void describe(Fields<FxSheetBase>& f);
  Ref<Renderer> MeshRenderer;
  float IndexCount = 0;  // frames of the sheet

  void Play(float maxTime);

 protected:
  void OnUpdate(float dt) override;

 private:
  float _currentTime = 0, _maxTime = 0;  // 0: it stands still
};

}  // namespace game
