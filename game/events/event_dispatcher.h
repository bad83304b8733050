// The event bus: push an event under its number, and all receivers that are registered for this number get it.
//
//   EventManager::Dispatcher().AddReceiver(EventType::ApplicationPause, EventDelegate::to<&MainPanel::OnPause>(this));
//   EventManager::Dispatcher().PushEvent(EventType::ApplicationPause, true);
//
// An immediate event has reached all its receivers when the call returns, and allocates nothing unless it carries an
// object. A delayed event waits for the late part of the frame. Receivers are called in order of registration, each
// once. Exceptions from a receiver are logged and reach nobody else. Main thread only.
#pragma once

#include <array>
#include <deque>
#include <unordered_map>
#include <vector>

#include "engine/base/delegate.h"
#include "game/engine.h"
#include "game/events/event_value.h"
#include "game/framework/singleton.h"

namespace game {

struct Event : EventArgs {
  int eventID = 0;
};
using EventDelegate = Delegate<const Event&>;

class EventDispatcher {
 public:
  // How many delayed events one Update delivers at most; negative: all.
  explicit EventDispatcher(int processRate = -1) : processRate_(processRate) {}

  void AddReceiver(int eventID, EventDelegate callback);  // an equal one is only registered once
  void RemoveReceiver(int eventID, const EventDelegate& callback);

  template <class... A>
  void PushEvent(int eventID, const A&... args) {
    const std::array<EventValue, sizeof...(A)> values{EventValue(args)...};
    ProcessEvent({{values}, eventID});
  }
  template <class... A>
  void PushEventDelay(int eventID, const A&... args) {
    eventQueue_.push_back({eventID, {EventValue(args)...}});
  }

  // For values whose types are only known at run time. Uses as many as `narg` says, but no more than there are.
  void PushEventForDebug(int eventID, std::span<const EventValue> args, int narg, bool immediately);

  void Update();  // delivers the delayed events, including those that are pushed meanwhile

  EventDelegate defaultHandle;  // gets every event, after its receivers

 private:
  struct Delayed {
    int eventID;
    std::vector<EventValue> values;
  };
  // While an event is delivered, a removed receiver leaves an empty place, so that the loop keeps its position.
  struct Receivers {
    std::vector<EventDelegate> list;
    int walks = 0;
    size_t next(size_t from) const;
    void deliver(const Event& event);
  };
  void ProcessEvent(const Event& event);

  std::unordered_map<int, Receivers> receivers_;
  std::deque<Delayed> eventQueue_;
  int processRate_;
};

// Holds the one event bus, and delivers its delayed events in the late part of each frame.
class EventManager : public SingleClass<EventManager> {
 public:
  static EventDispatcher& Dispatcher() { return Instance().dispatcher_; }
  void LateUpdate(float) override { dispatcher_.Update(); }

 private:
  EventDispatcher dispatcher_;
};

}  // namespace game
