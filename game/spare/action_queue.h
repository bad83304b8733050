// Nothing uses these yet: what waits is a Routine (engine/app/routine.h).
//
// Steps that are done one after the other: wait a second, then call this, then do those two side by side.
//
//   queue.Init(true);                                          // true: goes on while the game is paused
//   queue.AddActionWaitDelegate(1, [this] { open(); });
//
// A step begins in the tick in which it comes to the front; the next one a tick after it has ended.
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

  // All are optional. The first two are asked once, as the step begins; the others in each tick.
  std::function<bool()> ConditionBase;                  // false: the step ends without doing anything
  std::function<bool(const std::any&)> ConditionBase1;  // the same, asked with the data below
  std::any ConditionBase1Data;
  std::function<bool()> ConditionUpdate;    // true: the step ends
  std::function<bool()> ConditionContinue;  // false: nothing is done in this tick

  bool IsEnd() const { return mIsEnd; }
  void Init();
  void Update();
  void End();
  void ForceEnd();
  void Reset() { mIsEnd = isInit = false; }  // so that it can run again

 protected:
  virtual void OnInit() = 0;
  virtual void OnUpdate() {}
  virtual void OnForceEnd() {}
  virtual void OnEnd() {}
  virtual void OnEnd1() {}  // after it, for classes derived twice

 private:
  uint64_t mEndFrame = 0;
  bool mIsEnd = false, isInit = false;
};

class ActionWait : public ActionBase {
 public:
  explicit ActionWait(float waitTime, bool realTime = false) : waitTime(waitTime), realTime(realTime) {}

 protected:
  void OnInit() override { startTime = time(); }
  void OnUpdate() override;

 private:
  double time() const { return realTime ? Updater::unscaleAliveTime() : Updater::AliveTime(); }
  double startTime = 0;
  float waitTime;
  bool realTime;
};

class ActionDelegate : public ActionBase {
 public:
  explicit ActionDelegate(std::function<void()> action) : action(std::move(action)) {}

 protected:
  void OnInit() override {
    if (action) action();
    End();
  }

 private:
  std::function<void()> action;
};

class ActionParallel : public ActionBase {  // ends with the last of its steps
 public:
  void Add(std::shared_ptr<ActionBase> action) { list.push_back(std::move(action)); }

 protected:
  void OnInit() override {}
  void OnUpdate() override;
  void OnForceEnd() override;

 private:
  std::vector<std::shared_ptr<ActionBase>> list;
};

struct ActionShowMaskUI : ActionBase {  // takes its turn and ends; no mask hears of it
  explicit ActionShowMaskUI(bool show) : show(show) {}
  bool show;

 protected:
  void OnInit() override { End(); }
};

struct ActionUIBase : ActionBase {  // stays until somebody ends it
 protected:
  void OnInit() override {}
};

class ActionBasic {
 public:
  ActionBasic() = default;
  ActionBasic(const ActionBasic&) = delete;
  virtual ~ActionBasic();  // leaves out the hooks below

  void Init(bool IgnoreTimeScale);
  void DeInit();
  void ActionClear();  // the current step is dropped as it stands

  void AddAction(std::shared_ptr<ActionBase> action) { actionList.push_back(std::move(action)); }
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
  int GetActionCount() const { return int(actionList.size()); }

 protected:
  virtual void OnInit1() {}
  virtual void OnDeInit() {}
  virtual void OnActionClear() {}

 private:
  void OnUpdate(float);
  std::deque<std::shared_ptr<ActionBase>> actionList;
};

}  // namespace game
