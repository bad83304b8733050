// Managers that are components. The first call of Instance() creates an object with the manager, and so does a later
// call if that object was destroyed. A layout may also contain the manager; if one exists already, the new one is
// destroyed with its object. Override OnInstanceCreate() and OnInstanceDestroy() instead of created() and destroyed().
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
  static T* Existing() { return known().get(); }  // doesn't create one
  static std::string ObjectName() { return className<T>(); }

 protected:
  virtual void OnInstanceCreate() {}
  virtual void OnInstanceDestroy() {}
  void created() override {
    if (known()) return destroy(object());
    known() = static_cast<T*>(this);
    chosen_ = true;
    OnInstanceCreate();
  }
  void destroyed() override {
    if (chosen_) OnInstanceDestroy();
  }

 private:
  static Ref<T>& known() {
    static Ref<T> only;
    return only;
  }
  bool chosen_ = false;
};

template <class T>
class MonoGlobalSingleton : public CMonoInstance<T> {
 public:
  static std::string ObjectName() { return "Singleton" + className<T>(); }
  void Step() { Speaker::Highlight(className<T>() + " step."); }  // creates the manager if necessary, and logs its name
};

// The object tree lives as long as the program, so the other kinds behave the same.
template <class T>
using MonoSceneSingleton = MonoGlobalSingleton<T>;
template <class T>
using SingletonMono = CMonoInstance<T>;
template <class T>
using SceneFindSingleton = CMonoInstance<T>;

}  // namespace game
