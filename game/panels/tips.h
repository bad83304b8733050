// Short messages that rise above everything, stay for a moment and fade.
//
// Whoever has one calls GameUtils::Tips (show_tips.h).
#pragma once

#include "engine/anim/clips.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "game/engine.h"
#include "game/events/event_dispatcher.h"

namespace game {

// One message. It goes when it has been seen.
class TipsUICtrl : public Component {
 public:
  static void describe(Fields<TipsUICtrl>& f);
  void Init(std::string_view text, float seconds);  // 0: as long as it takes to read
  void Rise(float by);                              // out of the way of the next one
  bool Says(std::string_view text) const { return text1->get() == text; }

 protected:
  void frame(float) override;

 private:
  Ref<Text> text1;
  Ref<Group> canvasgroup;
  float place = 0;  // where it rises to
  bool duringTransition = false;
};

// Shows what comes as an event, from Init to DeInit: one above the other, and each text once. The main screen and the
// battle have one each.
class TipsManager {
 public:
  TipsManager() = default;
  TipsManager(const TipsManager&) = delete;
  ~TipsManager() { DeInit(); }
  void Init();
  void DeInit();
  void ShowTip(std::string_view text, float seconds = 0);

 private:
  void OnString(const Event& event);
  void OnEnum(const Event& event);
  void OnNetError(const Event& event);
  Ref<Canvas> TipsCanvas;
};

// Two lines, with a name and what it does, that stay for three seconds of game. Nothing shows them yet.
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
