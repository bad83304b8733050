// A hub for messages with names: the battle has one, its HUD another.
//
//   listener.Add("InGame_Event_WeaponAdd", Listener::Callback::to<&Hud::OnWeapon>(this));
//   listener.Broadcast("InGame_Event_WeaponAdd", weaponId, true);
//
// Calls are carried out one after the other: whatever a callback adds, removes or broadcasts waits until the current
// message has reached everyone. Callbacks are called in the order in which they were added; their exceptions are
// logged. If a message is sent very often, keep its Key in a constant, which saves the look-up. Main thread only.
#pragma once

#include <array>
#include <deque>
#include <string_view>
#include <vector>

#include "engine/base/delegate.h"
#include "game/engine.h"
#include "game/events/event_value.h"

namespace game {

class Listener {
 public:
  using Callback = Delegate<const EventArgs&>;
  class Key {  // a name, numbered when it is first used
   public:
    Key(std::string_view name);
    Key(const char* name) : Key(std::string_view(name)) {}
    size_t number;
  };

  template <class... A>
  void Broadcast(Key key, const A&... args) {
    const std::array<EventValue, sizeof...(A)> values{EventValue(args)...};
    AddOperation(Type::Broadcast, key, {values});
  }
  // Also delivered to the first callback that is added later.
  template <class... A>
  void BroadcastStorageMessage(Key key, const A&... args) {
    const std::array<EventValue, sizeof...(A)> values{EventValue(args)...};
    AddOperation(Type::Store, key, {values});
  }
  void Add(Key key, Callback callback) { AddOperation(Type::Add, key, {}, std::move(callback)); }  // only once each
  void Remove(Key key, Callback callback) { AddOperation(Type::Remove, key, {}, std::move(callback)); }
  void Clear() { AddOperation(Type::Clear, Key(""), {}); }  // removes all callbacks

 private:
  enum class Type { Broadcast, Store, Add, Remove, Clear };
  using Values = std::vector<EventValue>;
  struct Operation {
    Type type;
    Key key;
    Values args;
    Callback callback;
  };
  struct Entry {
    std::vector<Callback> callbacks;
    std::vector<Values> stored;
  };
  void AddOperation(Type type, Key key, EventArgs args, Callback callback = {});
  void carryOut(Type type, Key key, const EventArgs& args, const Callback& callback);

  std::vector<Entry> entries_;  // by the key's number
  std::deque<Operation> waitOperations_;
  bool working_ = false;
};

}  // namespace game
