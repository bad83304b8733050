// The frame rate, in a corner above everything, for developers who have switched it on: the time between two frames
// that were actually displayed, and the number of living enemies. A tap on it, or the tab key, opens the developers'
// panel.
//
//   display on      # in a script; stays on until "display off", even in later runs
#include <fmt/format.h>

#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/app/script.h"
#include "engine/app/window.h"
#include "engine/base/settings.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/entities/go_manager.h"
#include "game/framework/app_build_config.h"
#include "game/framework/services.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/resources/ui_resource_creator.h"

namespace game {

namespace {

constexpr const char* Enabled = "De_Enable";  // a setting; 1: on
constexpr int Order = 700;                    // above tips

void openPanel() { UIManager::Instance().OpenUI(WindowID::SettingDebugUIPanel); }

class FPSDisplay : public Component {
 public:
  static void describe(Fields<FPSDisplay>& f) { f.need(FIELDS(FPSDisplay, Text_Time, Text_Enemies, Button)); }

  static void Refresh() {
    static Ref<Canvas> shown;
    const bool isOn = AppBuildConfig::IsDebugBuild() && settings().get<int>(Enabled) == 1;
    if (!isOn && shown) destroy(shown->object());
    if (!isOn || shown) return;
    shown = UIResourceCreator::CreateCanvas();
    shown->object().name = "FPSDisplay";
    shown->order = Order;
    shown->distance = UIManager::GetPlaneDistance(Order);
    UIResourceCreator::Instantiate("UI/Developer/FPSDisplay", &shown->object());
  }

 protected:
  void created() override {
    onPictureShown += Delegate<float>::to<&FPSDisplay::Count>(this);
    Button->onClick = Delegate<>::to<&openPanel>();
  }
  void destroyed() override { onPictureShown -= Delegate<float>::to<&FPSDisplay::Count>(this); }
  void frame(float) override {
    constexpr uint64_t Readable = 15;  // frames between updates of the text
    if (deltaTime_ == 0 || now().frame % Readable != 0) return;
    const Battle* battle = BattleManager::Current();
    Text_Enemies->object().parent()->setActive(battle);
    if (battle) Text_Enemies->set(fmt::format("{} enemies", battle->go->EnemyCount));
    Text_Time->set(fmt::format("{:.1f} ms ({:.0f} fps)", deltaTime_ * 1000, 1 / deltaTime_));
  }

 private:
  void Count(float seconds) { deltaTime_ += deltaTime_ == 0 ? seconds : (seconds - deltaTime_) * 0.1f; }

  Ref<Text> Text_Time, Text_Enemies;
  Ref<ButtonCtrl> Button;
  float deltaTime_ = 0;  // smoothed
};

void watchKey(float) {
  constexpr int Tab = '\t';
  if (keyDown(Tab) && !UIManager::Instance().TryGetUI(WindowID::SettingDebugUIPanel)) openPanel();
}

void beginCounting() {
  if (!AppBuildConfig::IsDebugBuild()) return;
  FPSDisplay::Refresh();
  unhang(Phase::Update, Delegate<float>::to<&watchKey>());  // this is called again when the player's data are reloaded
  hang(Phase::Update, Delegate<float>::to<&watchKey>());
}

Routine display(std::string state) {
  settings().set(Enabled, int(state == "on"));
  FPSDisplay::Refresh();
  co_return;
}

AT_START(registerComponent<FPSDisplay>("FPSDisplay") && word("display", display) &&
         (services().dataRead += Delegate<>::to<&beginCounting>(), true));

}  // namespace
}  // namespace game
