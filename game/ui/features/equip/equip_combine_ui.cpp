// Merging. The player picks the piece to improve, and others to use up; or lets the game merge all of low quality.
//
// The page stores the slots and the pieces in them, and derives everything that it shows from that. A flying piece is
// only an animation, and nothing can be touched meanwhile.
#include "game/data/equipment/equip_manager.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/show_rewards.h"
#include "game/framework/sequence_pool.h"
#include "game/localisation/language_manager.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/infinity_scroll_group.h"
#include "game/panels/widgets/mark.h"
#include "game/panels/widgets/stored_order.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/equip.pb.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/ui/features/equip/equip_combine.h"

namespace game {

namespace {

using Answer = Proto::Equip::EquipComposeResponse;

constexpr float FlyTime = 0.3f, PopTime = 0.3f;
const StoredOrder order{
    "equipcombine_sort_local",  // in the order of MergeOrder
    {"EquipUI_Sort_Default", "EquipUI_Sort_Position", "EquipUI_Sort_Quality", "EquipUI_Sort_Level"}};

// The average of two opposite corners is the centre wherever the pivot lies, so bag cells, slots
// and the flying piece can be aligned although their layouts differ.
vec3 middleOf(const Object& object) {
  const auto corners = object.rect()->corners();
  return (corners[0] + corners[2]) / 2.f;
}

// ---- a piece in the bag, in a slot, or flying

enum class Role { None, Main, Material, Locked };

class EquipCombineOneCtrl : public Component {
 public:
  static void describe(Fields<EquipCombineOneCtrl>& f) {
    f.need(FIELDS(EquipCombineOneCtrl, cell, Lock, ChooseFirst, ChooseSecond, Worn, RedCtrl));
  }
  Calls<EquipCombineOneCtrl&> OnClickEvent;

  // Also clears what an earlier use left behind: the half transparency from InitFree and the role
  // marks. ShowCell therefore sets the role after this call.
  void Init(const EquipItemData& piece) {
    cell->Init(piece);
    Worn->setActive(piece.IsWorn());
    object().get<Group>()->alpha = 1;
    SetRole(Role::None);
  }
  void InitFree(const QualityCostType& place) {  // shows the required kind of piece, half transparent
    // Keeps the family and replaces the last two digits by the quality: for 3010404 and quality 3
    // the slot asks for 3010403.
    const int wanted = place.EquipId - place.EquipId % 100 + place.Quality;
    Init(ExamplePiece(wanted));
    cell->ShowLevel(false);
    // Any family will do here, so the symbol replaces the example piece. It has to follow Init,
    // which fills the same cell.
    if (place.CostKind == QualityCostType::Other) ShowAnyLike(wanted, *object().below<RewardItemCtrl>());
    object().get<Group>()->alpha = 0.5f;
  }
  const EquipItemData& Piece() const { return cell->GetEquipItemData(); }

  // Each mark is set on every call, so at most one is visible, and None hides all three.
  void SetRole(Role role) {
    Lock->setActive(role == Role::Locked);
    ChooseFirst->setActive(role == Role::Main);
    ChooseSecond->setActive(role == Role::Material);
  }
  void ShowRed(bool show) { RedCtrl->SetValue(show); }

 protected:
  void created() override {
    RedCtrl->SetType(RedNodeType::eWarning);
    // Passes the click on with this component as the argument, so that one handler can serve all
    // bag cells and ask each for its piece.
    cell->OnClickEvent = Delegate<ItemRender&>::with(this, [this](ItemRender&) { OnClickEvent(*this); });
  }

 private:
  Ref<EquipOneCtrl> cell;
  Ref<Object> Lock, ChooseFirst, ChooseSecond, Worn;
  Ref<RedNodeCtrl> RedCtrl;
};

// ---- the page

class EquipCombineUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<EquipCombineUIPanelCtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnLanguageChange() override;
  void OnClose() override;

