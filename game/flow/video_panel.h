// The story in four pictures with texts, which a player sees at the first start and never again. A tap brings the next
// picture. Then the first battle begins, or the main screen opens if the server already knows the player.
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
  void ReadOn();
  void Skip();

  std::vector<Ref<Group>> Pictures;  // in order; the last one is on top
  Ref<Text> Text_Info;
  Ref<Clips> infoAni;
  Ref<ButtonCtrl> Button_Close;
  SequencePool sequences_;
  size_t shown_ = 0;   // number of texts
  float elapsed_ = 0;  // seconds
  bool isLeaving_ = false;
};

}  // namespace game
