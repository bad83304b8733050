// Icons for a menu of daily modes. The game shows today's runs as a list instead (daily_mission.cpp).
#pragma once

#include "engine/anim/clips.h"
#include "game/panels/widgets/button_ctrl.h"

namespace game {

class DailyModeIconCtrl : public Component {
 public:
  static void describe(Fields<DailyModeIconCtrl>& f);
  int ModeIndex = 0;
  void SetData(int index, std::function<void(int)> onClick);
  void PlayEnterAnim() { Anim->play("UIAni_dailyIcon"); }
  void SetMat(std::string_view material);  // for all of its pictures

 private:
  Ref<Clips> Anim;
  Ref<ButtonCtrl> Btn;
  Ref<Image> Bg, SwordCenter;
  std::vector<Ref<Image>> SwordPart;
};

class DailyModifierCtrl : public Component {  // a rule of such a mode; nothing fills it
 public:
  static void describe(Fields<DailyModifierCtrl>& f);
  bool TryGetTipString(std::string& title, std::string& text) const;

 protected:
  void created() override;

 private:
  Ref<ButtonCtrl> ModifierBtn;
  Ref<Image> ModifierIcon;
};

}  // namespace game
