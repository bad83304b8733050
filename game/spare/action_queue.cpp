/*
 * Runs the front step of a queue in each update until it ends, then removes it. ActionBasic
 * registers with Updater in Init() and from then on calls Init() and Update() of the front step,
 * which finishes through End(). ActionParallel does the same for a group of steps side by side.
 */
#include "game/spare/action_queue.h"

#include <algorithm>

namespace game {

void ActionBase::Init() {
  // Called in each update: a step that has begun just goes on, and one that ended in an earlier
  // frame starts again.
  if (isInit_ || (isEnd_ && endFrame_ == now().frame)) return;
  isEnd_ = false;
  OnInit();
  // OnInit() may already have ended the step, as in ActionDelegate; setting isInit_ now would
  // block a later run.
  if (isEnd_) return;
  isInit_ = true;
  if (ConditionBase && !ConditionBase()) return End();
  if (ConditionBase1 && !ConditionBase1(ConditionBase1Data)) End();
}

void ActionBase::Update() {
  if (isEnd_) return;
  if (ConditionUpdate && ConditionUpdate()) return End();
  if (!ConditionContinue || ConditionContinue()) OnUpdate();
}

void ActionBase::End() {
  endFrame_ = now().frame;
  isEnd_ = true;
  isInit_ = false;
  OnEnd();
  OnEnd1();
}

void ActionBase::ForceEnd() {
  if (isEnd_) return;
  OnForceEnd();
  End();
}

void ActionWait::OnUpdate() {
  constexpr double Tolerance = 1e-5;  // so that t seconds always take 60 t frames, rounded up
  if (time() - startTime_ >= double(waitTime_) - Tolerance) End();
}

void ActionParallel::OnUpdate() {
  const auto running = list_;  // a copy, since steps may add others
  for (const auto& action : running) {
    // Init() would start an ended step again in a later frame.
    if (action->IsEnd()) continue;
    action->Init();
    action->Update();
  }
  // This also holds for an empty list, so a group without steps ends in its first update.
  if (std::all_of(list_.begin(), list_.end(), [](const auto& action) { return action->IsEnd(); })) End();
}

void ActionParallel::OnForceEnd() {
  for (const auto& action : list_) action->ForceEnd();
}

ActionBasic::~ActionBasic() { Updater::RemoveUpdate(UpdateCall::to<&ActionBasic::OnUpdate>(this)); }

void ActionBasic::Init(bool IgnoreTimeScale) {
  Updater::AddUpdate(UpdateCall::to<&ActionBasic::OnUpdate>(this), IgnoreTimeScale);
  OnInit1();
}

void ActionBasic::DeInit() {
  OnDeInit();
  ActionClear();
  Updater::RemoveUpdate(UpdateCall::to<&ActionBasic::OnUpdate>(this));
}

void ActionBasic::ActionClear() {
  actionList_.clear();
  OnActionClear();
}

void ActionBasic::OnUpdate(float) {
  if (actionList_.empty()) return;
  const auto action = actionList_.front();  // kept alive, since it may clear the queue
  action->Init();
  action->Update();
  // The step may have cleared or refilled the queue; popping without this check could lose another
  // step.
  if (action->IsEnd() && !actionList_.empty() && actionList_.front() == action) actionList_.pop_front();
}

}  // namespace game
