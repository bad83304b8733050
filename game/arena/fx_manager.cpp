/*
 * Hands out effects from one pool for each row and lets callers refer to them by handle.
 * FxManager::Get finds or creates the pool, takes an idle object or makes a new one, sets it up
 * and only then activates it. The effect returns to its pool by itself, after which find() no
 * longer accepts the handle.
 */
#include "game/arena/fx_manager.h"

#include "engine/app/run.h"
#include "engine/base/log.h"
#include "game/arena/layers.h"
#include "game/tables/resources.h"

namespace game {

FxPool::FxPool(FxManager& manager, const FxRow& row) : manager_(manager), row_(row) {
  if (const ResourcesRow* resource = CsvAssistant::GetResourcesCsv().GetRowByKey(row.ResourceId)) {
    path_ = resource->Path;
    template_ = load<Template>(path_);
  } else {
    reportOnce(Severity::Error, "Effect " + std::to_string(row.ID) + " has no picture.");
  }
  start(preload());
}

Routine FxPool::preload() {
  // Effects that Get() makes in the meantime count too. Without a path make() returns nothing, so
  // the loop must not start.
  while (!path_.empty() && int(all_.size()) < row_.PreloadCount) {
    idle_.push_back(make());
    if (frameSpent() > 1 / 60.) co_await nextFrame();
  }
}

FxBase* FxPool::make() {
  if (path_.empty()) return nullptr;
  Object& root = template_ ? instantiate(*template_) : create(path_);
  if (!template_) {
    Object& shown = create("Fx", &root);
    shown.setPosition({0, Layers::Effects, 0});
    shown.add<MeshRenderer>().setMaterial(path_);
  }
  FxBase* effect = root.get<FxBase>();
  if (!effect) effect = &root.add<FxCommon>();
  root.setActive(false);
  // The upper 32 bits are the index in effects_, whose entries are never removed, so an index is
  // never given out again. Slot 0 is taken from the start, which leaves handle 0 free to mean
  // none.
  effect->Init(*this, FxHandle(manager_.effects_.size()) << 32);
  manager_.effects_.push_back(effect);
  all_.push_back(effect);
  return effect;
}

FxBase* FxPool::Get() {
  while (!idle_.empty()) {
    // An entry is empty if its object was destroyed while it waited; it is skipped.
    const Ref<FxBase> next = idle_.front();
    idle_.pop_front();
    if (next) return next.get();
  }
  return make();
}

void FxPool::Recycle(FxBase& effect) {
  effect.object().setActive(false);
  idle_.push_back(&effect);
}

void FxPool::Clear(bool force) {
  if (row_.InitialLoading && !force) return;
  idle_.clear();
  for (const Ref<FxBase>& effect : std::exchange(all_, {})) {
    if (effect) destroy(effect->object());
  }
}

FxManager& FxManager::Instance() {
  static FxManager only;
  return only;
}

FxManager::FxManager() {
  for (const FxRow& row : CsvAssistant::GetFxCsv().GetTable()) {
    if (row.InitialLoading) PreloadFx(row.ID);
  }
}

FxPool* FxManager::poolOf(int fxId) {
  const auto known = pools_.find(fxId);
  if (known != pools_.end()) return &known->second;
  const FxRow* row = CsvAssistant::GetFxCsv().GetRowByKey(fxId);
  if (!row) reportOnce(Severity::Error, "There is no effect " + std::to_string(fxId) + ".");
  // A std::map does not move its elements, so the pointer stays valid as more pools are added.
  return row ? &pools_.try_emplace(fxId, *this, *row).first->second : nullptr;
}

FxHandle FxManager::Get(int fxId, vec2 position, float scale, float seconds) {
  FxPool* pool = poolOf(fxId);
  FxBase* effect = pool ? pool->Get() : nullptr;
  if (!effect) return 0;
  const FxRow& row = *CsvAssistant::GetFxCsv().GetRowByKey(fxId);
  effect->object().setWorldPosition({position.x, 0, position.y});
  effect->SetScale(row.Scale * scale);
  effect->SetTime(seconds > 0 ? seconds : row.LifeTime);
  effect->object().setActive(true);
  return ++effect->Use;
}

FxBase* FxManager::find(FxHandle use) const {
  // The second use of effect 3 has the handle 3 << 32 | 2. Once a third begins, Use ends in 3 and
  // the old handle finds nothing.
  FxBase* effect = use >> 32 < effects_.size() ? effects_[use >> 32].get() : nullptr;
  return effect && effect->Use == use && !effect->IsRecycle ? effect : nullptr;
}

void FxManager::Clear(bool force) {
  for (auto& [id, pool] : pools_) pool.Clear(force);
}

}  // namespace game
