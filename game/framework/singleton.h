// Managers with a single instance. The first call of Instance() creates it, from any thread; it exists until the
// program ends. Managers that live on an object of the scene are in scene_singleton.h.
//
//   class EventManager : public SingleClass<EventManager> { … };     EventManager::Instance().…
#pragma once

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

template <class T>
class SingleClass : public Singleton<T>, public ModuleBase {};  // can be registered as a module

}  // namespace game
