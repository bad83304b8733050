// Modules: the game's long-lived managers, which the module centre starts, updates and ends.
//
// Override the hooks that the module needs. It is only updated, paused and focused while it is initialised.
#pragma once

#include <vector>

#include "game/engine.h"

namespace game {

class ModuleBase {
 public:
  virtual ~ModuleBase() = default;

  int ModuleType() const { return type_; }  // bit mask of its initialisation passes
  void ModuleType(int type) { type_ = type; }
  bool IsInited() const { return inited_; }

  virtual void Awake() {}                            // once, after registration
  virtual bool Init(int) { return inited_ = true; }  // false: it is left out until a later pass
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

// Passes each call to its modules in order of registration (Reset and Destroy: in reverse). An exception from a module
// is logged and doesn't affect the others. A container is itself a module.
class ModuleContainer : public ModuleBase {
 public:
  bool AddModule(ModuleBase* module, int moduleType);  // refused during a call; adding a module twice changes nothing

  void Awake() override;
  bool Init(int moduleType) override;  // initialises the pass's remaining modules; true if all succeed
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

  std::vector<ModuleBase*> modules_;
  bool busy_ = false;
};

}  // namespace game
