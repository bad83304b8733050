// "New chapter!": its picture slides in, and the next battle can begin.
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/sequence_pool.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_base.h"
#include "game/tables/mission.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"
#include "game/ui/main/game_mode_main_mission.h"
#include "game/ui/main/main_entry_flow.h"

namespace game {

namespace {

constexpr float StepTime = 0.3f, FallsFrom = 1000;

class ChapterUnlockUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<ChapterUnlockUIPanelCtrl>& f) {
    f.also<UIBase>().need(
        FIELDS(ChapterUnlockUIPanelCtrl, ButtonClose, TextChapterName, TextChapterDesc, Image_Icon, ChapterCanvas));
  }
  void OnInit() override { ButtonClose->OnClose = Delegate<>::to<&UIBase::CloseSelf>(this); }
  void OnShow() override {
    MissionInfoData& progress = VekGame::User()->MissionInfo;
    unlockedChapter_ = std::min(progress.GetCurChapter(), progress.MaxChapterLimit);
    progress.SetCelebratedChapter(progress.GetCurChapter());
    progress.SetSelectedMission(unlockedChapter_);
    EventManager::Dispatcher().PushEvent(EventType::UIMainRefresh);
    Picture icon;
    const MissionRow* row = CsvAssistant::GetMissionCsv().GetRowByKey(unlockedChapter_);
    if (row && readValue(row->Icon, icon)) Image_Icon->setSprite(icon);

    ButtonClose->Show(false);
    Rect& card = *ChapterCanvas->object().rect();
    ChapterCanvas->alpha = 0;
    card.setAnchoredY(FallsFrom);
    sequences_.Get()
        .append(fade(ChapterCanvas, 1, StepTime))
        .join(moveAnchoredY(&card, 0, StepTime))
        .call(Delegate<>::with(this, [this] { ButtonClose->Show(true); }))
        .real();
  }
  void OnLanguageChange() override {
    TextChapterName->set(chapterTitle(unlockedChapter_));
    TextChapterDesc->set(say(Utils::FormatString("ChapterInfo_{0}", unlockedChapter_)));
  }
  void OnClose() override {
    sequences_.Clear();
    MainEntryFlow::ReleaseWaiting(EntryWaitSlot::ChapterUnlock);
  }

 private:
  Ref<TapToCloseCtrl> ButtonClose;
  Ref<Text> TextChapterName, TextChapterDesc;
  Ref<Image> Image_Icon;
  Ref<Group> ChapterCanvas;
  SequencePool sequences_;
  int unlockedChapter_ = 1;
};

AT_START(registerComponent<ChapterUnlockUIPanelCtrl>("ChapterUnlockUIPanelCtrl"));

}  // namespace
}  // namespace game
