/*
 * Creates all registered steps, starts them together and reports their progress until the last one
 * ends. StartLoad must add up total before Update is subscribed, since Update divides by it.
 */
#include "game/resources/preload_manager.h"

#include "game/framework/class_registry.h"
#include "game/framework/update_hub.h"

namespace game::PreloadManager {

Calls<float> Percent;
Calls<> LoadFinishEvent;

namespace {

std::vector<std::unique_ptr<PreloadBase>> preloads;
int total = 0;

void Update(float) {
  int done = 0;
  for (const auto& step : preloads) done += step->CurrentTime;
  // With steps of 5 and 3 pieces, 4 finished pieces give 0.5.
  Percent(float(done) / float(total));
}

Routine load() {
  std::vector<Run> running;
  for (const auto& step : preloads) running.push_back(start(step->StartLoad()));
  for (const Run& one : running) co_await done(one);
  // No step gets OnFinish before all of them are done.
  for (const auto& step : preloads) step->OnFinish();
  UpdateManager::Instance().UpdateEvent -= UpdateCall::to<&Update>();
  LoadFinishEvent();
}

}  // namespace

void StartLoad() {
  preloads = ClassHelper::CreateAllDerivedClass<PreloadBase>();
  // Without steps the end is announced at once, and Percent is never called.
  if (preloads.empty()) return LoadFinishEvent();
  total = 0;
  for (const auto& step : preloads) step->Init(), total += step->LoopTime();
  UpdateManager::Instance().UpdateEvent += UpdateCall::to<&Update>();
  start(load());
}

}  // namespace game::PreloadManager
