#include "game/spare/action_queue.h"

#include <algorithm>

namespace game {

void ActionBase::Init() {
  if (isInit || (mIsEnd && mEndFrame == now().frame)) return;
  mIsEnd = false;
  OnInit();
  if (mIsEnd) return;
  isInit = true;
  if (ConditionBase && !ConditionBase()) return End();
  if (ConditionBase1 && !ConditionBase1(ConditionBase1Data)) End();
}

void ActionBase::Update() {
  if (mIsEnd) return;
  if (ConditionUpdate && ConditionUpdate()) return End();
  if (!ConditionContinue || ConditionContinue()) OnUpdate();
}

void ActionBase::End() {
  mEndFrame = now().frame;
  mIsEnd = true;
  isInit = false;
  OnEnd();
  OnEnd1();
}

void ActionBase::ForceEnd() {
  if (mIsEnd) return;
  OnForceEnd();
  End();
}

void ActionWait::OnUpdate() {
  constexpr double Tolerance = 1e-5;  // so that t seconds always take 60 t frames, rounded up
  if (time() - startTime >= double(waitTime) - Tolerance) End();
}

void ActionParallel::OnUpdate() {
  const auto running = list;  // a copy, since steps may add others
  for (const auto& action : running) {
    if (action->IsEnd()) continue;
    action->Init();
    action->Update();
  }
  if (std::all_of(list.begin(), list.end(), [](const auto& action) { return action->IsEnd(); })) End();
}

void ActionParallel::OnForceEnd() {
  for (const auto& action : list) action->ForceEnd();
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
  actionList.clear();
  OnActionClear();
}

void ActionBasic::OnUpdate(float) {
  if (actionList.empty()) return;
  const auto action = actionList.front();  // kept alive, since it may clear the queue
  action->Init();
  action->Update();
  if (action->IsEnd() && !actionList.empty() && actionList.front() == action) actionList.pop_front();
}

}  // namespace game
