// The result of a battle. This panel is only the frame. Its content depends on the kind of battle: a separate layout,
// whose class (game_over_ui_contents.cpp) is derived from GameOverUIContentBase. Open it with the battle's
// GameOverData.
#pragma once

#include "game/panels/ui_base.h"
#include "game/ui/battle/game_over_ui_result.h"

namespace game {

class GameOverUIContentBase : public Component {
 public:
  static void describe(Fields<GameOverUIContentBase>& f) { f.need(FIELDS(GameOverUIContentBase, Result)); }
  virtual void Show(const GameOverData& over) = 0;
  void Hide() { Result->Hide(); }
  void OnBackButtonClick() { Result->Leave(); }

 protected:
  Ref<GameOverUIResult> Result;
};

class GameOverUICtrl : public UIBase {
 public:
  static void describe(Fields<GameOverUICtrl>& f) { f.also<UIBase>().need(FIELDS(GameOverUICtrl, ContentRoot)); }
  void OnInit() override;
  void OnShow() override;
  void OnBackButtonClick() override;
  void OnClose() override;

 private:
  Ref<Object> ContentRoot;
  Ref<GameOverUIContentBase> gameOverUIContent_;
};

}  // namespace game
