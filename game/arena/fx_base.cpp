/*
 * Runs a single use of a pooled effect. SetTime begins the use, and frame() advances it until the
 * time is up or the effect ends itself. Either way Recycle() restores the starting state through
 * OnReset and returns the object to its pool. The derived classes animate in OnUpdate.
 */
#include "game/arena/fx_base.h"

#include <algorithm>

#include "game/arena/fx_manager.h"

namespace game {

namespace {

AT_START(registerComponent<FxCommon>("FxCommon") && registerComponent<FxMinToMaxToAlpha>("FxMinToMaxToAlpha") &&
         registerComponent<FxSweep>("FxSweep") && registerComponent<FxShaderIndex>("FxShaderIndex"));

}  // namespace

void FxBase::Init(FxPool& pool, FxHandle use) {
  pool_ = &pool;
  Use = use;
  OnReset();
}

void FxBase::SetScale(float scale) {
  Scale = scale;
  if (Object* scaled = object().find("Fx")) scaled->setScale(vec3(scale));
}

void FxBase::SetLength(float length) {
  const Object* scaled = object().find("Fx");
  SpriteRenderer* line = scaled ? scaled->get<SpriteRenderer>() : nullptr;
  if (line) line->drawn = vec2(line->drawn->x, 2 * length);
}

void FxBase::SetTime(float seconds) {
  IsRecycle = false;
  isCounting_ = seconds >= 0;
  counter_ = seconds;
}

void FxBase::Recycle() {
  if (IsRecycle) return;
  // Set before the object goes back, so that a second call returns early. Otherwise the pool would
  // queue the object twice and hand it to two users.
  IsRecycle = true;
  OnReset();
  pool_->Recycle(*this);
}

void FxBase::frame(float dt) {
  if (IsRecycle) return;
  OnUpdate(dt);
  // OnUpdate may have ended the use already; Recycle() then does nothing.
  if (isCounting_ && (counter_ -= dt) <= 0) Recycle();
}

void FxMinToMaxToAlpha::describe(Fields<FxMinToMaxToAlpha>& f) {
  f.value(FIELDS(FxMinToMaxToAlpha, ScaleSpeed, AlphaSpeed)).need("Renderer", &FxMinToMaxToAlpha::renderer);
}

void FxMinToMaxToAlpha::OnUpdate(float dt) {
  if (scale_ < 1) {
    scale_ = std::min(scale_ + ScaleSpeed * dt, 1.f);
    object().setScale(vec3(scale_));
    return;
  }
  alpha_ = std::max(alpha_ - AlphaSpeed * dt, 0.f);
  renderer->set("_Alpha", alpha_);
  // max() stops at exactly 0, so the comparison holds. At the default speeds, growing takes 0.2 s
  // and fading 0.1 s.
  if (alpha_ == 0) Recycle();
}

void FxMinToMaxToAlpha::OnReset() {
  scale_ = 0, alpha_ = 1;
  object().setScale(vec3(0));
  renderer->set("_Alpha", 1.f);
}

void FxSweep::describe(Fields<FxSweep>& f) { f.need("Renderer", &FxSweep::renderer); }

static constexpr float fading = 0.15f;  // seconds

void FxSweep::Play(float from, float turn, float seconds) {
  from_ = from, turn_ = turn, seconds_ = seconds, time_ = 0;
  // Replaces the time set when the effect was fetched, so that the fade fits in after the sweep.
  SetTime(seconds + fading);
  // Sets angle and alpha at once instead of with the next frame.
  OnUpdate(0);
}

void FxSweep::OnUpdate(float dt) {
  time_ += dt;
  const float mirrored = turn_ < 0 ? 180.f : 0.f;
  object().setEuler({0, from_ + turn_ * std::min(time_ / seconds_, 1.f), mirrored});
  renderer->set("_Alpha", std::clamp(1 - (time_ - seconds_) / fading, 0.f, 1.f));
}

void FxShaderIndex::describe(Fields<FxShaderIndex>& f) {
  f.value(FIELDS(FxShaderIndex, Coefficient)).need("Renderer", &FxShaderIndex::renderer);
}

void FxShaderIndex::OnUpdate(float dt) {
  current_ = std::clamp(current_ - Coefficient * dt, 0.f, 1.f);
  renderer->set("_CurrentIndex", current_);
}

void FxShaderIndex::OnReset() {
  current_ = 1;
  renderer->set("_CurrentIndex", current_);
}

}  // namespace game
