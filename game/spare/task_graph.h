// Tasks that consist of others, and tasks that only wait. For anything that waits, the game uses a Routine instead
// (engine/app/routine.h), and Battle::after() in battles.
#pragma once

#include <algorithm>
#include <concepts>
#include <deque>
#include <optional>

#include "game/framework/glog.h"
#include "game/spare/task.h"

namespace game {

class TaskQueue : public TaskBase {  // runs its tasks one after the other
 public:
  void AddTask(std::shared_ptr<TaskBase> task) { queue_.push_back(std::move(task)); }
  TaskState Update(float deltaTime) override {
    if (queue_.empty()) return TaskState::Success;
    const TaskState state = queue_.front()->Update(deltaTime);
    if (state != TaskState::Success) return state;
    queue_.pop_front();
    return queue_.empty() ? TaskState::Success : TaskState::Running;
  }

 private:
  std::deque<std::shared_ptr<TaskBase>> queue_;
};

class TaskParallel : public TaskBase {  // runs its tasks side by side, until one breaks off or all have succeeded
 public:
  void AddTask(std::shared_ptr<TaskBase> task) { added_.push_back(std::move(task)); }
  int Count() const { return int(added_.size() + list_.size()); }
  TaskState Update(float deltaTime) override {
    std::ranges::move(std::exchange(added_, {}), std::back_inserter(list_));
    List left;
    for (const auto& task : List(list_)) {
      const TaskState state = task->Update(deltaTime);
      if (state == TaskState::Break) return state;
      if (state == TaskState::Running) left.push_back(task);
    }
    list_ = std::move(left);
    return list_.empty() ? TaskState::Success : TaskState::Running;
  }

 private:
  using List = std::vector<std::shared_ptr<TaskBase>>;
  List added_, list_;
};

class TaskWait : public TaskBase {
 public:
  explicit TaskWait(float waitTime, std::function<void()> callback = {})
      : left_(waitTime), callback_(std::move(callback)) {}
  TaskState Update(float deltaTime) override {
    if ((left_ -= deltaTime) > 0) return TaskState::Running;
    if (callback_) callback_();
    return TaskState::Success;
  }

 private:
  float left_;
  std::function<void()> callback_;
};

class TaskImmediately : public TaskWait {  // succeeds in its first update
 public:
  explicit TaskImmediately(std::function<void()> callback) : TaskWait(0, std::move(callback)) {}
};

class TaskConditional : public TaskBase {  // waits until the condition is true, but no longer than the time limit
 public:
  explicit TaskConditional(std::function<bool()> condition, std::optional<float> maxTime = {})
      : condition_(std::move(condition)), left_(maxTime) {
    if (!condition_) GLog::LogError("Task conditional action is null.");
  }
  TaskState Update(float deltaTime) override {
    if (!condition_ || condition_()) return TaskState::Success;
    return left_ && (*left_ -= deltaTime) <= 0 ? TaskState::Success : TaskState::Running;
  }

 private:
  std::function<bool()> condition_;
  std::optional<float> left_;
};

// A step for TaskWeightHandler: it sets its State when it has finished.
class TaskItemBase : public TaskBase {
 public:
  explicit TaskItemBase(int weight = 0) : Weight(weight) {}
  int Weight;
  bool ForceBreak = false;  // no other step follows
  TaskState State = TaskState::Running;

  void Start() { State = TaskState::Running, OnStart(); }
  TaskState Update(float deltaTime) override { return OnUpdate(deltaTime), State; }
  void Finish() { OnFinish(); }

 protected:
  virtual void OnStart() {}
  virtual void OnUpdate(float) {}
  virtual void OnFinish() {}
};

// Runs steps one after the other, highest weight first, equal ones in the order of adding, then starts again. Each step
// takes at least one update. Steps may stop the handler, and add or remove steps, even themselves.
template <std::derived_from<TaskItemBase> T>
class TaskWeightHandler {
 public:
  using Item = std::shared_ptr<T>;

  virtual ~TaskWeightHandler() = default;
  void Add(Item item) {
    const auto after = std::ranges::find_if(items_, [&](const Item& other) { return other->Weight < item->Weight; });
    items_.insert(after, std::move(item));
  }
  void Remove(Item item) { std::erase(items_, item); }
  Item GetFirst() const { return items_.empty() ? nullptr : items_.front(); }
  Item GetNext() const {
    const auto current = std::ranges::find(items_, current_);
    return current == items_.end() || current + 1 == items_.end() ? GetFirst() : current[1];
  }

  void Start() { OnStart(), begin(GetFirst()); }
  void Stop() { current_.reset(), OnStop(); }
  void Update(float deltaTime) {
    const Item current = current_;
    if (!current || current->Update(deltaTime) != TaskState::Success || current != current_) return;
    current->Finish();
    if (!current->ForceBreak) return begin(GetNext());
    current_.reset();
    OnForceBreak();
  }

 protected:
  virtual void OnStart() {}
  virtual void OnStop() {}
  virtual void OnForceBreak() {}

 private:
  void begin(Item item) {
    current_ = item;
    if (item) item->Start();
  }

  std::vector<Item> items_;
  Item current_;
};

}  // namespace game
