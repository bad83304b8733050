// Modules: the long-lived managers of the game, started, ticked and ended together by the module centre.
//
// A module overrides the hooks that it needs. It is ticked, paused and focused only while it is initialised.
#pragma once

#include <vector>

#include "game/engine.h"

namespace game {

class ModuleBase {
 public:
  virtual ~ModuleBase() = default;

  int ModuleType() const { return type_; }  // bit mask of the initialisation passes that it belongs to
  void ModuleType(int type) { type_ = type; }
  bool IsInited() const { return inited_; }

  virtual void Awake() {}                            // once, when it has been registered
  virtual bool Init(int) { return inited_ = true; }  // in its pass; false: it stays out until a later one
  virtual void Reset(int) { inited_ = false; }       // back to before Init
  virtual void Destroy() { Reset(-1); }
  virtual void Pause(bool) {}
  virtual void Focus(bool) {}
  virtual void OnUpdate(float) {}
  virtual void LateUpdate(float) {}
  virtual void FixedUpdate() {}  // each frame in which game time runs

 protected:
  void IsInited(bool inited) { inited_ = inited; }

 private:
  int type_ = 0;
  bool inited_ = false;
};

// Hands each call to its modules in order of registration (Reset and Destroy: backwards). What one of them throws is
// logged and does not reach the others. A container is a module itself.
class ModuleContainer : public ModuleBase {
 public:
  bool AddModule(ModuleBase* module, int moduleType);  // refused while a call runs; a second time changes nothing

  void Awake() override;
  bool Init(int moduleType) override;  // those of the pass that are not initialised yet; did all succeed?
  void Reset(int moduleType) override;
  void Destroy() override;
  void Pause(bool paused) override;
  void Focus(bool focused) override;
  void OnUpdate(float deltaTime) override;
  void LateUpdate(float deltaTime) override;
  void FixedUpdate() override;

 private:
  template <class Visit>
  bool ForEachModule(Visit visit, bool reverse = false);
  template <class Visit>
  void forEachInited(Visit visit);

  std::vector<ModuleBase*> modules;
  bool busy = false;
};

}  // namespace game
