// The page of trials: one row for each chapter that the player has reached.
#include "game/data/rules/player_rules.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/guide/guide_manager.h"
#include "game/features/shop/show_rewards.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/net/requests.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_assistant.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/loop_scroll_view.h"
#include "game/panels/widgets/mark.h"
#include "game/protocol/mission.pb.h"
#include "game/resources/sprite_manager.h"
#include "game/services/analytics/harvest_events.h"
#include "game/tables/challenge.h"
#include "game/ui/main/game_mode_main_mission.h"
#include "game/ui/main/main_page.h"

namespace game {

namespace {

using namespace VornethOutside;

// The dividing line for this page: chapters below this number show their trials, the chapter with
// this number appears as a locked row, and higher ones are left out. With 4, chapters 1 to 3 are
// open and 4 is locked.
int progress() { return VekGame::User()->MissionInfo.GetCurChapter(); }

class MainChallengeItemCtrl : public Component {
 public:
  static void describe(Fields<MainChallengeItemCtrl>& f) {
    f.need(FIELDS(MainChallengeItemCtrl, Button_Click, Image_Icon, Image_Difficult, m_finishNode, m_lockNode,
                  boxNodeNormal, boxNodeEpic, m_finishText));
  }

  // id must be in the challenge table, as its row is used without a test. ReachedChapters takes
  // the ids from that table.
  void Show(int id) {
    constexpr int Epic = 3;
    id_ = id;
    const ChallengeRow& row = *CsvAssistant::GetChallengeCsv().GetRowByKey(id);
    const bool isFinished = Challenge::IsFinished(id), waits = isFinished && !Challenge::IsChallengeRewarded(id);
    Image_Icon->setSprite(SpriteManager::GetChallengeUI(Utils::FormatString("challenge_icon_{0:D3}", row.IconID)));
    Image_Difficult->setSprite(UIAssistant::GetChallengeLevelIcon(row.Level));
    m_finishNode->setActive(isFinished);
    m_finishText->setActive(isFinished && !waits);
    m_lockNode->setActive(!Challenge::IsUnlock(id));
    for (Clips* gift : {boxNodeNormal.get(), boxNodeEpic.get()}) {
      // Two comparisons must agree: the epic box goes with level 3 and the normal box with other
      // levels. Both boxes are hidden unless a gift waits.
      const bool isHere = waits && (gift == boxNodeEpic.get()) == (row.Level == Epic);
      gift->object().setActive(isHere);
      if (isHere) gift->play("CanGet");
    }
  }

 protected:
  void created() override { Button_Click->onClick = Delegate<>::to<&MainChallengeItemCtrl::OnClick>(this); }

 private:
  // What a click does depends on the state: a locked trial gives a tip, an unfinished or already
  // rewarded one opens its info panel, and what remains, a finished trial with its gift waiting,
  // requests the gift.
  void OnClick() {
    GLog::Log("MainUIPageChallenge click challenge:{0}", id_);
    if (!Challenge::IsUnlock(id_)) return GameUtils::Tips::ShowTipsInfo(say("Challenge_Unlock_2"));
    if (!Challenge::IsFinished(id_) || Challenge::IsChallengeRewarded(id_)) {
      UIManager::Instance().OpenUI(WindowID::ChallengeInfoPanel, id_);
      return;
    }
    // Captures the id and not this, since the answer can arrive when the row is gone or shows
    // another trial.
    const auto came = [id = id_](const Proto::Mission::MissionChallengeRewardResponse& answer) {
      showRewards(answer.commondata());
      SdkAnalytics::Track_TrialBox_Get(id, answer.commondata());
    };
    NetworkManager::RequestCollectChallengeMissionBox(id_, came, {});
  }

  Ref<ButtonCtrl> Button_Click;
  Ref<Image> Image_Icon, Image_Difficult;
  Ref<Object> m_finishNode, m_finishText, m_lockNode;
  Ref<Clips> boxNodeNormal, boxNodeEpic;  // the gifts for a won trial, one of which is shown
  int id_ = 0;
};

class MainChallengeMissionCtrl : public ItemRender {  // one chapter
 public:
  static void describe(Fields<MainChallengeMissionCtrl>& f) {
    f.need(FIELDS(MainChallengeMissionCtrl, Text_Title, m_child, unlockTitle, lockTitle, Text_LockTitle, m_itemList));
  }

  void UpdateData(const std::any& data) override {
    ItemRender::UpdateData(data);
    const auto& group = std::any_cast<const ChallengePageData&>(data);
    const bool isLocked = group.MissionID >= progress();
    m_child->setActive(!isLocked);
    unlockTitle->setActive(!isLocked);
    lockTitle->setActive(isLocked);
    // The hidden trials aren't updated, so they may still hold those of an earlier chapter.
    // ReachedChapters delivers nothing beyond progress(), so the locked row is that very chapter.
    if (isLocked) return Text_LockTitle->set(say("Challenge_Unlock_1", progress()));
    Text_Title->set(chapterTitle(group.MissionID));
    // The layout has a fixed number of places. With 5 places and 3 trials the last two are hidden;
    // trials beyond the number of places aren't shown.
    for (size_t i = 0; i < m_itemList.size(); ++i) {
      m_itemList[i]->object().setActive(i < group.ChallengeIds.size());
      if (i < group.ChallengeIds.size()) m_itemList[i]->Show(group.ChallengeIds[i]);
    }
  }

