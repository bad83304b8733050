// Work that is done step by step: a task is updated until it returns Success. The game uses a Routine instead
// (engine/app/routine.h).
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "game/framework/singleton.h"

namespace game {

enum class TaskState { Running, Success, Break };

class TaskBase {
 public:
  virtual ~TaskBase() = default;
  virtual TaskState Update(float deltaTime) = 0;
};

// Runs tasks side by side. Adding and removing takes effect with the next update. A task that returns Break continues.
class TaskManager : public SingleClass<TaskManager> {
 public:
  void Add(std::string type, std::shared_ptr<TaskBase> task) { tasks_.push_back({std::move(type), std::move(task)}); }
  void Remove(const TaskBase* task);
  void RemoveTag(const std::string& tag);
  void OnUpdate(float deltaTime) override;

 private:
  struct Entry {
    std::string tag;
    std::shared_ptr<TaskBase> task;
    bool removed = false;
  };
  std::vector<Entry> tasks_;
};

class SimpleTimer {  // counts down once; its owner must update it
 public:
  void Start(float time, std::function<void()> onFinish);
  void Update(float deltaTime);

  float Current = 0, Total = 0;
  bool IsOn = false;
  std::function<void()> OnFinish;
};

}  // namespace game
