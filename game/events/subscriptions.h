// The callbacks of one owner. They end when it clears them or is freed; whatever calls them may be gone by then.
//
//   heard_.add(EventType::ApplicationPause, [this](auto&) { Pause(); });
//   heard_.add(battle.player->OnDamaged, [this](auto...) { calm_ = 0; });
//   heard_.add(battle.listener, "InGame_Event_GameOver", [this](auto&) { Leave(); });
#pragma once

#include <optional>

#include "game/events/event_dispatcher.h"
#include "game/events/listener.h"

namespace game {

class Subscriptions {
 public:
  template <class F>
  void add(int eventID, F answer) {
    EventManager::Dispatcher().AddReceiver(eventID, EventDelegate::with(&*life_, std::move(answer)));
  }
  template <class... A, class F>
  void add(Calls<A...>& calls, F answer) {
    calls += Delegate<A...>::with(&*life_, std::move(answer));
  }
  template <class F>
  void add(Listener& listener, Listener::Key key, F answer) {
    listener.Add(key, Listener::Callback::with(&*life_, std::move(answer)));
  }
  void clear() { life_.emplace(); }

 private:
  std::optional<Thing> life_{std::in_place};  // the callbacks refer to it weakly
};

}  // namespace game
