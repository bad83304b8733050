// The talent page: a track that the player climbs. Ordinary talents are one above the other, each great one beside the
// last ordinary talent of its level. Each account level unlocks a few more.
//
// A cell of the list contains one ordinary talent and whatever is beside it, so all cells have the same height.
#include "engine/anim/sequence.h"
#include "game/data/rules/player_rules.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/guide/guide_manager.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_neighbours.h"
#include "game/panels/widgets/infinity_scroll_group.h"
#include "game/panels/widgets/mark.h"
#include "game/panels/widgets/scroll_rect_base.h"
#include "game/sound/sound_manager.h"
#include "game/ui/features/talent/talent_info_ctrl.h"
#include "game/ui/features/talent/talent_item_ctrl.h"
#include "game/ui/features/talent/talent_progress_ctrl.h"
#include "game/ui/main/main_page.h"

namespace game {

using namespace VornethOutside;

namespace {

constexpr float RowHeight = 250, Below = 330;  // in the layout: height of a cell, and the space below the first one
constexpr float RiseTime = 0.2f, ScrollTime = 0.3f;
constexpr int VisibleRows = 12, LearnedSound = 5;
constexpr const char *GuideItem = "CanUpTalentItem", *Scrolling = "UIMainTalentPage_Tweening";

class TalentRowCtrl : public Component {
 public:
  static void describe(Fields<TalentRowCtrl>& f) {
    f.need(FIELDS(TalentRowCtrl, Normal, Super, Level, LevelText, LevelLock));
  }
  void SetData(const TalentItemData& ordinary) {
    const TalentLevelGroup& group = *TalentRules::GetLevelGroup(ordinary.LevelLimit());
    Normal->SetData(&ordinary);
    Super->SetData(&ordinary == group.OrdinaryTalents.back() ? group.AdvancedTalent : nullptr);
    Level->setActive(&ordinary == group.OrdinaryTalents.front());
    LevelText->set(say("LevelUp_Title", group.Level));
    LevelLock->setActive(GetUserLevel() < group.Level);
  }

  Ref<TalentItemCtrl> Normal, Super;

 private:
  Ref<Object> Level;  // the mark for a new level, visible on its first talent
  Ref<Text> LevelText;
  Ref<Object> LevelLock;
};

class MainUIPageTalent : public MainUIPageBase {
 public:
  static void describe(Fields<MainUIPageTalent>& f) {
    f.also<MainUIPageBase>().need(
        FIELDS(MainUIPageTalent, ScrollCtrl, Scroller, Row, MinProgressBar, MaxProgressBar, TalentInfo));
  }
  void OnInit() override {
    for (const TalentItemData& talent : TalentRules::Talents()) {
      if (talent.IsOrdinary()) ordinary_.push_back(&talent);
    }
    Scroller->RegUpdateCallback(Delegate<int, TalentRowCtrl*>::to<&MainUIPageTalent::FillRow>(this));
    Scroller->Init(VisibleRows, int(ordinary_.size()), &Row->object());
    ScrollCtrl->BeginDrag += Delegate<Pointer&>::with(this, [this](Pointer&) { HideInfo(); });
    ScrollCtrl->OnClick = Delegate<>::to<&MainUIPageTalent::HideInfo>(this);
    TalentInfo->OnLearned = Delegate<const TalentItemData*>::to<&MainUIPageTalent::OnLearned>(this);
    MaxProgressBar->object().rect()->setAnchoredY(Below + RowHeight / 2 + HeightOf(TalentRules::Advanced().first));
  }
  void OnShow() override {
    EventManager::Dispatcher().AddReceiver(EventType::MainTalentItemRefresh,
                                           EventDelegate::to<&MainUIPageTalent::OnNews>(this));
    TalentInfo->Hide(true);
    RefreshAll();
    const int current = std::max(TalentRules::GetOrdinaryProgress(), TalentRules::Ordinary().first);
    ScrollTo(HeightOf(current) + Below + RowHeight / 2 - ScrollCtrl->object().rect()->area().w / 2, false);
  }
  void OnClose() override {
    EventManager::Dispatcher().RemoveReceiver(EventType::MainTalentItemRefresh,
                                              EventDelegate::to<&MainUIPageTalent::OnNews>(this));
    killTweens(Scrolling);
    TalentInfo->Hide(true);
    GuideManager::Instance().PointAt(GuideItem, nullptr);
  }
  void OnLanguageChange() override {
    Scroller->RefreshAll();
    TalentInfo->OnLanguageChange();
  }
  bool OnBackKey() override {
    const bool isOpen = TalentInfo->Shown();
    HideInfo();
    return isOpen;
  }

 private:
  void HideInfo() { TalentInfo->Hide(); }
  void OnNews(const Event&) { RefreshAll(); }

  float HeightOf(int learnedId) const {  // relative to the first ordinary talent
    const TalentItemData* talent = TalentRules::GetTalent(learnedId);
    if (!talent) return 0;
    const TalentLevelGroup& group = *TalentRules::GetLevelGroup(talent->LevelLimit());
    return RowHeight * float(talent->IsOrdinary() ? talent->Index : group.OrdinaryTalents.back()->Index);
  }

