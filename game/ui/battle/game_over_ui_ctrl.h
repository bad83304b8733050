// How a battle ended. This panel is only the frame: what it shows depends on the kind of battle and is a layout of its
// own, whose class derives from GameOverUIContentBase. Opened with the battle's GameOverData.
#pragma once

#include "game/battle/core/start_data.h"
#include "game/ui/framework/ui_base.h"

namespace game {

class GameOverUIContentBase : public Component {
 public:
  virtual void Show(const GameOverData&) {}
  virtual void Hide() {}
  virtual void OnBackButtonClick() {}
};

class GameOverUICtrl : public UIBase {
 public:
  static void describe(Fields<GameOverUICtrl>& f) {
    f.also<UIBase>().need("ContentRoot", &GameOverUICtrl::ContentRoot);
  }
  void OnInit() override;
  void OnShow() override;
  void OnBackButtonClick() override;
  void OnClose() override;

 private:
  Ref<Object> ContentRoot;
  Ref<GameOverUIContentBase> gameOverUIContent;
};

}  // namespace game
