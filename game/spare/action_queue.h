// Runs steps one after the other: wait a second, then call this, then do those two side by side. For anything that
// waits, the game uses a Routine instead (engine/app/routine.h).
//
//   queue.Init(true);                                          // true: continues while the game is paused
//   queue.AddActionWaitDelegate(1, [this] { open(); });
//
// A step begins in the update in which it reaches the front, and the next one in the update after its end.
#pragma once

#include <any>
#include <deque>
#include <functional>
#include <memory>
#include <vector>

#include "engine/app/frame.h"
#include "game/engine.h"
#include "game/framework/update_hub.h"

namespace game {

class ActionBase {
 public:
  virtual ~ActionBase() = default;

  // All of these are optional. The first two are checked once, when the step begins; the others in each update.
  std::function<bool()> ConditionBase;                  // false: the step is skipped
  std::function<bool(const std::any&)> ConditionBase1;  // the same, with the data below as argument
  std::any ConditionBase1Data;
  std::function<bool()> ConditionUpdate;    // true: the step ends
  std::function<bool()> ConditionContinue;  // false: does nothing in this update

  bool IsEnd() const { return isEnd_; }
  void Init();
  void Update();
  void End();
  void ForceEnd();
  void Reset() { isEnd_ = isInit_ = false; }  // so that it can run again

 protected:
  virtual void OnInit() = 0;
  virtual void OnUpdate() {}
  virtual void OnForceEnd() {}
  virtual void OnEnd() {}
  virtual void OnEnd1() {}  // called after OnEnd, for classes that are derived again

 private:
  uint64_t endFrame_ = 0;
  bool isEnd_ = false, isInit_ = false;
};

class ActionWait : public ActionBase {
 public:
  explicit ActionWait(float waitTime, bool realTime = false) : waitTime_(waitTime), realTime_(realTime) {}

 protected:
  void OnInit() override { startTime_ = time(); }
  void OnUpdate() override;

 private:
  double time() const { return realTime_ ? Updater::unscaleAliveTime() : Updater::AliveTime(); }
  double startTime_ = 0;
  float waitTime_;
  bool realTime_;
};

class ActionDelegate : public ActionBase {
 public:
  explicit ActionDelegate(std::function<void()> action) : action_(std::move(action)) {}

 protected:
  void OnInit() override {
    if (action_) action_();
    End();
  }

 private:
  std::function<void()> action_;
};

class ActionParallel : public ActionBase {  // ends when all of its steps have ended
 public:
  void Add(std::shared_ptr<ActionBase> action) { list_.push_back(std::move(action)); }

 protected:
  void OnInit() override {}
  void OnUpdate() override;
  void OnForceEnd() override;

 private:
  std::vector<std::shared_ptr<ActionBase>> list_;
};

struct ActionShowMaskUI : ActionBase {  // takes a turn but does nothing: no mask reacts to it
  explicit ActionShowMaskUI(bool show) : show(show) {}
  bool show;

 protected:
  void OnInit() override { End(); }
};

struct ActionUIBase : ActionBase {  // lasts until other code ends it
 protected:
  void OnInit() override {}
};

class ActionBasic {
 public:
  ActionBasic() = default;
  ActionBasic(const ActionBasic&) = delete;
  virtual ~ActionBasic();  // doesn't call the hooks below

  void Init(bool IgnoreTimeScale);
  void DeInit();
  void ActionClear();  // the current step is dropped without ending

  void AddAction(std::shared_ptr<ActionBase> action) { actionList_.push_back(std::move(action)); }
  void AddActionWait(float waitTime) { AddAction(std::make_shared<ActionWait>(waitTime)); }
  void AddActionIgnoreWait(float waitTime) { AddAction(std::make_shared<ActionWait>(waitTime, true)); }
  void AddActionDelegate(std::function<void()> action) {
    AddAction(std::make_shared<ActionDelegate>(std::move(action)));
  }
  void AddActionWaitDelegate(float waitTime, std::function<void()> action) {
    AddActionWait(waitTime);
    AddActionDelegate(std::move(action));
  }
  void AddActionIgnoreWaitDelegate(float waitTime, std::function<void()> action) {
    AddActionIgnoreWait(waitTime);
    AddActionDelegate(std::move(action));
  }
  int GetActionCount() const { return int(actionList_.size()); }

 protected:
  virtual void OnInit1() {}
  virtual void OnDeInit() {}
  virtual void OnActionClear() {}

 private:
  void OnUpdate(float);
  std::deque<std::shared_ptr<ActionBase>> actionList_;
};

}  // namespace game
