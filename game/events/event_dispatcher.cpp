/*
 * Keeps a list of receivers per event number and delivers events to it, at once or from a queue
 * that Update drains. Deliveries can nest, because a receiver may push, add or remove during its
 * own call; therefore each list counts the walks in progress and is compacted only when there are
 * none.
 */
#include "game/events/event_dispatcher.h"

#include <algorithm>

#include "engine/base/guard.h"

namespace game {

void EventDispatcher::AddReceiver(int eventID, EventDelegate callback) {
  auto& [list, walks] = receivers_[eventID];
  if (walks == 0) std::erase_if(list, std::logical_not<>());  // removed ones, and those whose targets have been freed
  if (callback && std::find(list.begin(), list.end(), callback) == list.end()) list.push_back(std::move(callback));
}

void EventDispatcher::RemoveReceiver(int eventID, const EventDelegate& callback) {
  const auto found = receivers_.find(eventID);
  if (found == receivers_.end() || !callback) return;
  auto& [list, walks] = found->second;
  const auto at = std::find(list.begin(), list.end(), callback);
  if (at == list.end()) return;
  if (walks > 0) {
    *at = {};
  } else {
    list.erase(at);
  }
}

size_t EventDispatcher::Receivers::next(size_t from) const {
  while (from < list.size() && !list[from]) ++from;
  return from;
}

// The check for a further receiver comes before each call, so one that the last call adds waits for the next event.
void EventDispatcher::Receivers::deliver(const Event& event) {
  ++walks;
  bool more = true;
  for (size_t at = next(0); more && at < list.size(); at = next(at + 1)) {
    // Decided before the call: with receivers A and B, one that B adds is not reached, but one
    // that A adds still is.
    more = next(at + 1) < list.size();
    guarded([&] { list[at](event); });
  }
  --walks;
}

void EventDispatcher::ProcessEvent(const Event& event) {
  const auto found = receivers_.find(event.eventID);
  // The entry stays in place if a receiver registers a new number meanwhile, since a rehash
  // doesn't move the elements of an unordered_map.
  if (found != receivers_.end()) found->second.deliver(event);
  if (defaultHandle) defaultHandle(event);
}

void EventDispatcher::PushEventForDebug(int eventID, std::span<const EventValue> args, int narg, bool immediately) {
  const auto values = args.first(size_t(std::clamp(narg, 0, int(args.size()))));
  if (immediately) return ProcessEvent({{values}, eventID});
  eventQueue_.push_back({eventID, std::vector<EventValue>(values.begin(), values.end())});
}

void EventDispatcher::Update() {
  // A negative budget counts away from 0, so that only an empty queue ends the loop.
  for (int budget = processRate_; budget != 0 && !eventQueue_.empty(); --budget) {
    // Taken out first, since receivers may push to the queue while they read these values.
    const Delayed event = std::move(eventQueue_.front());
    eventQueue_.pop_front();
    ProcessEvent({{event.values}, event.eventID});
  }
}

}  // namespace game
