#include "game/ui/main/chapter_unlock.h"

#include "game/data/user_data.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/vek_game.h"
#include "game/localisation/language_manager.h"
#include "game/tables/mission.h"
#include "game/ui/main/game_mode_main_mission.h"
#include "game/ui/main/main_entry_flow.h"

namespace game {

namespace {

constexpr float StepTime = 0.3f, FallsFrom = 1000;

const bool known = registerComponent<ChapterUnlockUIPanelCtrl>("ChapterUnlockUIPanelCtrl");

}  // namespace

void ChapterUnlockUIPanelCtrl::describe(Fields<ChapterUnlockUIPanelCtrl>& f) {
  f.also<UIBase>().need(
      FIELDS(ChapterUnlockUIPanelCtrl, ButtonClose, TextChapterName, TextChapterDesc, Image_Icon, ChapterCanvas));
}

void ChapterUnlockUIPanelCtrl::OnInit() { ButtonClose->OnClose = Delegate<>::to<&UIBase::CloseSelf>(this); }

void ChapterUnlockUIPanelCtrl::OnShow() {
  MissionInfoData& progress = VekGame::User()->MissionInfo;
  unlockedChapter = std::min(progress.GetCurChapter(), progress.MaxChapterLimit);
  progress.SetSelectedMission(unlockedChapter);
  VekGame::Event().PushEvent(EventType::UIMainRefresh);
  Picture icon;
  const MissionRow* row = CsvAssistant::GetMissionCsv().GetRowByKey(unlockedChapter);
  if (row && readValue(row->Icon, icon)) Image_Icon->setSprite(icon);

  ButtonClose->Show(false);
  Rect& card = *ChapterCanvas->object().rect();
  ChapterCanvas->alpha = 0;
  card.setAnchoredY(FallsFrom);
  sequences.Get()
      .append(fade(ChapterCanvas, 1, StepTime))
      .join(moveAnchoredY(&card, 0, StepTime))
      .wait(StepTime)
      .call(Delegate<>::with(this, [this] { ButtonClose->Show(true); }))
      .real();
}

void ChapterUnlockUIPanelCtrl::OnLanguageChange() {
  TextChapterName->set(chapterTitle(unlockedChapter));
  TextChapterDesc->set(
      LanguageManager::Instance().GetLanguageByTID(Utils::FormatString("ChapterInfo_{0}", unlockedChapter)));
}

void ChapterUnlockUIPanelCtrl::OnClose() {
  sequences.Clear();
  MainEntryFlow::ReleaseWaiting(EntryWaitSlot::ChapterUnlock);
}

}  // namespace game
