// The equipment page: the hero with the worn pieces and the resulting strength, below that all other pieces, and the
// patterns for upgrades.
//
// A tap on a piece opens a panel with its details. The panel's button "Wear" sends EventType::EquipUI_Wear with the
// cell: the piece first flies to its place, and then the data change.
#include "game/arena/avatar_player.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/equipment/player_attributes.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/guide/guide_manager.h"
#include "game/framework/sequence_pool.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/mark.h"
#include "game/panels/widgets/scroll_rect_base.h"
#include "game/panels/widgets/stored_order.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/resources/sprite_manager.h"
#include "game/resources/ui_resource_creator.h"
#include "game/sound/sound_manager.h"
#include "game/tables/constants.h"
#include "game/ui/features/equip/equip_one_ctrl.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/main/main_page.h"

namespace game {

namespace {

constexpr const char* GuideItem = "UIMainEquipItem";
constexpr float WearTime = 0.3f, TabBar = 204;

const StoredOrder bagOrder{"equip_sort_local",  // in the order of EquipOrder
                           {"EquipUI_Sort_Quality", "EquipUI_Sort_Position", "EquipUI_Sort_Level"}};

// Refresh draws the whole page from the EquipManager, and the cells hold only copies. OnWear
// changes the data at the end of a flight, in a call that also refreshes. So a flight has to be
// completed, not dropped, before the next one starts or the page closes.
class MainUIPageEquip : public MainUIPageBase {
 public:
  static void describe(Fields<MainUIPageEquip>& f) {
    f.also<MainUIPageBase>()
        .need(FIELDS(MainUIPageEquip, ScrollRectCtrl, EquipScrollView, EquipBGList, heroCtrl, TextAttack, TextHp,
                     ImageAtkUp, ImageHpUp, ButtonSort, ButtonCombine, TextSort, CombineRedCtrl, m_noEquipNode,
                     WearCtrlPos, DownRootRect, GridRoot, CopyItem))
        .maybe(FIELDS(MainUIPageEquip, InfoBtns));
  }
  void OnInit() override {
    for (const auto& place : EquipBGList) {
      // worn_ and EquipBGList have the same order, and the index in both is the position that the
      // EquipManager uses.
      worn_.push_back(place->below<EquipOneCtrl>());
      worn_.back()->OnClickEvent = Delegate<ItemRender&>::to<&MainUIPageEquip::OnPiece>(this);
    }
    for (const auto& info : InfoBtns) {
      // Whether the bubble is open is noted at the press, before the click arrives. Explain then
      // uses this to choose between opening and closing.
      info->onDown = Delegate<>::with(this, [this, button = info] {
        isExplained_ = CommonPropsInfoManager::Instance().IsExplaining(button->object());
      });
      info->onClick = Delegate<>::with(this, [this, button = info] { Explain(*button->object().rect()); });
    }
    ButtonSort->onClick = Delegate<>::to<&MainUIPageEquip::OnSort>(this);
    ButtonCombine->onClick =
        Delegate<>::with(this, [] { UIManager::Instance().OpenUI(WindowID::EquipCombineUIPanel); });
    CombineRedCtrl->SetType(RedNodeType::eWarning);
    patterns_ = &LocalSceneObjectPool::Create(object());
    patterns_->CreateCache<RewardItemCtrl>(CopyItem->object());
    // A spare cell for flights, so that the cells of the list and of the panel can stay where they
    // are.
    flying_ = UIResourceCreator::CreateEquipOne(&object());
    flying_->object().setActive(false);
  }
  void OnShow() override {
    hearWhileOpen(EventType::EquipUI_Refresh, EventDelegate::to<&MainUIPageEquip::OnRefresh>(this));
    hearWhileOpen(EventType::EquipUI_Wear, EventDelegate::to<&MainUIPageEquip::OnWear>(this));
    // Forgets the mark of the last visit, so that ShowBag chooses a new one.
    object().get<MarkedPage>()->First = nullptr;
    ScrollRectCtrl->setNormalizedY(1);
    heroCtrl->PlayIdle();
  }
  void OnClose() override {
    // The change of the data is the last step of a flight. Completing it means that a piece is
    // still put on or taken off when the page closes early.
    flights_.Complete();  // finishes flights at once
    GuideManager::Instance().PointAt(GuideItem, nullptr);
  }
  void OnLanguageChange() override {
    TextSort->set(bagOrder.Name());
    Refresh(false);
  }

