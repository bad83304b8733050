// Short messages that rise above everything else, stay for a moment and fade out.
//
// To show one, call GameUtils::Tips (show_tips.h).
#pragma once

#include "engine/anim/clips.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "game/engine.h"
#include "game/events/subscriptions.h"

namespace game {

// One message. It destroys itself at the end.
class TipsUICtrl : public Component {
 public:
  static void describe(Fields<TipsUICtrl>& f);
  void Init(std::string_view text);

 private:
  Ref<Text> text1;
  Ref<Group> canvasgroup;
};

// Shows the messages that arrive as events, from Init to DeInit. The main screen and battles each have one.
class TipsManager {
 public:
  TipsManager() = default;
  TipsManager(const TipsManager&) = delete;
  ~TipsManager() { DeInit(); }
  void Init();
  void DeInit();
  void ShowTip(std::string_view text);

 private:
  void OnString(const Event& event);
  void OnEnum(const Event& event);
  void OnNetError(const Event& event);
  void OnObject(const Event& event);
  Ref<Canvas> tipsCanvas_;
  Subscriptions heard_;
};

// A name and a description in two lines, shown for three seconds of game time. Unused.
class TipsCtrl : public Component {
 public:
  static void describe(Fields<TipsCtrl>& f);
  Calls<TipsCtrl*> onFinish;
  void Init(std::string_view name, std::string_view info);

 private:
  Routine Stay();

  Ref<Text> Text_Name, Text_Info;
  Ref<Clips> ani;
  Run stay_;
};

}  // namespace game
