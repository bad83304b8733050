// What the player has before him, told when he comes home for the first time: a look at his way, with four captions
// that come and go as its animation says. It can be skipped.
#pragma once

#include "engine/anim/skeleton.h"
#include "game/framework/sequence_pool.h"
#include "game/ui/framework/ui_base.h"
#include "game/ui/widgets/button_ctrl.h"

namespace game {

class GameStoryPanelCtrl : public UIBase {
 public:
  static void describe(Fields<GameStoryPanelCtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnLanguageChange() override;
  void OnClose() override;

 private:
  void OnStoryAnimEvent(std::string event);
  void OnStoryAnimComplete();

  Ref<Skeleton> StoryAnimView;
  Ref<Object> StoryBoard;  // holds it, and covers the screen
  Ref<Group> All;
  Ref<ButtonCtrl> SkipBtn;
  Ref<Text> StoryText;
  float ShowTextTime = 0.2f, HideTextTime = 0.1f;  // seconds

  std::string caption;  // key of the one that is shown
  SequencePool fading;
};

}  // namespace game
