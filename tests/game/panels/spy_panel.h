// A screen on which every window of the PanelUI table exists, as a panel that reports which of its hooks are called.
#pragma once

#include "game/panels/ui_manager.h"
#include "tests/engine/ui/screen.h"

namespace game {

struct SpyPanel : UIBase {
  static inline std::string heard;  // "PopCommon:show "; language changes are left out
  static inline std::map<WindowID, std::function<void()>> onShow, onClose;  // done by a panel as it opens or closes
  static std::string take() { return std::exchange(heard, {}); }

  using UIBase::whileOpen;
  void tell(const char* what) { heard += std::string(nameOf(WindowId())) + ":" + what + " "; }
  void OnInit() override { tell("init"); }
  void OnShow() override {
    const int* data = Data<int>();
    tell(data ? ("show" + std::to_string(*data)).c_str() : "show");
    if (onShow.contains(WindowId())) onShow[WindowId()]();
  }
  void OnClose() override {
    tell("close");
    if (onClose.contains(WindowId())) onClose[WindowId()]();
  }
  void OnDestroy() override { tell("destroy"); }
  void OnBackButtonClick() override { tell("back"); }
};

void withPanels(const std::function<void(UIManager& manager)>& happens);

}  // namespace game
