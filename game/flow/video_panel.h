// How it all began, in four pictures with their words: what a player sees at his first start, and never again. Then he
// stands in his first battle, or on the main screen if the server knows him already.
#pragma once

#include "game/framework/sequence_pool.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/button_ctrl.h"

namespace game {

class VideoPanel : public UIBase {
 public:
  static bool HasBeenSeen();
  static void describe(Fields<VideoPanel>& f);
  void OnInit() override;
  void OnShow() override;
  void OnLanguageChange() override;
  void OnUpdate() override;
  void OnClose() override;

 private:
  void ShowNext();
  void Skip();

  std::vector<Ref<Group>> Pictures;  // from the first to the last, which lies on top
  Ref<Text> Text_Info;
  Ref<Clips> infoAni;
  Ref<ButtonCtrl> Button_Close;
  SequencePool sequences;
  size_t shown = 0;   // texts
  float elapsed = 0;  // seconds
  bool isLeaving = false;
};

}  // namespace game