  Object& Next() const {  // the first trial whose gift can still be had
    const std::vector<int>& ids = std::any_cast<const ChallengePageData&>(Data).ChallengeIds;
    for (size_t i = 0; i < std::min(ids.size(), m_itemList.size()); ++i) {
      if (!Challenge::IsChallengeRewarded(ids[i])) return m_itemList[i]->object();
    }
    return object();
  }

 private:
  Ref<Text> Text_Title, Text_LockTitle;
  Ref<Object> m_child;  // contains the trials
  Ref<Object> unlockTitle, lockTitle;
  std::vector<Ref<MainChallengeItemCtrl>> m_itemList;
};

// Each time it is shown or the language changes, the page rebuilds its list in Fill: wait for the
// layout, create the rows, choose a chapter, scroll to it and mark its trial. Events in between
// only redraw existing rows.
class MainUIPageChallenge : public MainUIPageBase {
 public:
  static void describe(Fields<MainUIPageChallenge>& f) {
    f.also<MainUIPageBase>().need(FIELDS(MainUIPageChallenge, m_scroll));
  }

  void OnShow() override {
    GuideManager::Instance().SetGuideSpecialState(6, 1);
    hearWhileOpen(EventType::UIMainRefresh, EventDelegate::to<&MainUIPageChallenge::OnNews>(this));
  }
  void OnLanguageChange() override {  // also called after each OnShow
    m_scroll->ClearScrollView();
    fill_.stop();
    fill_ = start(Fill());
  }
  void OnClose() override { fill_.stop(); }

 private:
  void OnNews(const Event&) {  // a gift was collected, or the server has reported a victory late
    // Handing a row its own data makes it query the state of its trials anew. Chapters aren't
    // added here, and the loop ends at the first index without a row.
    for (int i = 0; ItemRender* chapter = m_scroll->GetItem(i); ++i) chapter->UpdateData(chapter->Data);
  }

  // The map sorts the chapters by number, whatever the order in the table, while the trials of a
  // chapter keep the table's order.
  static std::vector<ChallengePageData> ReachedChapters() {
    std::map<int, ChallengePageData> chapters;
    for (const ChallengeRow& row : CsvAssistant::GetChallengeCsv().GetTable()) {
      if (row.MissionID > progress()) continue;
      chapters[row.MissionID].MissionID = row.MissionID;
      chapters[row.MissionID].ChallengeIds.push_back(row.ChallengeID);
    }
    std::vector<ChallengePageData> list;
    for (auto& [chapter, group] : chapters) list.push_back(std::move(group));
    return list;
  }

  // The order of priority: a chapter with a gift, the trial that was just played, the first chapter with trials left.
  static int ChooseFocus(const std::vector<ChallengePageData>& chapters) {
    // Read and cleared in one step, even if a gift then takes precedence, so that the last trial
    // influences only one opening of the page.
    const int played = std::exchange(GameModeData::lastChallengeId, 0);
    const auto gift = std::ranges::find_if(chapters, &ChallengePageData::HasClaimable);
    if (gift != chapters.end()) return gift->MissionID;
    if (const auto* row = played ? CsvAssistant::GetChallengeCsv().GetRowByKey(played) : nullptr) return row->MissionID;
    const auto open = std::ranges::find_if_not(chapters, &ChallengePageData::AllFinished);
    return open != chapters.end() ? open->MissionID : progress();
  }

  Routine Fill() {
    for (int frames = 0; frames < 2; ++frames) co_await nextFrame();  // its size is known then
    const std::vector<ChallengePageData> chapters = ReachedChapters();
    m_scroll->Init(std::vector<std::any>(chapters.begin(), chapters.end()));
    const int focus = ChooseFocus(chapters);
    GLog::Log("MainUIPageChallenge gotoMission:{0}", focus);
    ScrollToChapter(focus);
    co_await nextFrame();  // its row exists then
    MarkChapter(focus);
  }

  void ScrollToChapter(int chapter) {
    constexpr float RowHeight = 570;
    Rect& content = *m_scroll->GetContent();
    // How far the content can be moved: its height less that of the visible part. max keeps the
    // limit at 0 or more, as clamp requires a range that isn't reversed. For chapter 4 the wish is
    // 3 * 570 = 1710; with a content of 2850 and a view of 1200, it is limited to 1650.
    const float room = std::max(content.area().w - content.object().parent()->rect()->area().w, 0.f);
    content.setAnchored({0, std::clamp(float(chapter - 1) * RowHeight, 0.f, room)});
  }
  void MarkChapter(int chapter) {  // keys and gamepads start there
    Ref<Object>& first = object().get<MarkedPage>()->First;
    // The list itself is the start unless an open row for the chapter is found; a locked one is
    // excluded, since its trials are hidden.
    first = &m_scroll->object();
    for (int i = 0; ItemRender* row = m_scroll->GetItem(i); ++i) {
      const int its = std::any_cast<const ChallengePageData&>(row->Data).MissionID;
      if (its == chapter && its < progress()) first = &row->object().get<MainChallengeMissionCtrl>()->Next();
    }
  }

  Ref<LoopScrollView> m_scroll;
  Run fill_;
};

AT_START(registerComponent<MainChallengeItemCtrl>("MainChallengeItemCtrl") &&
         registerComponent<MainChallengeMissionCtrl>("MainChallengeMissionCtrl") &&
         registerComponent<MainUIPageChallenge>("MainUIPageChallenge"));

}  // namespace
}  // namespace game
