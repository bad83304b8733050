// Events that are identified by the type of their data, for code that doesn't know the game's event bus. The game uses
// EventDispatcher instead (game/events/event_dispatcher.h).
//
//   EventDispatch::Eventdp().Reg<FileArrived>(this, [this](const FileArrived& file) { … });
//   EventDispatch::Eventdp().Send(FileArrived{name});
//
// A target has one receiver for each type, the first to be registered. The latest target is called first.
#pragma once

#include <functional>
#include <map>
#include <typeindex>
#include <vector>

#include "engine/base/guard.h"
#include "game/engine.h"

namespace game {

class EventDispatch {
 public:
  static EventDispatch& Eventdp() {
    static EventDispatch only;
    return only;
  }

  template <class T>
  void Reg(const void* target, std::function<void(const T&)> receiver) {
    if (!receiver || find(typeid(T), target)) return;
    receiver_[typeid(T)].push_back({target, [=](const void* payload) { receiver(*static_cast<const T*>(payload)); }});
  }
  template <class T>
  void UnReg(const void* target) {
    std::erase_if(receiver_[typeid(T)], [=](const EventObject& object) { return object.Target == target; });
  }
  void UnRegAllEvent(const void* target) {
    for (auto& [type, group] : receiver_) {
      std::erase_if(group, [=](const EventObject& object) { return object.Target == target; });
    }
  }

  template <class T>
  void Send(const T& payload) {
    const std::vector<EventObject> group = receiver_[typeid(T)];
    for (auto object = group.rbegin(); object != group.rend(); ++object) {
      if (!find(typeid(T), object->Target)) continue;  // it was removed meanwhile
      guarded([&] { object->EventDelegate(&payload); });
    }
  }

 private:
  struct EventObject {
    const void* Target;
    std::function<void(const void* payload)> EventDelegate;
  };
  bool find(std::type_index type, const void* target) {
    const auto& group = receiver_[type];
    return std::any_of(group.begin(), group.end(), [=](const EventObject& object) { return object.Target == target; });
  }
  std::map<std::type_index, std::vector<EventObject>> receiver_;
};

}  // namespace game
