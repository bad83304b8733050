// The talent page: a garden path by night that leads up to a great lamp. Each ordinary talent is a lantern on it, which
// Wick lights; great talents are flowers beside the path, each at the last ordinary talent of its level. Each account
// level unlocks a few more.
//
// A cell of the list contains one ordinary talent and whatever is beside it, so all cells have the same height.
#include "engine/anim/sequence.h"
#include "engine/anim/skeleton.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/guide/guide_manager.h"
#include "game/panels/ui_neighbours.h"
#include "game/panels/widgets/infinity_scroll_group.h"
#include "game/panels/widgets/mark.h"
#include "game/panels/widgets/scroll_rect_base.h"
#include "game/sound/sound_manager.h"
#include "game/ui/features/talent/talent_info_ctrl.h"
#include "game/ui/features/talent/talent_row_ctrl.h"
#include "game/ui/main/main_page.h"

namespace game {

using namespace VornethOutside;

namespace {

constexpr float RowHeight = TalentRowCtrl::Height, Below = 530;  // in the layout: the space below the first cell
constexpr float LawnSize = 512;                                  // of its picture, which repeats
constexpr float RiseTime = 0.2f, ScrollTime = 0.3f;
constexpr int VisibleRows = 12, LearnedSound = 5;
constexpr const char *GuideItem = "CanUpTalentItem", *Scrolling = "UIMainTalentPage_Tweening";

class MainUIPageTalent : public MainUIPageBase {
 public:
  static void describe(Fields<MainUIPageTalent>& f) {
    f.also<MainUIPageBase>().need(FIELDS(MainUIPageTalent, ScrollCtrl, Scroller, Row, Lawn, Wick, Figure, TalentInfo));
  }
  void OnInit() override {
    for (const TalentItemData& talent : TalentRules::Talents()) {
      if (talent.IsOrdinary()) ordinary_.push_back(&talent);
    }
    Scroller->RegUpdateCallback(Delegate<int, TalentRowCtrl*>::to<&MainUIPageTalent::FillRow>(this));
    Scroller->Init(VisibleRows, int(ordinary_.size()) + 1, &Row->object());
    ScrollCtrl->onChange += Delegate<vec2>::with(
        this, [this](vec2) { Lawn->setAnchoredY(std::fmod(ScrollCtrl->content->anchored().y, LawnSize)); });
    ScrollCtrl->BeginDrag += Delegate<Pointer&>::with(this, [this](Pointer&) {
      killTweens(Scrolling);
      HideInfo();
    });
    ScrollCtrl->OnClick = Delegate<>::to<&MainUIPageTalent::HideInfo>(this);
    TalentInfo->OnLearned = Delegate<const TalentItemData*>::to<&MainUIPageTalent::OnLearned>(this);
  }
  void OnShow() override {
    hearWhileOpen(EventType::MainTalentItemRefresh, EventDelegate::to<&MainUIPageTalent::OnNews>(this));
    hearWhileOpen(EventType::MainTalentInfoClose, [this](auto&) { HideInfo(); });
    TalentInfo->Hide(true);
    RefreshAll();
    ScrollTo(HeightReached(), false);
  }
  void OnClose() override {
    killTweens(Scrolling);
    killTweens(this);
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

  // ---- the path

  static int LitCount() {
    const TalentItemData* last = TalentRules::GetTalent(TalentRules::GetOrdinaryProgress());
    return last ? last->Index + 1 : 0;
  }

  static int RowOf(const TalentItemData& talent) {  // counted from the first lantern
    return talent.IsOrdinary() ? talent.Index
                               : TalentRules::GetLevelGroup(talent.LevelLimit())->OrdinaryTalents.back()->Index;
  }

  void RefreshAll() {
    Scroller->RefreshAll();
    killTweens(&Wick->object());
    Wick->setAnchored(WickPlace());
    FaceLantern();
    Figure->set(0, "Idle", true);
  }

  void FillRow(int index, TalentRowCtrl* row) {  // the first talent is at the end of the list
    const int place = int(ordinary_.size()) - index;
    if (index == 0) return row->SetEnd(place, LitCount() == place);
    const TalentItemData& talent = *ordinary_[size_t(place)];
    row->SetData(talent);
    for (const auto& card : {row->Normal, row->Super}) {
      card->OnClickEvent = Delegate<TalentItemCtrl&>::to<&MainUIPageTalent::OnTalentClick>(this);
    }
    if (row->Normal->IsNext()) GuideManager::Instance().PointAt(GuideItem, &row->Normal->object());
    if (TalentItemCtrl* first = FirstIn(*row)) object().get<MarkedPage>()->First = &first->object();
  }

  // Keys and gamepads begin on the next lantern, or on the next great talent if only that can be learned.
  static TalentItemCtrl* FirstIn(const TalentRowCtrl& row) {
    const bool onlyGreat = TalentRules::GetPayable().empty() && TalentRules::HasUnlockable();
    if (!onlyGreat) return row.Normal->IsNext() ? row.Normal.get() : nullptr;
    const TalentItemData* great = row.Super->TalentData();
    return great && great->CanBuy() ? row.Super.get() : nullptr;
  }

  // ---- Wick, beside the last lantern that was lit

  static int WickRow() { return std::max(LitCount() - 1, 0); }

  static vec2 WickPlace() {
    constexpr float Aside = 128, Lower = 62;
    const int row = WickRow();
    return {TalentRowCtrl::WayAt(row) - Aside * TalentRowCtrl::FreeSide(row),
            Below + RowHeight * (float(row) + 0.5f) - Lower};
  }

  void FaceLantern() { Wick->object().setScale({TalentRowCtrl::FreeSide(WickRow()), 1, 1}); }

  void WalkOn() {  // with the light that rises to the next lantern
    const vec2 to = WickPlace();
    if (to == Wick->anchored()) return;  // great talents are beside Wick
    Wick->object().setScale({to.x < Wick->anchored().x ? -1 : 1, 1, 1});
    Figure->set(0, "Move", true);
    const auto arrive = [this] {
      FaceLantern();
      Figure->set(0, "Idle", true);
    };
    killTweens(&Wick->object());
    sequence()
        .append(moveAnchored(Wick, to, RiseTime))
        .call(Delegate<>::with(this, arrive))
        .real()
        .target(&Wick->object());
  }

  // ---- scrolling

  float ScrolledTo() const {  // height of the view above the content's lower end
    const Rect& content = *ScrollCtrl->content;
    return content.area().w - ScrollCtrl->object().rect()->area().w - content.anchored().y;
  }

  void ScrollTo(float height, bool smoothly) {
    Rect& content = *ScrollCtrl->content;
    const float room = content.area().w - ScrollCtrl->object().rect()->area().w;
    const float place = room - std::clamp(height, 0.f, room);
    killTweens(Scrolling);
    if (!smoothly) {
      content.setAnchoredY(place);
      return ScrollCtrl->onChange(ScrollCtrl->normalized());  // onChange only reports later movements by itself
    }
    sequence().append(moveAnchoredY(&content, place, ScrollTime)).real().id(Scrolling);
  }

  float HeightReached() const {  // with the last lantern that was lit in the middle
    return Below + RowHeight * (float(WickRow()) + 0.5f) - ScrollCtrl->object().rect()->area().w / 2;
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

  TalentRowCtrl* CellOf(const TalentItemData& talent) const {  // null if it isn't visible
    const Object* cell =
        Scroller->object().find(Utils::FormatString("Item_({0})", int(ordinary_.size()) - RowOf(talent)));
    return cell ? cell->get<TalentRowCtrl>() : nullptr;
  }

  // ---- learning

  void OnLearned(const TalentItemData* talent) {
    if (talent->IsOrdinary() && talent->Index == 0) return OnLit(*talent);  // no light has to come to the first lantern
    if (TalentRowCtrl* cell = CellOf(*talent)) cell->LightWay(*talent, RiseTime);
    WalkOn();
    const auto arrive = [this, talent] { OnLit(*talent); };
    sequence().wait(RiseTime).call(Delegate<>::with(this, arrive)).real().target(this);
  }

  void OnLit(const TalentItemData& talent) {
    Scroller->RefreshAll();
    SoundManager::Instance().PlayUI(LearnedSound);
    if (const TalentRowCtrl* cell = CellOf(talent)) cell->CardOf(talent).PlayUnlock();
  }

  Ref<ScrollRectBase> ScrollCtrl;
  Ref<InfinityScrollGroup> Scroller;
  Ref<TalentRowCtrl> Row;  // copied for each visible row
  Ref<Rect> Lawn;          // moves with the list, but is only as large as the screen
  Ref<Rect> Wick;
  Ref<Skeleton> Figure;
  Ref<TalentInfoCtrl> TalentInfo;
  std::vector<const TalentItemData*> ordinary_;
};

AT_START(registerComponent<MainUIPageTalent>("MainUIPageTalent"));

}  // namespace
}  // namespace game