  float ShareOf(int learnedId) const {  // position on the bar of its series
    const TalentRules::Series& series = learnedId < 2000 ? TalentRules::Ordinary() : TalentRules::Advanced();
    const float start = HeightOf(series.first), length = HeightOf(series.last) - start;
    return length > 0 ? (HeightOf(learnedId) - start) / length : 0;
  }

  void RefreshAll() {
    const TalentRules::Series &small = TalentRules::Ordinary(), &great = TalentRules::Advanced();
    const int learned = TalentRules::GetOrdinaryProgress(), learnedGreat = TalentRules::GetAdvancedProgress();
    MinProgressBar->InitProgress(HeightOf(small.last), ShareOf(std::max(learned, small.first)));
    MaxProgressBar->InitProgress(HeightOf(great.last) - HeightOf(great.first),
                                 ShareOf(std::max(learnedGreat, great.first)));
    Scroller->RefreshAll();
  }

  void FillRow(int index, TalentRowCtrl* row) {  // the first talent is at the end of the list
    const TalentItemData& talent = *ordinary_[ordinary_.size() - 1 - size_t(index)];
    row->SetData(talent);
    for (const auto& card : {row->Normal, row->Super}) {
      card->OnClickEvent = Delegate<TalentItemCtrl&>::to<&MainUIPageTalent::OnTalentClick>(this);
    }
    if (!row->Normal->IsNext()) return;
    GuideManager::Instance().PointAt(GuideItem, &row->Normal->object());
    object().get<MarkedPage>()->First = &row->Normal->object();
  }

  float ScrolledTo() const {  // height of the view above the content's lower end
    const Rect& content = *ScrollCtrl->content;
    return content.area().w - ScrollCtrl->object().rect()->area().w - content.anchored().y;
  }

  void ScrollTo(float height, bool smoothly, std::function<void()> arrived = {}) {
    Rect& content = *ScrollCtrl->content;
    const float room = content.area().w - ScrollCtrl->object().rect()->area().w;
    const float place = room - std::clamp(height, 0.f, room);
    killTweens(Scrolling);
    if (!smoothly) {
      content.setAnchoredY(place);
      return ScrollCtrl->onChange(ScrollCtrl->normalized());  // onChange only reports later movements by itself
    }
    Sequence way = sequence();
    way.append(moveAnchoredY(&content, place, ScrollTime)).real().id(Scrolling);
    if (arrived) way.call(Delegate<>::with(this, std::move(arrived)));
  }

  // ---- input

  void OnTalentClick(TalentItemCtrl& card) {
    if (TalentInfo->Shown() == card.TalentData()) return HideInfo();
    const auto corners = card.object().rect()->corners();
    TalentInfo->ShowInfo(*card.TalentData(), (corners[1] + corners[2]) / 2.f);

    Object& info = TalentInfo->object();  // computes its final corners, since it is still growing
    const vec3 top = info.parent()->toWorld(info.position() + vec3(0, info.rect()->area().w, 0));
    const float above = top.y - uiNeighbours().mainTop().y;
    const float below = uiNeighbours().mainBottom().y - corners[0].y;
    if (above <= 0 && below <= 0) return;
    const float unit = info.parent()->worldScale().y;  // below 1 on wide screens
    ScrollTo(ScrolledTo() + (above > 0 ? above : -below) / unit, true);
  }

  TalentItemCtrl* CardOf(const TalentItemData* talent) const {  // null if it isn't visible
    for (TalentItemCtrl* card : Scroller->object().allBelow<TalentItemCtrl>(false)) {
      if (card->TalentData() == talent) return card;
    }
    return nullptr;
  }

  // Scrolls the next talent to the place of the learned one, so that its button is under the player's finger.
  void OfferNext(const TalentItemData& learned) {
    if (!learned.IsOrdinary() || GuideManager::Instance().IsGuideShowing()) return;
    const auto next = std::ranges::find(ordinary_, &learned) + 1;
    if (next == ordinary_.end() || !(*next)->CanBuy()) return;
    ScrollTo(ScrolledTo() + RowHeight, true, [this, talent = *next] {
      TalentItemCtrl* card = TalentInfo->Shown() ? nullptr : CardOf(talent);
      if (card) OnTalentClick(*card);
    });
  }

  void OnLearned(const TalentItemData* talent) {
    TalentProgressCtrl& bar = talent->IsOrdinary() ? *MinProgressBar : *MaxProgressBar;
    bar.PlayProgressUp(ShareOf(talent->Id()), RiseTime, [this, talent] {
      Scroller->RefreshAll();
      SoundManager::Instance().PlayUI(LearnedSound);
      if (TalentItemCtrl* card = CardOf(talent)) card->PlayUnlock();
      OfferNext(*talent);
    });
  }

  Ref<ScrollRectBase> ScrollCtrl;
  Ref<InfinityScrollGroup> Scroller;
  Ref<TalentRowCtrl> Row;                                  // copied for each visible row
  Ref<TalentProgressCtrl> MinProgressBar, MaxProgressBar;  // for ordinary and for great talents
  Ref<TalentInfoCtrl> TalentInfo;
  std::vector<const TalentItemData*> ordinary_;
};

AT_START(registerComponent<MainUIPageTalent>("MainUIPageTalent") && registerComponent<TalentRowCtrl>("TalentRowCtrl"));

}  // namespace
}  // namespace game