 private:
  const EquipItemData* Main() const;  // null: nothing is chosen yet
  // An empty list contains no zeros either, so the size has to be checked too. Row ids {5, 0, 7}
  // are not full, {5, 6, 7} are.
  bool IsFull() const { return chosen_.size() > 1 && std::ranges::count(chosen_, 0u) == 0; }
  int PlaceFor(const EquipItemData& piece) const;  // the free slot that this piece fits; −1: none

  void Refresh();
  void ShowBag();
  void ShowCell(int index, EquipCombineOneCtrl* cell);
  void ShowPlaces();
  void ShowPreview(const EquipItemData* main);
  void ShowCombineButton(bool show);

  void OnPiece(EquipCombineOneCtrl& cell);
  void BeginWith(const EquipItemData& main);
  void Put(int place, uint64_t rowId);
  void TakeOut(int place);
  void Fly(const EquipCombineOneCtrl& from, int place);
  void Reset();
  void OnRefresh(const Event&);

  void OnCombineClick();
  void Merge(bool all);

  Ref<ButtonCtrl> ButtonClose, ButtonCombine, ButtonCombineAll, CombineRuleButton, ButtonSort;
  Ref<Text> TextSort;
  Ref<Object> GuideInfo;  // visible while nothing is chosen
  Ref<InfinityScrollGroup> List;
  Ref<EquipCombineOneCtrl> CellTemplate, combineOne;  // copied for the bag and the slots; the flying piece
  Ref<Object> MaskParent;                             // blocks input while a piece flies
  Ref<Object> CombineParent;                          // contains the slots
  Ref<Object> CombineUpRoot, ImageMask;               // the preview; darkens it until all slots are filled
  Ref<EquipOneCtrl> CombineUp;
  Ref<Object> CombineUpInfoParent;
  Ref<EquipCombineAttCtrl> TextCombineAtt;

  std::vector<EquipItemData> bag_;
  // places_, chosen_ and shown_ run in parallel, with one entry for each slot. BeginWith fills
  // them together and Reset clears them together; an index into one is used for the others.
  std::vector<QualityCostType> places_;  // the first slot is for the piece to improve
  std::vector<uint64_t> chosen_;         // row id for each slot; 0: free
  std::vector<Ref<EquipCombineOneCtrl>> shown_;
  Ref<LocalSceneObjectPool> pool_;
  SequencePool sequences_;
};

AT_START(registerComponent<EquipCombineOneCtrl>("EquipCombineOneCtrl") &&
         registerComponent<EquipCombineUIPanelCtrl>("EquipCombineUIPanelCtrl"));

void EquipCombineUIPanelCtrl::describe(Fields<EquipCombineUIPanelCtrl>& f) {
  f.also<UIBase>().need(FIELDS(EquipCombineUIPanelCtrl, ButtonClose, ButtonCombine, ButtonCombineAll, CombineRuleButton,
                               ButtonSort, TextSort, GuideInfo, List, CellTemplate, combineOne, MaskParent,
                               CombineParent, CombineUpRoot, ImageMask, CombineUp, CombineUpInfoParent,
                               TextCombineAtt));
}

void EquipCombineUIPanelCtrl::OnInit() {
  pool_ = &LocalSceneObjectPool::Create(object());
  pool_->CreateCache<EquipCombineOneCtrl>(CellTemplate->object());
  pool_->CreateCache<EquipCombineAttCtrl>(TextCombineAtt->object());
  List->RegUpdateCallback<EquipCombineOneCtrl>(
      Delegate<int, EquipCombineOneCtrl*>::to<&EquipCombineUIPanelCtrl::ShowCell>(this));
  CombineUp->SetButtonEnable(false);
  ButtonClose->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
  ButtonCombine->onClick = Delegate<>::to<&EquipCombineUIPanelCtrl::OnCombineClick>(this);
  ButtonCombineAll->onClick = Delegate<>::with(this, [this] { Merge(true); });
  // The button is also disabled while a piece is chosen. The hint speaks of having nothing to
  // merge, so it is left out when a merge of all would be possible.
  ButtonCombineAll->onDisable = Delegate<>::with(this, [] {
    if (EquipManager::Instance().CanMergeAll()) return;
    GameUtils::Tips::ShowTipsInfo(say("Equip_Disable_CombineAll"));
  });
  CombineRuleButton->onClick =
      Delegate<>::with(this, [] { UIManager::Instance().OpenUI(WindowID::EquipCombineRuleUIPanel); });
  ButtonSort->onClick = Delegate<>::with(this, [this] {
    order.Next();
    // Does just what a new order needs: it sets the name on the button and rebuilds the page, the
    // bag included.
    OnLanguageChange();
    List->object().above<Scroll>()->setNormalizedY(1);
  });
}

void EquipCombineUIPanelCtrl::OnShow() {
  // Equipment can change while the page is open, and the row ids in chosen_ may then refer to
  // pieces that no longer exist.
  hearWhileOpen(EventType::EquipUI_Refresh, EventDelegate::to<&EquipCombineUIPanelCtrl::OnRefresh>(this));
}

void EquipCombineUIPanelCtrl::OnLanguageChange() {
  TextSort->set(order.Name());
  Refresh();
}

void EquipCombineUIPanelCtrl::OnClose() {
  // A flight that is cut short doesn't reach its arrive step, so the mask and the flying piece are
  // hidden by hand here. Otherwise the mask could still block input when the page opens again.
  sequences_.Clear();
  MaskParent->setActive(false);
  combineOne->object().setActive(false);
  Reset();
  List->object().above<Scroll>()->setNormalizedY(1);
  // Sent after Reset, so that listeners find the choice already released.
  EventManager::Dispatcher().PushEvent(EventType::EquipUI_Refresh);
  EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateRedNode);
}