 private:
  // The displayed number outlives each run, so a new count goes on from where the last one was
  // interrupted.
  struct Total {  // attack or health; the displayed number moves towards its target
    int shown = 0, target = 0;
    Run run;
  };

  void OnRefresh(const Event&) { Refresh(false); }

  // ---- display

  void Refresh(bool showsOff) {  // showsOff: the hero poses if the weapon has changed
    // A flight that is completed while the page closes can still get here, when there is nothing
    // to draw.
    if (!object().active()) return;
    ShowTotals();
    ShowWorn(showsOff);
    // Has to come before ShowBag, which leaves room for the patterns and reads their visibility
    // and height.
    ShowPatterns();
    ShowBag();
    CombineRedCtrl->SetValue(EquipManager::Instance().HasAnyMergeable());
  }

  void ShowWorn(bool showsOff) {
    const EquipManager& manager = EquipManager::Instance();
    for (size_t position = 0; position < worn_.size(); ++position) {
      EquipOneCtrl& cell = *worn_[position];
      const EquipItemData* piece = manager.TryGetWornEquip(int(position));
      cell.object().setActive(piece != nullptr);
      // Undoes what a flight did to this cell: OnWear moves the leaving piece away and fades it
      // out.
      cell.object().rect()->setAnchored(vec2(0));
      cell.object().get<Group>()->alpha = 1;
      if (!piece) continue;
      cell.Init(*piece);
      cell.RefreshEquipRedDot();
    }
    const int look = manager.GetWearShowId(eWeapon);
    // Stores the new look and stops if it is the same as before, so that a plain refresh does not
    // restart the hero's animation.
    if (std::exchange(shownLook_, look) == look) return;
    heroCtrl->SetSkin(look, false, false);
    heroCtrl->ShowWeapon(look);
    showsOff ? heroCtrl->PlayShow() : heroCtrl->PlayIdle();
  }

  void ShowBag() {
    std::vector<std::any> pieces;
    for (const EquipItemData* piece : EquipManager::Instance().GetEquipsUnWorn(EquipOrder(bagOrder.Get()))) {
      // The list hands these to EquipOneCtrl::UpdateData, which casts to EquipItemData. A pointer
      // in the any would be ignored there.
      pieces.emplace_back(*piece);
    }
    const float below = DownRootRect->object().active() ? DownRootRect->area().w : 0;
    // Lets the last row scroll clear of the patterns and the tab bar. With patterns 300 high the
    // padding is 300 + 204 + 60 = 564, without them 264.
    EquipScrollView->SetBottomPadding(below + TabBar + 60);
    EquipScrollView->Renew(pieces, Delegate<ItemRender&>::to<&MainUIPageEquip::OnPiece>(this));
    // The patterns follow directly after the last row, so this has to wait until Renew has set the
    // new pieces.
    DownRootRect->setAnchoredY(-EquipScrollView->GetCellsEnd());
    // The note appears only if there are neither loose pieces nor patterns.
    m_noEquipNode->setActive(pieces.empty() && below == 0);
    ItemRender* firstPiece = EquipScrollView->GetItem(0);
    GuideManager::Instance().PointAt(GuideItem, firstPiece ? &firstPiece->object() : nullptr);
    Ref<Object>& first = object().get<MarkedPage>()->First;
    // Something worth doing takes the mark at each refresh. Otherwise the mark stays where it is,
    // and the first piece gets it only if there was none.
    if (Object* next = NextThing()) {
      first = next;
    } else if (!first && firstPiece) {
      first = &firstPiece->object();
    }
  }

