#include "game/spare/task.h"

namespace game {

void TaskManager::Remove(const TaskBase* task) {
  for (Entry& entry : tasks_) {
    if (entry.task.get() == task) entry.removed = true;
  }
}

void TaskManager::RemoveTag(const std::string& tag) {
  for (Entry& entry : tasks_) {
    if (entry.tag == tag) entry.removed = true;
  }
}

void TaskManager::OnUpdate(float deltaTime) {
  std::erase_if(tasks_, [](const Entry& entry) { return entry.removed; });
  const size_t count = tasks_.size();  // tasks that are added during the loop begin with the next update
  for (size_t i = 0; i < count; ++i) {
    const auto task = tasks_[i].task;
    if (task->Update(deltaTime) == TaskState::Success) Remove(task.get());
  }
}

void SimpleTimer::Start(float time, std::function<void()> onFinish) {
  OnFinish = std::move(onFinish);
  Total = time;
  IsOn = true;
}

void SimpleTimer::Update(float deltaTime) {
  if (!IsOn) return;
  Current += deltaTime;
  if (Current < Total) return;
  IsOn = false;
  if (const auto finish = OnFinish) finish();  // a copy, since the callback may delete the timer
}

}  // namespace game
