/*
 * Takes a window through its life: Open finds its table row, reserves a sorting order, reuses or
 * builds the panel and runs its hooks; CloseUI takes it out of the lists and destroys or keeps it.
 * An open panel is in shownPanels_, a kept one in closedPanels_. Hooks may open or close windows
 * themselves, so state is changed before a hook runs and checked again after it, and loops that
 * tell several panels run over copies.
 */
#include "game/panels/ui_manager.h"

#include "engine/base/guard.h"
#include "engine/scene/template.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/glog.h"
#include "game/panels/ui_neighbours.h"
#include "game/resources/resource_manager.h"
#include "game/resources/ui_resource_creator.h"
#include "game/tables/panel.h"
#include "game/tables/resources.h"

namespace game {

namespace {

bool isOpen(const Ref<UIBase>& panel) { return panel && panel->IsOpen(); }

void tell(const Ref<UIBase>& panel, void (UIBase::*hook)()) {  // an exception ends the hook and nothing else
  guarded([&] { (panel.get()->*hook)(); });
}

}  // namespace

void UIManager::Awake() {
  EventManager::Dispatcher().AddReceiver(EventType::Global_LanguageUpdate,
                                         EventDelegate::to<&UIManager::OnLanguageChange>(this));
}

// The lists are emptied before CloseAll, so it finds no panels and no waiting rewards, and neither
// OnClose nor a reward's callback runs. What remains is zeroing the counters and raising
// closings_.
void UIManager::Reset(int moduleType) {
  ModuleBase::Reset(moduleType);
  closedPanels_.clear();
  shownPanels_.clear();
  openWindowIds_.clear();
  orderStack_.clear();
  popQueues_.clear();
  currentPop_.reset();
  nextRewards_.clear();
  CloseAll();  // resets all counters
}

const PanelUIRow* UIManager::rowOf(WindowID id) { return CsvAssistant::GetPanelUICsv().GetRowByKey(int(id)); }

UIBase* UIManager::TryGetUI(WindowID id) const {
  const auto found = std::find_if(shownPanels_.begin(), shownPanels_.end(),
                                  [=](const Ref<UIBase>& panel) { return panel && panel->WindowId() == id; });
  return found == shownPanels_.end() ? nullptr : found->get();
}

// ---- opening

bool UIManager::OpenUI(WindowID id, PanelData data) {
  if (id == WindowID::Currency) {
    GLog::LogError("{0}.OpenUI:{1} error, please use ShowCurrency And CloseCurrency", "UIManager", nameOf(id));
  }
  return Open(id, std::move(data));
}

bool UIManager::Open(WindowID id, PanelData data) {
  GLog::Log(GLog::Tag::eUI, "OpenUI [{0}]", nameOf(id));
  const PanelUIRow* row = rowOf(id);
  if (!row) {
    GLog::LogError("windowid: {0} ui not exist.", nameOf(id));
    return false;
  }
  // A window whose row has Notui set may be opened again while it is open: the same panel then
  // gets the new data and another OnShow.
  Ref<UIBase> panel = TryGetUI(id);
  if (panel && row->Notui == 0) {
    GLog::LogError("windowid: {0} ui open.", nameOf(id));
    return false;
  }
  // The order is reserved before the panel exists, because OrderOf reads it below; if no panel can
  // be made, it is given back.
  if (!row->IsForceOrder()) PushWindowOrder(id);
  if (auto kept = closedPanels_.extract(id)) panel = kept.mapped();
  const bool isNew = !panel;
  if (isNew) panel = Create(*row);
  if (!panel) {
    PopWindowOrder(id);
    return false;
  }

  panel->FrontCanvas()->object().setActive(true);
  panel->data_ = std::move(data);
  panel->SetSortingOrder(OrderOf(*row));
  if (isNew) guarded([&] { panel->Init(id); });
  if (isNew && row->UsePopAnimation()) panel->InitPopAnimation();
  if (row->UsePopAnimation()) panel->TryPlayPopAnim(true);
  if (!TryGetUI(id)) shownPanels_.push_back(panel);
  // Must be set before OnShow: CloseUI ignores a panel that isn't open, so one that closes itself
  // in the hook would stay.
  panel->isOpen_ = true;
  tell(panel, &UIBase::OnShow);
  if (isOpen(panel)) tell(panel, &UIBase::OnLanguageChange);
  // CloseUI has already removed the id and told the guide, so going on would list a closed window
  // as open.
  if (!isOpen(panel)) return true;  // it has closed itself in OnShow
  if (row->Notui == 0) openWindowIds_.push_back(id);
  uiNeighbours().tellGuide(id, true);
  return true;
}

UIBase* UIManager::Create(const PanelUIRow& row) {
  const ResourcesRow* resource = CsvAssistant::GetResourcesCsv().GetRowByKey(row.ResourceId);
  const auto layout = resource ? ResourceManager::Load<Template>(resource->Path) : nullptr;
  // The canvas is only made once the layout has loaded, so one null check covers a missing row, a
  // failed load and a missing canvas, with nothing to clean up.
  Canvas* canvas = layout ? UIResourceCreator::CreateCanvas() : nullptr;
  if (!canvas) {
    GLog::LogError("There is no layout for the resource {0}.", row.ResourceId);
    return nullptr;
  }
  canvas->object().name = nameOf(WindowID(row.ID));
  UIBase* panel = instantiate(*layout, &canvas->object()).get<UIBase>();
  if (!panel) {
    GLog::LogError("The layout of the panel {0} has no panel class.", row.ID);
    destroy(canvas->object());
    return nullptr;
  }
  panel->frontCanvas_ = canvas;
  return panel;
}

// ---- closing

bool UIManager::CloseUI(WindowID id) {
  const PanelUIRow* row = rowOf(id);
  if (!row) {
    GLog::LogError("id:{0} ui not exist.", nameOf(id));
    return false;
  }
  if (!row->IsForceOrder()) PopWindowOrder(id);
  const Ref<UIBase> panel = TryGetUI(id);
  if (!isOpen(panel)) return false;

  GLog::Log(GLog::Tag::eUI, "CloseUI [{0}]", nameOf(id));
  // Cleared before OnClose, so that a CloseUI for the same window from within the hook returns
  // false instead of closing it twice.
  panel->isOpen_ = false;
  panel->heard_.clear();
  tell(panel, &UIBase::OnClose);
  std::erase(shownPanels_, panel);
  std::erase(openWindowIds_, id);
  if (panel && row->IssDestroy != 0) {
    guarded([&] { panel->Teardown(); });
    destroy(panel->FrontCanvas()->object());
  } else if (panel) {
    panel->FrontCanvas()->object().setActive(false);
    closedPanels_[id] = panel;
  }
  CheckClosePop(id);
  uiNeighbours().tellGuide(id, false);
  // By now the reward panel has left shownPanels_, so the next rewards can open it again.
  if (id == WindowID::CommonRewardUIPanel) ShowNextRewards();
  return true;
}

void UIManager::CloseAll() {
  OverlayWindow* const overlays[] = {&currency_, &expBar_, &bossHp_, &challengeInfo_};
  for (OverlayWindow* overlay : overlays) overlay->ShowCount = 0;  // panels that still hide an overlay won't raise it
  // The queue is emptied before the first callback runs, so closing the reward panel below finds
  // none of these rewards to show. Their callbacks run although they were never shown.
  for (const CommonRewardData& data : std::exchange(nextRewards_, {})) {
    if (data.OnClose) guarded(data.OnClose);
  }
  for (const Ref<UIBase>& panel : std::vector(shownPanels_)) {
    if (panel && panel->WindowId() != WindowID::TransitionUI) CloseUI(panel->WindowId());
  }
  ++closings_;
  maskCount_ = netDoingCount_ = 0;
  for (OverlayWindow* overlay : overlays) overlay->ShowCount = 0;
}

bool UIManager::Back(bool whole) {
  // While one of these covers the screen, the key counts as handled and closes nothing.
  for (const WindowID covers : {WindowID::Mask, WindowID::NetDoing, WindowID::TransitionUI}) {
    if (TryGetUI(covers)) return true;
  }
  for (size_t i = shownPanels_.size(); i-- > 0;) {
    const Ref<UIBase> panel = shownPanels_[i];
    const PanelUIRow* row = panel ? rowOf(panel->WindowId()) : nullptr;
    if (!row || row->IsSupportBack <= 0) continue;
    if (!whole && panel->StepBack()) return true;
    tell(panel, &UIBase::OnBackButtonClick);
    CloseUI(WindowID(row->ID));
    return true;
  }
  return false;
}

// ---- sorting orders

int UIManager::OrderOf(const PanelUIRow& row) const {
  if (row.IsForceOrder()) return row.Order;
  const auto found = std::find_if(orderStack_.begin(), orderStack_.end(),
                                  [&](const WindowOrder& one) { return int(one.WindowId) == row.ID; });
  return found == orderStack_.end() ? 0 : found->SortingOrder;
}

int UIManager::MaxOrder() const {
  int highest = 0;
  for (const WindowOrder& one : orderStack_) highest = std::max(highest, one.SortingOrder);
  return highest;
}

// The step starts from the highest order in the stack: windows A and B get 20 and 40; if A closes,
// the next gets 60, not 20 again. An id that is already listed keeps its order. Fixed orders
// aren't counted.
void UIManager::PushWindowOrder(WindowID id) {
  const auto isIts = [=](const WindowOrder& one) { return one.WindowId == id; };
  if (std::any_of(orderStack_.begin(), orderStack_.end(), isIts)) return;
  orderStack_.push_back({id, MaxOrder() + 20});
}

void UIManager::PopWindowOrder(WindowID id) {
  std::erase_if(orderStack_, [=](const WindowOrder& one) { return one.WindowId == id; });
}

void UIManager::SetWindowOrder(WindowID id, int order) {
  for (WindowOrder& one : orderStack_) {
    if (one.WindowId == id) one.SortingOrder = order;
  }
}

// ---- every frame

void UIManager::OnUpdate(float) {
  for (const Ref<UIBase>& panel : std::vector(shownPanels_)) {  // a copy, since panels open and close others
    if (isOpen(panel)) tell(panel, &UIBase::OnUpdate);
  }
}

void UIManager::OnLanguageChange(const Event&) {
  for (const Ref<UIBase>& panel : std::vector(shownPanels_)) {
    if (isOpen(panel)) tell(panel, &UIBase::OnLanguageChange);
  }
}

}  // namespace game