  // Where the mark for keys and gamepads goes next: to a piece that is worth wearing, or else to a worn one that the
  // player can upgrade. nullptr if there is none.
  Object* NextThing() const {
    // Goes through the cells in the order of the list until GetItem returns null, so the first
    // suitable piece wins.
    for (int i = 0; auto* cell = static_cast<EquipOneCtrl*>(EquipScrollView->GetItem(i)); ++i) {
      const int flags = EquipManager::Instance().GetRedDotFlags(cell->GetEquipItemData());
      if (flags & (eCanWear | eBetter)) return &cell->object();
    }
    for (const auto& cell : worn_) {
      // The cell of an empty place is hidden but still has the copy of its last piece, so hidden
      // cells must not count.
      if (cell->object().active() && cell->GetEquipItemData().CanLevelUp()) return &cell->object();
    }
    return nullptr;
  }

  void ShowPatterns() {
    // Returns the cells of the last call to the pool before new ones are taken.
    patterns_->Collect<RewardItemCtrl>();
    const std::vector<DropItemData> owned = EquipManager::Instance().GetScrollDropList();
    DownRootRect->object().setActive(!owned.empty());
    for (const DropItemData& item : owned) {
      RewardItemCtrl& cell = *patterns_->DeQueue<RewardItemCtrl>();
      cell.object().setParent(GridRoot.get());
      cell.SetData(item);
      cell.OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
    }
    // The layout is done at once, because ShowBag reads the height right after this.
    layoutNow(*DownRootRect);
  }

  void ShowTotals() {
    const StatsGroup strength = VornethOutside::TotalsOf(VornethOutside::BuildPlayerAttributes());
    Count(attack_, int(strength.GetAp()), TextAttack, ImageAtkUp);
    Count(health_, int(strength.GetMaxHp()), TextHp, ImageHpUp);
  }

  void Count(Total& total, int target, const Ref<Text>& text, const Ref<Image>& arrow) {
    // The target has to be set before the start, since CountUp reads it to find its step. The old
    // run is stopped so that two runs never change the same number.
    total.target = target;
    total.run.stop();
    total.run = start(CountUp(&total, text, arrow));
  }

  static Routine CountUp(Total* total, Ref<Text> text, Ref<Image> arrow) {
    constexpr int Frames = 30;
    // Aims at about 30 frames. From 100 to 400 the step is 300 / 30 = 10. From 100 to 112 the
    // division gives 0, so the step is raised to 1. For a falling number it is negative.
    const int way = total->target - total->shown, step = std::max(std::abs(way) / Frames, 1) * (way > 0 ? 1 : -1);
    arrow->setSprite(SpriteManager::GetEquipUI(way > 0 ? "CardUI_UP" : "Equip_Drop"));
    arrow->object().setActive(way != 0);
    // Stops when one step or less is left, so the number cannot pass its target. From 100 to 400
    // it ends at 390, and the line after the loop sets 400. With no difference the loop is
    // skipped.
    while (std::abs(total->target - total->shown) > std::abs(step)) {
      total->shown += step;
      text->set(std::to_string(total->shown));
      co_await nextFrame();
    }
    total->shown = total->target;
    text->set(std::to_string(total->shown));
    arrow->object().setActive(false);
  }

  // ---- input

  void OnSort() {
    bagOrder.Next();
    // This writes the name of the new order and refreshes the page, which is just what a new order
    // needs too.
    OnLanguageChange();
  }

  void Explain(const Rect& total) {
    CommonPropsInfoManager& manager = CommonPropsInfoManager::Instance();
    if (isExplained_) return manager.HideTipsBubble();  // a second tap closes the bubble
    manager.PopUpTipsBubble(total, say("EquipAttribute_Title"), say("EquipAttribute_Desc"));
  }

  void OnPiece(ItemRender& cell) {
    // The panel gets a copy of the piece and uses it for the id alone.
    UIManager::Instance().OpenUI(WindowID::EquipInfoUIPanel, static_cast<EquipOneCtrl&>(cell).GetEquipItemData());
  }

