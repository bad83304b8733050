// The story of the journey ahead, shown when the player first reaches the main screen: a view of the path, with four
// captions that its animation shows and hides. It can be skipped.
#include "engine/anim/skeleton.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/framework/sequence_pool.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_base.h"
#include "game/panels/ui_screen_util.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/ui/main/main_entry_flow.h"

namespace game {

namespace {

constexpr const char* StoryAnimClip = "Story";
constexpr std::string_view Captions[] = {"StoryText1", "StoryText2", "StoryText3", "StoryText4"}, End = "_End";
constexpr float AfterStory = 0.5f;  // seconds

class GameStoryPanelCtrl : public UIBase {
 public:
  static void describe(Fields<GameStoryPanelCtrl>& f) {
    f.also<UIBase>()
        .need(FIELDS(GameStoryPanelCtrl, StoryAnimView, StoryBoard, All, SkipBtn, StoryText))
        .value(FIELDS(GameStoryPanelCtrl, ShowTextTime, HideTextTime));
  }
  void OnInit() override { SkipBtn->onClick = Delegate<>::to<&UIBase::CloseSelf>(this); }
  void OnShow() override {
    const float ratio = UIScreenUtil::HeightRatio();
    StoryBoard->setScale(vec3(std::max(ratio, 1 / ratio)));
    caption_.clear();
    StoryText->colour = {StoryText->colour->r, StoryText->colour->g, StoryText->colour->b, 0};
    Entry& story = StoryAnimView->set(0, StoryAnimClip, false);
    story.onEvent = Delegate<std::string>::to<&GameStoryPanelCtrl::OnStoryAnimEvent>(this);
    story.onComplete = Delegate<>::to<&GameStoryPanelCtrl::OnStoryAnimComplete>(this);
  }
  void OnLanguageChange() override { StoryText->set(caption_.empty() ? "" : say(caption_)); }
  void OnClose() override {
    fading_.Clear();
    VekGame::User()->MissionInfo.GetSelectedMission();  // this sets it, so the story won't be shown again
    MainEntryFlow::ReleaseWaiting(EntryWaitSlot::Story);
  }

 private:
  void OnStoryAnimEvent(std::string event) {
    for (const std::string_view key : Captions) {
      const bool shows = event == key;
      if (!shows && event != std::string(key) + std::string(End)) continue;
      if (shows) caption_ = key;
      OnLanguageChange();
      fading_.Clear();
      fading_.Get().append(fade(StoryText, shows, shows ? ShowTextTime : HideTextTime)).real();
    }
  }

  void OnStoryAnimComplete() {
    fading_.Get().append(fade(All, 0, AfterStory)).call(Delegate<>::to<&UIBase::CloseSelf>(this)).real();
  }

  Ref<Skeleton> StoryAnimView;
  Ref<Object> StoryBoard;  // contains the story and covers the screen
  Ref<Group> All;
  Ref<ButtonCtrl> SkipBtn;
  Ref<Text> StoryText;
  float ShowTextTime = 0.2f, HideTextTime = 0.1f;  // seconds

  std::string caption_;  // key of the current caption
  SequencePool fading_;
};

AT_START(registerComponent<GameStoryPanelCtrl>("GameStoryPanelCtrl"));

}  // namespace
}  // namespace game
