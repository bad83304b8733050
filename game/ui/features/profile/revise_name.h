// The panel for a new name:
//
//   UIManager::Instance().OpenUI(WindowID::ReviseNameUIPanel, ReviseNameData{.onConfirm = …, .currentName = name});
#pragma once

#include <functional>
#include <string>

namespace game {

struct ReviseNameData {
  std::function<void(const std::string& name)> onConfirm;  // must close the panel if it accepts the name
  std::string currentName;
  int cost = 0;  // in diamonds; 0: free
};

}  // namespace game
