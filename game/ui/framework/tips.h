// Short messages that rise above everything, stay for a moment and fade.
//
// Whoever has one pushes EventType::Tips_ShowString; the state that the game is in hands it to its TipsManager.
#pragma once

#include "engine/anim/clips.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "game/engine.h"

namespace game {

// One message. It goes when it has been seen.
class TipsUICtrl : public Component {
 public:
  static void describe(Fields<TipsUICtrl>& f);
  void Init(std::string_view text);

 private:
  Ref<Text> text1;
  Ref<Group> canvasgroup;
};

// Messages live between Init and DeInit, in any number at once, on the main screen as in a battle.
class TipsManager {
 public:
  ~TipsManager() { DeInit(); }
  void Init();
  void DeInit();
  void ShowTip(std::string_view text);

 private:
  Ref<Canvas> TipsCanvas;
};

// Two lines, with a name and what it does, that stay for three seconds of game.
class TipsCtrl : public Component {
 public:
  static void describe(Fields<TipsCtrl>& f);
  Calls<TipsCtrl*> onFinish;
  void Init(std::string_view name, std::string_view info);

 private:
  Routine Stay();

  Ref<Text> Text_Name, Text_Info;
  Ref<Clips> ani;
  Run m_stay;
};

}  // namespace game
