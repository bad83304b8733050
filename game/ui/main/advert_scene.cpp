// An advert: a poster of one of the gardens covers everything for five seconds. Meanwhile the game is paused and
// silent. If the player closes it early, there is no reward.
#include "engine/app/frame.h"
#include "engine/audio/source.h"
#include "game/data/game_data_hub.h"
#include "game/data/player_prefs.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/features/adverts/ad_network.h"
#include "game/features/shop/adverts.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/progress_ctrl.h"
#include "game/resources/ui_resource_creator.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/tables/mission.h"
#include "game/ui/main/game_mode_main_mission.h"

namespace game {

namespace {

constexpr float Seconds = 5;
constexpr int Order = 580;  // above the mask that blocks input, below tips

// Rewards arrive a moment after the advert, and the panel that requested it must still be open then.
Routine release(ScreenHold) { co_await realSeconds(0.6f); }

class AdvertCtrl : public Component {
 public:
  static void describe(Fields<AdvertCtrl>& f) {
    f.need(FIELDS(AdvertCtrl, Picture, Text_Name, Text_Info, Time, Button_Close));
  }
  static bool Open(std::function<void(bool)> done);

 protected:
  void frame(float) override {
    elapsed_ += now().realDt;
    Time->SetValue(elapsed_ / Seconds);
    if (elapsed_ >= Seconds) Leave(true);
  }
  void destroyed() override { setListening(wasListening_); }

 private:
  void Show(int chapter);
  void Leave(bool toItsEnd) {
    engine::start(release(std::move(*touches_)));
    destroy(*object().parent());
    if (const auto done = std::exchange(done_, {})) done(toItsEnd);
  }

  Ref<Image> Picture;
  Ref<Text> Text_Name, Text_Info;
  Ref<TipsProgressCtrl> Time;
  Ref<ButtonCtrl> Button_Close;
  std::function<void(bool)> done_;
  std::optional<ScreenHold> touches_;  // also blocks the back key
  std::optional<PauseHold> pause_;
  const bool wasListening_ = isListening();
  float elapsed_ = 0;
};

bool AdvertCtrl::Open(std::function<void(bool)> done) {
  Canvas* canvas = UIResourceCreator::CreateCanvas();
  canvas->object().name = "Advert";
  canvas->order = Order;
  canvas->distance = UIManager::GetPlaneDistance(Order);
  auto* scene = UIResourceCreator::Create<AdvertCtrl>("UI/Panel/Advert", &canvas->object());
  if (!scene) {
    destroy(canvas->object());
    return false;
  }
  const int shown = PlayerPrefsMgr::AdvertsShown.Get();
  PlayerPrefsMgr::AdvertsShown.Set(shown + 1);
  scene->done_ = std::move(done);
  scene->Show(shown % VekGame::User()->MissionInfo.MaxChapterLimit + 1);
  return true;
}

void AdvertCtrl::Show(int chapter) {
  touches_.emplace();
  pause_.emplace();
  setListening(false);
  ::game::Picture icon;
  const MissionRow* row = CsvAssistant::GetMissionCsv().GetRowByKey(chapter);
  if (row && readValue(row->Icon, icon)) Picture->setSprite(icon);
  Text_Name->set(chapterTitle(chapter));
  Text_Info->set(say(Utils::FormatString("ChapterInfo_{0}", chapter)));
  Button_Close->onClick = Delegate<>::with(this, [this] { Leave(false); });
}

AT_START(registerComponent<AdvertCtrl>("AdvertCtrl"));
AT_START(
    showPoster() = &AdvertCtrl::Open, AdsPlatformHelper::onShown() = [](AdsShowType place) {
      SdkAnalytics::Track_Ad(place, SdkAnalytics::Const_Show, SdkAnalytics::Const_Success);
    });

}  // namespace
}  // namespace game