// ---- display

const EquipItemData* EquipCombineUIPanelCtrl::Main() const {
  // Only row ids are stored, and the piece is looked up anew each time. The result can therefore
  // be null even with slots present, when the piece has gone.
  return chosen_.empty() ? nullptr : EquipManager::Instance().TryGetEquipByRowID(chosen_[0]);
}

// Prefers the first slot for exactly this piece, otherwise takes the last one for any piece of its kind.
int EquipCombineUIPanelCtrl::PlaceFor(const EquipItemData& piece) const {
  // Main must not be null here; OnPiece checks that first.
  if (!EquipManager::CanBeMaterial(*Main(), piece, places_)) return -1;
  int found = -1;
  for (int i = 0; i < int(places_.size()); ++i) {
    const QualityCostType& place = places_[size_t(i)];
    if (place.IsChosen || place.Quality != piece.GetQuality()) continue;
    // The loop goes on, because an exact slot may still follow, and leaving this one free keeps it
    // for a piece of another family. With slots main, Other and Self, both of the needed quality,
    // a piece of the main family gets slot 2 and one of another family slot 1.
    if (place.CostKind == QualityCostType::Other) {
      found = i;
    } else if (place.EquipId / 100 == piece.EquipId / 100) {
      return i;
    }
  }
  return found;
}

// Redraws everything from chosen_ and places_, so code that changes them has to call this
// afterwards, or start a flight that does so on arrival.
void EquipCombineUIPanelCtrl::Refresh() {
  const EquipItemData* main = Main();
  ShowBag();
  ShowPlaces();
  ShowPreview(main);
  ShowCombineButton(IsFull());
  GuideInfo->setActive(!main);
  ButtonSort->object().setActive(!main);
  ButtonCombineAll->SetEnable(!main && EquipManager::Instance().CanMergeAll());
}

