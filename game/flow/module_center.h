// The list of the game's modules. See game/framework/module.h for what a module is.
#pragma once

#include "game/framework/singleton.h"

namespace game {

class ModuleCenter : public CInstance<ModuleCenter>, public ModuleContainer {
 public:
  void Awake() override;  // registers all modules first

 private:
  void RegisterModules();
};

}  // namespace game
