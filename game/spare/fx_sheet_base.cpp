#include "game/spare/fx_sheet_base.h"

#include <algorithm>

namespace game {

namespace {

AT_START(registerComponent<FxSheetBase>("FxSheetBase"));

}  // namespace

void FxSheetBase::describe(Fields<FxSheetBase>& f) {
  f.need(FIELDS(FxSheetBase, MeshRenderer)).value(FIELDS(FxSheetBase, IndexCount));
}

void FxSheetBase::Play(float maxTime) { currentTime_ = 0, maxTime_ = maxTime; }

void FxSheetBase::OnUpdate(float dt) {
  if (maxTime_ <= 0) return;
  currentTime_ += dt;
  MeshRenderer->set("_CurrentIndex", IndexCount * std::min(currentTime_ / maxTime_, 1.f));
  if (currentTime_ < maxTime_) return;
  maxTime_ = 0;
  Recycle();
}

}  // namespace game