void EquipCombineUIPanelCtrl::ShowBag() {
  const EquipManager& manager = EquipManager::Instance();
  const EquipItemData* main = Main();
  bag_.clear();
  // With a piece chosen, the manager's own order applies, which puts related pieces first. The
  // player's sort order counts only before that, which is why Refresh hides the sort button
  // afterwards.
  for (const EquipItemData* piece :
       main ? manager.GetMergeEquipRelateByDefault(*main) : manager.GetMergeEquips(MergeOrder(order.Get()))) {
    // The filter shifts positions, so the index in ShowCell refers to bag_ and not to the
    // manager's list.
    if (!piece->IsLocalEquip()) bag_.push_back(*piece);
  }
  const Rect& view = *List->object().parent()->rect();
  // Rounds down and adds two lines, for those partly visible at the top and the bottom. A view
  // 1000 high with cells of 180 gives 5 + 2 = 7 lines, so 35 cells are enough for a bag of any
  // size.
  const int lines = int(view.area().w / CellTemplate->object().rect()->area().w) + 2;
  List->Init(lines * 5, int(bag_.size()), &CellTemplate->object());
}

void EquipCombineUIPanelCtrl::ShowCell(int index, EquipCombineOneCtrl* cell) {
  const EquipManager& manager = EquipManager::Instance();
  const EquipItemData &piece = bag_[size_t(index)], *main = Main();
  cell->Init(piece);
  cell->OnClickEvent = Delegate<EquipCombineOneCtrl&>::to<&EquipCombineUIPanelCtrl::OnPiece>(this);
  // The red mark points out pieces worth starting with, so it disappears once one is chosen.
  cell->ShowRed(!main && manager.CanMerge(piece));
  if (!main) return;
  // Chosen pieces are looked up before the test for material. That way the main piece and the
  // materials in use keep their own marks and don't appear locked.
  const auto place = std::ranges::find(chosen_, piece.RowId);
  if (place != chosen_.end()) {
    cell->SetRole(place == chosen_.begin() ? Role::Main : Role::Material);
  } else if (!EquipManager::CanBeMaterial(*main, piece, places_)) {
    cell->SetRole(Role::Locked);
  }
}

void EquipCombineUIPanelCtrl::ShowPlaces() {
  for (size_t i = 0; i < shown_.size(); ++i) {
    // A free slot has row id 0, for which no piece is found, so it shows the kind of piece it
    // needs.
    const EquipItemData* piece = EquipManager::Instance().TryGetEquipByRowID(chosen_[i]);
    piece ? shown_[i]->Init(*piece) : shown_[i]->InitFree(places_[i]);
  }
}

void EquipCombineUIPanelCtrl::ShowPreview(const EquipItemData* main) {
  CombineUpRoot->setActive(main);
  ImageMask->setActive(!IsFull());
  if (!main) return;
  CombineUp->Init(Better(*main));
  EquipCombineAttCtrl::ShowAll(*main, *pool_, *CombineUpInfoParent);
}

void EquipCombineUIPanelCtrl::ShowCombineButton(bool show) {
  Object& button = ButtonCombine->object();
  // Set before the early return below, so that it is right even when the button doesn't change.
  object().get<MarkedPage>()->First = show ? &button : &List->object().above<Scroll>()->object();
  // Refresh calls this after every change. Without the return, the button would pop up again each
  // time.
  if (button.activeSelf() == show) return;
  button.setActive(show);
  // Starts from nothing in both cases: when showing, the animation brings the scale to 1; when
  // hiding, it stays at 0 until the next time.
  button.parent()->setScale(vec3(0));
  if (show) sequences_.Get().append(scaleTo(button.parent(), 1, PopTime).ease(Ease::OutBack)).real();
}

// ---- choosing

