// The event bus: whoever has news pushes an event under its number, whoever wants them registers a receiver.
//
//   EventManager::Dispatcher().AddReceiver(EventType::ApplicationPause, EventDelegate::to<&MainPanel::OnPause>(this));
//   EventManager::Dispatcher().PushEvent(EventType::ApplicationPause, true);
//
// An event pushed at once has reached all its receivers when the call returns, and allocates nothing unless it carries
// an object; a delayed one waits for the late part of the frame. Receivers are called in order of registration, each
// once. What one of them throws is logged and does not reach the others or the pusher. Main thread only.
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
  // How many delayed events one Update delivers at most; below 0: all.
  explicit EventDispatcher(int processRate = -1) : m_processRate(processRate) {}

  void AddReceiver(int eventID, EventDelegate callback);  // nothing when an equal one is there
  void RemoveReceiver(int eventID, const EventDelegate& callback);

  template <class... A>
  void PushEvent(int eventID, const A&... args) {
    const std::array<EventValue, sizeof...(A)> values{EventValue(args)...};
    ProcessEvent({{values}, eventID});
  }
  template <class... A>
  void PushEventDelay(int eventID, const A&... args) {
    m_eventQueue.push_back({eventID, {EventValue(args)...}});
  }

  // For values whose kinds are known only while the game runs: as many as both say.
  void PushEventForDebug(int eventID, std::span<const EventValue> args, int narg, bool immediately);

  void Update();  // delivers the delayed events, those that are pushed meanwhile too

  EventDelegate defaultHandle;  // hears every event, after its receivers

 private:
  struct Delayed {
    int eventID;
    std::vector<EventValue> values;
  };
  // Receivers that are removed while their event is on its way leave an empty place, so that the walk keeps its own.
  struct Receivers {
    std::vector<EventDelegate> list;
    int walks = 0;
    size_t next(size_t from) const;
    void deliver(const Event& event);
  };
  void ProcessEvent(const Event& event);

  std::unordered_map<int, Receivers> m_receivers;
  std::deque<Delayed> m_eventQueue;
  int m_processRate;
};

// Holds the one bus and drains it in the late part of each frame.
class EventManager : public SingleClass<EventManager> {
 public:
  static EventDispatcher& Dispatcher() { return Instance().m_dispatcher; }
  void LateUpdate(float) override { m_dispatcher.Update(); }

 private:
  EventDispatcher m_dispatcher;
};

}  // namespace game
