// The choice of a chapter: a row of cards, one of which is always in the middle. After the last chapter, a card says
// that the road goes on.
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/game_tools.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/scroll_int_ctrl.h"
#include "game/tables/mission.h"
#include "game/ui/main/game_mode_main_mission.h"

namespace game {

namespace {

// Also serves as the mark for that card in chapters_ and currentId_, so no real chapter may have
// this ID.
constexpr int WaitMissionId = 99999;  // the card after the last chapter

MissionInfoData& progress() { return VekGame::User()->MissionInfo; }
class MissionSelectOneCtrl : public Component {  // a card
 public:
  static void describe(Fields<MissionSelectOneCtrl>& f) {
    f.need(FIELDS(MissionSelectOneCtrl, Image_Icon, LockMask, LockIcon));
  }
  void Init(int chapter) {
    // The waiting card has no row in the table. It therefore gets the fixed picture and no lock,
    // although its number is above every reached chapter.
    const MissionRow* row = CsvAssistant::GetMissionCsv().GetRowByKey(chapter);
    Picture icon;
    if (readValue(row ? row->Icon : "Texture/MissionIcon/Mission_WaitForNew", icon)) Image_Icon->setSprite(icon);
    SetLock(row && progress().GetCurChapter() < chapter);
  }

 private:
  void SetLock(bool locked) {
    LockMask->setActive(locked);
    LockIcon->setActive(locked);
  }

  Ref<Image> Image_Icon;
  Ref<Object> LockMask, LockIcon;
};

using ScrollIntMissionCtrl = ScrollIntCtrl<MissionSelectOneCtrl>;

class MissionSelectUIPanel : public UIBase {
 public:
  static void describe(Fields<MissionSelectUIPanel>& f) {
    f.also<UIBase>().need(FIELDS(MissionSelectUIPanel, Text_Title, Text_Info, Text_Lock, Button_Close, Button_Select,
                                 mScrollInt, m_titleAni, m_selectAni, infoNode, lockNode, unlockNode));
  }
  void OnInit() override {
    Button_Close->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    Button_Select->onClick = Delegate<>::to<&MissionSelectUIPanel::Choose>(this);
    mScrollInt->SetScale(0.6f, 1);
    mScrollInt->SetShowCount(0);  // loading further pictures would take too long
    mScrollInt->OnUpdateOne += Delegate<int, MissionSelectOneCtrl*>::to<&MissionSelectUIPanel::UpdateOne>(this);
    mScrollInt->OnBeginDragEvent += Delegate<>::to<&MissionSelectUIPanel::OnBeginDrag>(this);
    mScrollInt->OnScrollEnd += Delegate<int, MissionSelectOneCtrl*>::to<&MissionSelectUIPanel::OnScrollEnd>(this);
    // The row of cards is built once here; OnShow only tells the scroller its size.
    for (const MissionRow& row : CsvAssistant::GetMissionCsv().GetTable()) chapters_.push_back(row.ID);
    // Other battles follow after the chapters.
    while (!chapters_.empty() && chapters_.back() != int(chapters_.size())) chapters_.pop_back();
    // Added after the trimming, which would otherwise remove it at once.
    chapters_.push_back(WaitMissionId);
  }
  void OnShow() override {
    mScrollInt->Init(int(chapters_.size()));
    // Chapter n is at index n - 1, which holds because of the trimming in OnInit. Chapter 3 is the
    // card with index 2.
    mScrollInt->GotoInt(progress().GetSelectedMission() - 1, false);
  }
  void OnClose() override { mScrollInt->DeInit(); }
  void OnLanguageChange() override { RefreshUI(); }

 private:
  void UpdateOne(int index, MissionSelectOneCtrl* view) {
    if (view) view->Init(chapters_[size_t(index)]);
  }

  // While the row moves, no chapter counts as chosen, so everything that describes one is hidden
  // until OnScrollEnd.
  void OnBeginDrag() {
    infoNode->setActive(false);
    m_titleAni->play("Hide");
    lockNode->setActive(false);
    unlockNode->setActive(false);
  }

  // The only place where currentId_ changes. The index can be that of the waiting card, which is
  // the last one.
  void OnScrollEnd(int index, MissionSelectOneCtrl*) {
    currentId_ = chapters_[size_t(index)];
    infoNode->setActive(true);
    m_titleAni->play("Show");
    RefreshUI();
    // RefreshUI has to run first, since it decides whether unlockNode is visible. Locked chapters
    // and the waiting card get no animation.
    if (unlockNode->active()) m_selectAni->play("Show");
  }

  void RefreshUI() {
    // The end is tested first: 99999 is greater than any reached chapter and would otherwise count
    // as locked.
    const bool isEnd = currentId_ == WaitMissionId, isLocked = !isEnd && progress().GetCurChapter() < currentId_;
    if (isEnd) {
      Text_Title->set(say("WaitForNew_Title"));
      Text_Info->set(say("WaitForNew_Info"));
    } else {
      Text_Title->set(chapterTitle(currentId_));
      Text_Info->set(say(Utils::FormatString("ChapterInfo_{0}", currentId_)));
    }
    // Names the chapter before this one, so chapter 5 shows 4. For the waiting card the text is
    // set too, but lockNode stays hidden.
    Text_Lock->set(say("ChapterSelect_Lock", currentId_ - 1));
    lockNode->setActive(isLocked);
    unlockNode->setActive(!isEnd && !isLocked);
  }

  // The choice is stored before the event is sent, so that listeners already read the new chapter.
  void Choose() {
    progress().SetSelectedMission(currentId_);
    EventManager::Dispatcher().PushEvent(EventType::UIMainRefreshMode);
    CloseSelf();
  }

  Ref<Text> Text_Title, Text_Info, Text_Lock;
  Ref<ButtonCtrl> Button_Close, Button_Select;
  Ref<ScrollIntMissionCtrl> mScrollInt;
  Ref<Clips> m_titleAni, m_selectAni;
  Ref<Object> infoNode, lockNode, unlockNode;
  std::vector<int> chapters_;
  int currentId_ = 0;  // the chapter in the middle
};

AT_START(registerComponent<MissionSelectOneCtrl>("MissionSelectOneCtrl") &&
         registerComponent<MissionSelectUIPanel>("MissionSelectUIPanel") &&
         registerComponent<ScrollIntMissionCtrl>("ScrollIntMissionCtrl"));

}  // namespace
}  // namespace game