void EquipCombineUIPanelCtrl::OnPiece(EquipCombineOneCtrl& cell) {
  const EquipItemData piece = cell.Piece();
  const auto place = std::ranges::find(chosen_, piece.RowId);
  if (place != chosen_.end()) return TakeOut(int(place - chosen_.begin()));
  if (!Main()) {
    if (VornethOutside::EquipRules::IsMaxQuality(piece.EquipId)) {
      return GameUtils::Tips::Show(ETips::Tips_EquipMaxQuality);
    }
    // Has to come before Fly, which needs the view of slot 0 as its target.
    BeginWith(piece);
    return Fly(cell, 0);
  }
  const auto free = std::ranges::find(chosen_, 0u);
  if (free == chosen_.end()) return;
  const int fitting = PlaceFor(piece);
  // Stored before the flight, while the slot is drawn on arrival. A piece that fits nowhere isn't
  // stored; it flies to the first free slot, which the refresh on arrival then draws as free.
  if (fitting >= 0) Put(fitting, piece.RowId);
  Fly(cell, fitting >= 0 ? fitting : int(free - chosen_.begin()));
}

// Expects the slots to be empty, since it appends to shown_ while places_ and chosen_ are
// replaced. Fly must follow, because the bag and the preview change only on its arrival.
void EquipCombineUIPanelCtrl::BeginWith(const EquipItemData& main) {
  places_ = EquipManager::BuildQualityCostTypeList(main.EquipId, main.GetQuality());
  chosen_.assign(places_.size(), 0);
  for (size_t i = 0; i < places_.size(); ++i) {
    EquipCombineOneCtrl& view = *shown_.emplace_back(pool_->DeQueue<EquipCombineOneCtrl>());
    view.object().setParent(CombineParent.get());
    view.ShowRed(false);
    // Remembers the slot by its index, which stays valid until Reset. A tap on a free slot does
    // nothing.
    view.OnClickEvent = Delegate<EquipCombineOneCtrl&>::with(this, [this, i](EquipCombineOneCtrl&) {
      if (chosen_[i] != 0) TakeOut(int(i));
    });
  }
  // At this point all row ids are still 0, so slot 0 is drawn as free too, until the piece lands
  // in it. That is why Put comes last.
  ShowPlaces();
  // The slots were added just now. Without an immediate layout, Fly would read their positions
  // before they are in place.
  layoutNow(*CombineParent->rect());
  GuideInfo->setActive(false);
  Put(0, main.RowId);
}

// The one place that changes a single slot. It keeps IsChosen in step with the row id, as PlaceFor
// relies on the flag to skip filled slots.
void EquipCombineUIPanelCtrl::Put(int place, uint64_t rowId) {
  chosen_[size_t(place)] = rowId;
  places_[size_t(place)].IsChosen = rowId != 0;
}

void EquipCombineUIPanelCtrl::TakeOut(int place) {
  // The slots were built for the main piece, so without it the materials go as well. Any other
  // slot is just freed.
  place == 0 ? Reset() : Put(place, 0);
  Refresh();
}

// Start and target are fixed when the flight begins. The mask is up until arrival, so no tap can
// change the slots that arrive refers to.
void EquipCombineUIPanelCtrl::Fly(const EquipCombineOneCtrl& from, int place) {
  Object& piece = combineOne->object();
  combineOne->Init(from.Piece());
  piece.setActive(true);
  piece.setWorldPosition(middleOf(from.object()));
  MaskParent->setActive(true);
  const auto arrive = [this, place] {
    MaskParent->setActive(false);
    combineOne->object().setActive(false);
    Refresh();
    // A new main piece changes the contents and the order of the bag, so the old scroll position
    // means nothing any more.
    if (place == 0) List->object().above<Scroll>()->setNormalizedY(1);  // possible materials come first
  };
  sequences_.Get()
      .append(moveWorld(&piece, middleOf(shown_[size_t(place)]->object()), FlyTime))
      .call(Delegate<>::with(this, arrive))
      .real();
}

void EquipCombineUIPanelCtrl::Reset() {
  pool_->Collect<EquipCombineOneCtrl>();
  shown_.clear();
  places_.clear();
  chosen_.clear();
}

// The chosen pieces may be gone.
void EquipCombineUIPanelCtrl::OnRefresh(const Event&) {
  // Row id 0 marks a free slot, not a lost piece.
  const auto isGone = [](uint64_t rowId) { return rowId != 0 && !EquipManager::Instance().TryGetEquipByRowID(rowId); };
  // One missing piece drops the whole choice, materials included, rather than leaving a slot that
  // points to nothing.
  if (std::ranges::any_of(chosen_, isGone)) Reset();
  Refresh();
}