  // Starts the flight for a tap on "Wear" or "Take off". The data stay as they are until the
  // flight ends, and then the page is drawn again.
  void OnWear(const Event& event) {
    const auto* cell = event.GetValue<Ref<EquipOneCtrl>>(0);
    if (!cell || !*cell) return;
    // Comes before the piece is looked up, because completing an earlier flight can change what is
    // worn, and with it the answer of IsWorn.
    flights_.Complete();
    EquipManager& manager = EquipManager::Instance();
    // The cell has only a copy from when it was filled, so the current piece is found by its id.
    const EquipItemData* piece = manager.TryGetEquip((*cell)->GetEquipItemData().UniqueId);
    // Wear types count from 1 and places from 0, so type 1 goes to place 0. A missing piece gives
    // -1 and is turned away by the next check.
    const int position = piece ? piece->GetWearType() - 1 : -1;
    if (position < 0 || position >= int(worn_.size())) return;
    const bool takesOff = piece->IsWorn();
    SoundManager::Instance().PlayUI(takesOff ? Const::Sound::Equip_UnWear : Const::Sound::Equip_Wear);
    ScrollRectCtrl->setNormalizedY(1);  // so that the hero is visible

    Sequence flight = flights_.Get();
    // Also runs when a new piece goes to an occupied place: the old one leaves while the new one
    // arrives. It has faded out after 0.2 seconds, before its move ends at 0.3.
    if (Object& leaving = worn_[size_t(position)]->object(); leaving.active()) {
      flight.insert(0, moveWorld(&leaving, WearCtrlPos->worldPosition(), WearTime));
      flight.insert(0.1f, fade(leaving.get<Group>(), 0, 0.1f));
    }
    if (!takesOff) {
      flying_->Init(*piece);
      flying_->object().setActive(true);
      flying_->object().setScale(vec3(1));
      // Starts at the cell that came with the event, so the piece seems to leave the panel itself.
      flying_->object().setWorldPosition((*cell)->object().worldPosition());
      const vec3 place = EquipBGList[size_t(position)]->worldPosition();
      flight.insert(0, moveWorld(&flying_->object(), place, WearTime))
          .insert(0, scaleTo(&flying_->object(), 1.1f, WearTime));
    }
    // Runs when the moves have ended. The id is copied, as the piece behind the pointer may be
    // gone by then. The data change before Refresh, which draws the new state and puts the moved
    // cell back, and the hero may pose only when something was put on.
    flight.insertCall(WearTime, Delegate<>::with(this, [this, takesOff, position, id = piece->UniqueId] {
                        flying_->object().setActive(false);
                        takesOff ? EquipManager::Instance().UnWearEquip(position)
                                 : EquipManager::Instance().WearEquipTo(position, id);
                        Refresh(!takesOff);
                      }));
    flight.real();
  }

  Ref<ScrollRectBase> ScrollRectCtrl;  // scrolls the whole page
  Ref<LoopScrollView> EquipScrollView;
  std::vector<Ref<Object>> EquipBGList;  // the places around the hero, by position
  Ref<AvatarPlayer> heroCtrl;
  Ref<Text> TextAttack, TextHp;
  Ref<Image> ImageAtkUp, ImageHpUp;  // show whether the number rises or falls
  std::vector<Ref<ButtonCtrl>> InfoBtns;
  Ref<ButtonCtrl> ButtonSort, ButtonCombine;
  Ref<Text> TextSort;
  Ref<RedNodeCtrl> CombineRedCtrl;
  Ref<Object> m_noEquipNode;
  Ref<Object> WearCtrlPos;  // target for pieces that are taken off
  Ref<Rect> DownRootRect;   // contains the patterns, below the bag
  Ref<Object> GridRoot;
  Ref<RewardItemCtrl> CopyItem;

  // Filled once in OnInit. Empty places keep their cell, which ShowWorn merely hides.
  std::vector<Ref<EquipOneCtrl>> worn_;  // one for each place
  Ref<LocalSceneObjectPool> patterns_;
  Ref<EquipOneCtrl> flying_;
  SequencePool flights_;
  Total attack_, health_;
  int shownLook_ = -1;
  bool isExplained_ = false;  // the total that is being pressed had its bubble open
};

AT_START(registerComponent<MainUIPageEquip>("MainUIPageEquip"));

}  // namespace
}  // namespace game
