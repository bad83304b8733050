/*
 * Advances the renderer's _CurrentIndex in proportion to the time since Play, then recycles the
 * effect; until Play is called, updates do nothing.
 */
#include "game/spare/fx_sheet_base.h"

namespace game {

namespace {

AT_START(registerComponent<FxSheetBase>("FxSheetBase"));

}  // namespace

void FxSheetBase::describe(Fields<FxSheetBase>& f) {
  f.need(FIELDS(FxSheetBase, MeshRenderer)).value(FIELDS(FxSheetBase, IndexCount));
}

void FxSheetBase::Play(float maxTime) { currentTime_ = 0, maxTime_ = maxTime, isPlaying_ = true; }

void FxSheetBase::OnUpdate(float dt) {
  if (!isPlaying_) return;
  currentTime_ += dt;
  isPlaying_ = currentTime_ < maxTime_;
  // With IndexCount 8 and maxTime_ 2, half a second gives 2. The last update sets exactly 8,
  // however far the time overshoots, and a maxTime_ of 0 ends here without a division.
  MeshRenderer->set("_CurrentIndex", isPlaying_ ? IndexCount * currentTime_ / maxTime_ : IndexCount);
  if (!isPlaying_) Recycle();
}

}  // namespace game
