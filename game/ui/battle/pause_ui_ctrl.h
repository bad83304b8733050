// The pause: what the hero has so far, the sound, and the way home.
#pragma once

#include "game/data/game_data_hub.h"
#include "game/ui/battle/skill_item.h"
#include "game/ui/framework/ui_base.h"
#include "game/ui/widgets/button_ctrl.h"

namespace game {

class PauseUICtrl : public UIBase {
 public:
  static void describe(Fields<PauseUICtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnUpdate() override;
  void OnBackButtonClick() override { AskToQuit(); }
  void OnClose() override { pause_.reset(); }

 private:
  void ToggleSound();
  void ShowSound();
  void AskToQuit();

  Ref<ButtonCtrl> ButtonResume, ButtonBack, ButtonSound, ButtonDPSMeter;
  Ref<Object> SoundOnGO, SoundOffGO;
  Ref<Text> Text_KillCount, Text_Gold;
  Ref<game::SkillGroup> SkillGroup, SupplyGroup;
  std::optional<PauseHold> pause_;
};

}  // namespace game