// ---- merging

void EquipCombineUIPanelCtrl::OnCombineClick() {
  const auto isHeirloom = [](uint64_t rowId) {
    const EquipItemData* piece = EquipManager::Instance().TryGetEquipByRowID(rowId);
    return piece && piece->GetRank() > 0;
  };
  // Skips slot 0, since that piece is improved and not used up. At least one slot must exist,
  // which holds because the button is shown only when all slots are filled.
  if (std::none_of(chosen_.begin() + 1, chosen_.end(), isHeirloom)) return Merge(false);
  UIManager::Instance().ShowPopCommon({.Title = say("EquipCombine_TipsTitle"),
                                       .Content = say("EquipCombine_TipsContent"),
                                       .TwoButtons = true,
                                       .IsFinal = true,
                                       .OnOk = whileOpen([this] { Merge(false); })});
}

void EquipCombineUIPanelCtrl::Merge(bool all) {
  // Merging all is refused while a choice is being made, and a single merge unless every slot is
  // filled. The popup makes this necessary: OnRefresh may have emptied the choice before the
  // player confirms.
  if (all ? !chosen_.empty() : !IsFull()) return;
  using namespace SdkAnalytics;
  EquipManager& manager = EquipManager::Instance();
  std::vector<EquipItemData> pieces;  // copies, since most of the pieces will be gone
  for (const uint64_t rowId : chosen_) pieces.push_back(*manager.TryGetEquipByRowID(rowId));

  // Shared by the three callbacks: note fills it in, then merged or failed reports it.
  const auto merge = std::make_shared<EquipMerge>(EquipMerge{.isQuick = all});
  // Looks up the deleted row ids in the manager, so it has to run while those pieces are still
  // there. Ids that aren't found are left out.
  const auto note = [merge](const Answer& answer) {
    for (const auto& made : answer.commondata().equipment()) {
      merge->got.emplace_back(made);
      // The reverse of Better: a new 3010404 was made from a 3010403 of the same level, which is
      // counted as used.
      merge->used.push_back(ExamplePiece(int(made.equipid()) - 1, int(made.level())));
    }
    for (const uint64_t rowId : answer.delequiprowids()) {
      const EquipItemData* used = EquipManager::Instance().TryGetEquipByRowID(rowId);
      if (used) merge->used.push_back(*used);
    }
  };
  // The answer can arrive after the page has closed or is gone, so the page is held by a Ref and
  // checked. In that case the returned items are shown at once, without the result panel.
  const auto merged = [=, self = Ref<EquipCombineUIPanelCtrl>(this)](const Answer& answer) {
    Track_Equip_merge(*merge, Const_Success);
    // Copies what it needs from the answer, because it runs later, when the result panel closes.
    const auto showBack = [changes = answer.commondata()] { showRewards(changes, CommonRewardType::eItemBack); };
    if (!self || !self->IsOpen()) return showBack();
    UIManager& panels = UIManager::Instance();
    all ? panels.OpenUI(WindowID::EquipCombineAllUpUIPanel, EquipAllCombineUpData{merge->got, showBack})
        : panels.OpenUI(WindowID::EquipCombineUpUIPanel, EquipCombineUpData{pieces, showBack});
    // The materials have been used up, so the old choice is dropped before the page is drawn
    // again.
    self->Reset();
    self->Refresh();
  };
  // The slots are left as they are, so the player can try again with the same pieces.
  const auto failed = [merge](int code) { Track_Equip_merge(*merge, Const_Fail, std::to_string(code)); };
  all ? manager.RequestComposeEquipAll(manager.GetMergeAllRowIds(), note, merged, failed)
      : manager.RequestComposeEquip(chosen_, note, merged, failed);
}

}  // namespace
}  // namespace game
