// Managers that are components: Instance() makes an object with one at its first call, and again once that object has
// been destroyed. It may also stand in a layout; a second one that comes later gives way, object and all. In place of
// created() and destroyed() a manager overrides OnInstanceCreate() and OnInstanceDestroy().
//
//   class UpdateManager : public MonoGlobalSingleton<UpdateManager> { … };     lives on "SingletonUpdateManager"
//   class MMPManager : public CMonoInstance<MMPManager> { … };                 lives on "MMPManager"
#pragma once

#include "engine/scene/object.h"
#include "game/engine.h"
#include "game/framework/class_name.h"
#include "game/framework/glog.h"

namespace game {

template <class T>
class CMonoInstance : public Component {
 public:
  static T& Instance() {
    if (!known()) known() = &create(T::ObjectName()).template add<T>();
    return *known();
  }
  static T* Existing() { return known().get(); }  // makes none
  static std::string ObjectName() { return className<T>(); }

 protected:
  virtual void OnInstanceCreate() {}
  virtual void OnInstanceDestroy() {}
  void created() override {
    if (known()) return destroy(object());
    known() = static_cast<T*>(this);
    chosen = true;
    OnInstanceCreate();
  }
  void destroyed() override {
    if (chosen) OnInstanceDestroy();
  }

 private:
  static Ref<T>& known() {
    static Ref<T> only;
    return only;
  }
  bool chosen = false;
};

template <class T>
class MonoGlobalSingleton : public CMonoInstance<T> {
 public:
  static std::string ObjectName() { return "Singleton" + className<T>(); }
  void Step() { Speaker::Highlight(className<T>() + " step."); }  // names it in the log; asking for it has made it
};

// The tree lives as long as the program, so the other kinds differ in nothing that could be seen.
template <class T>
using MonoSceneSingleton = MonoGlobalSingleton<T>;
template <class T>
using SingletonMono = CMonoInstance<T>;
template <class T>
using SceneFindSingleton = CMonoInstance<T>;

}  // namespace game
