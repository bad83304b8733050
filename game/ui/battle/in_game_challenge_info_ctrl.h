// What makes a trial harder than its chapter: a badge below the clock, which opens a list of the rules.
#pragma once

#include "engine/anim/clips.h"
#include "game/data/game_data_hub.h"
#include "game/events/listener.h"
#include "game/ui/framework/ui_base.h"
#include "game/ui/widgets/button_ctrl.h"

namespace game {

class InGameChallengeInfoCtrl : public UIBase {
 public:
  static void describe(Fields<InGameChallengeInfoCtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnLanguageChange() override;
  void OnClose() override;

 private:
  void Listen(bool on);
  void OnStart(const EventArgs&) { OpenBanner(); }
  void OpenBanner();
  void CloseBanner();

  Ref<Clips> Animator;
  Ref<Image> BackgroundRoot;
  Ref<Object> GroupRoot;
  Ref<ButtonCtrl> ButtonBackground, ButtonDifficulty;
  Ref<Image> DifficultyIconImage;
  std::vector<Ref<Object>> DifficultyItems;  // each with "Text_Name", "Text_Desc" and "ImageIcon"

  float dim_ = 0;                   // the background's alpha as the layout has it
  std::optional<PauseHold> pause_;  // while the list is open
};

}  // namespace game
