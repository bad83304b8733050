#include "game/spare/fx_sheet_base.h"

#include <algorithm>

namespace game {

namespace {

AT_START(registerComponent<FxSheetBase>("FxSheetBase"));

}  // namespace

void FxSheetBase::describe(Fields<FxSheetBase>& f) {
  f.need(FIELDS(FxSheetBase, MeshRenderer)).value(FIELDS(FxSheetBase, IndexCount));
}

void FxSheetBase::Play(float maxTime) { _currentTime = 0, _maxTime = maxTime; }

void FxSheetBase::OnUpdate(float dt) {
  if (_maxTime <= 0) return;
  _currentTime += dt;
  MeshRenderer->set("_CurrentIndex", IndexCount * std::min(_currentTime / _maxTime, 1.f));
  if (_currentTime < _maxTime) return;
  _maxTime = 0;
  Recycle();
}

}  // namespace game
