// Managers with a single instance. The first call of Instance() creates it, from any thread; it exists until the
// program ends. Managers that live on an object of the scene are in scene_singleton.h.
//
//   class EventManager : public SingleClass<EventManager> { … };     EventManager::Instance().…
#pragma once

#include "engine/base/delegate.h"
#include "game/framework/module.h"

namespace game {

template <class T>
class Singleton {
 public:
  static T& Instance() {
    static T* const only = new T;  // never freed: others may still use it while the program ends
    return *only;
  }
};

template <class T>
using CInstance = Singleton<T>;

// Called when another player signs in: forget here what you keep about the last one. The settings are reset already.
//
//   AT_START(onAnotherPlayer += Delegate<>::to<&Forget>());
constinit inline Calls<> onAnotherPlayer;

// For managers that only keep what is known about a player: when another one signs in, a new object takes their place.
//
//   class MonthCardManager : public PlayersOwn<MonthCardManager> { … };
template <class T>
class PlayersOwn {
 public:
  static T& Instance() {
    static T* const only = create();
    return *only;
  }

 private:
  static T* create() {
    onAnotherPlayer += Delegate<>::to<&renew>();
    return new T;
  }
  static void renew() { Instance() = T(); }
};

template <class T>
class SingleClass : public Singleton<T>, public ModuleBase {};  // can be registered as a module

}  // namespace game
