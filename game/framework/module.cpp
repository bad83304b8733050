/*
 * Passes calls on to the registered modules. All hooks run through ForEachModule(), which guards
 * each module's call and marks the container as busy, so that AddModule() refuses new modules
 * meanwhile. Init() picks modules by the bits of their type, and the hooks for updates, pause and
 * focus reach only those that are initialised.
 */
#include "game/framework/module.h"

#include <algorithm>
#include <utility>

#include "engine/base/guard.h"

namespace game {

template <class Visit>
bool ModuleContainer::ForEachModule(Visit visit, bool reverse) {
  // The old value is restored at the end, not false: otherwise a nested call would let modules be
  // added while the outer loop still runs.
  const bool outer = std::exchange(busy_, true);  // a module may call the container again
  bool all = true;
  for (size_t i = 0; i < modules_.size(); ++i) {
    ModuleBase& module = *modules_[reverse ? modules_.size() - 1 - i : i];
    // visit() stands before "&& all", so that one failure doesn't keep later modules from being
    // visited.
    guarded([&] { all = visit(module) && all; });
  }
  busy_ = outer;
  return all;
}

template <class Visit>
void ModuleContainer::forEachInited(Visit visit) {
  ForEachModule([&](ModuleBase& module) {
    // Checked right before each call, so a module that an earlier one has just reset is left out.
    if (module.IsInited()) visit(module);
    return true;
  });
}

bool ModuleContainer::AddModule(ModuleBase* module, int moduleType) {
  if (!module || busy_) return false;
  // A module that is already registered keeps its first type.
  if (std::find(modules_.begin(), modules_.end(), module) != modules_.end()) return true;
  module->ModuleType(moduleType);
  // Only the pointer is kept and the container never deletes it, so the module must outlive the
  // container's calls.
  modules_.push_back(module);
  return true;
}

void ModuleContainer::Awake() {
  ForEachModule([](ModuleBase& module) { return module.Awake(), true; });
}

bool ModuleContainer::Init(int moduleType) {
  IsInited(ForEachModule([=](ModuleBase& module) {
    // Modules outside this pass or already initialised count as successes. With type 3, a module
    // takes part in pass 1, and again in pass 2 only if the first attempt failed.
    return !(module.ModuleType() & moduleType) || module.IsInited() || module.Init(moduleType);
  }));
  return IsInited();
}

void ModuleContainer::Reset(int moduleType) {
  ForEachModule(
      [=](ModuleBase& module) {
        if (module.ModuleType() & moduleType && module.IsInited()) module.Reset(moduleType);
        return true;
      },
      true);
}

void ModuleContainer::Destroy() {
  // Unlike Reset(), this also reaches modules that aren't initialised.
  ForEachModule([](ModuleBase& module) { return module.Destroy(), true; }, true);
}

void ModuleContainer::Pause(bool paused) {
  forEachInited([=](ModuleBase& module) { module.Pause(paused); });
}
void ModuleContainer::Focus(bool focused) {
  forEachInited([=](ModuleBase& module) { module.Focus(focused); });
}
void ModuleContainer::OnUpdate(float deltaTime) {
  forEachInited([=](ModuleBase& module) { module.OnUpdate(deltaTime); });
}
void ModuleContainer::LateUpdate(float deltaTime) {
  forEachInited([=](ModuleBase& module) { module.LateUpdate(deltaTime); });
}
void ModuleContainer::FixedUpdate() {
  forEachInited([](ModuleBase& module) { module.FixedUpdate(); });
}

}  // namespace game
