// Health and name of the boss, while there is one and nothing is being chosen.
#pragma once

#include "game/events/listener.h"
#include "game/ui/framework/ui_base.h"
#include "game/ui/widgets/progress_ctrl.h"

namespace game {

struct EntityRow;

class InGameBossHpCtrl : public UIBase {
 public:
  static void describe(Fields<InGameBossHpCtrl>& f);
  void OnShow() override;
  void OnLanguageChange() override { boss_ = nullptr; }
  void OnUpdate() override;
  void OnClose() override { Listen(false); }

 private:
  void Listen(bool on);
  void OnChoiceShown(const EventArgs&) { hidden_ = true; }
  void OnChoiceHidden(const EventArgs&) { hidden_ = false; }

  Ref<ProgressbarCtrl> HPSlider;
  Ref<Text> BossNameText;
  Ref<Image> BossIcon;
  const EntityRow* boss_ = nullptr;  // whose name and face are shown
  bool hidden_ = false;
};

}  // namespace game
