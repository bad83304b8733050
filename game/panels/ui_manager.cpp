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

void UIManager::Reset(int moduleType) {
  ModuleBase::Reset(moduleType);
  m_closedPanels.clear();
  m_shownPanels.clear();
  m_openWindowIds.clear();
  m_orderStack.clear();
  m_popQueues.clear();
  m_currentPop.reset();
  m_nextRewards.clear();
  CloseAll();  // resets all counters
}

const PanelUIRow* UIManager::rowOf(WindowID id) { return CsvAssistant::GetPanelUICsv().GetRowByKey(int(id)); }

UIBase* UIManager::TryGetUI(WindowID id) const {
  const auto found = std::find_if(m_shownPanels.begin(), m_shownPanels.end(),
                                  [=](const Ref<UIBase>& panel) { return panel && panel->WindowId() == id; });
  return found == m_shownPanels.end() ? nullptr : found->get();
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
  Ref<UIBase> panel = TryGetUI(id);
  if (panel && row->Notui == 0) {
    GLog::LogError("windowid: {0} ui open.", nameOf(id));
    return false;
  }
  if (!row->IsForceOrder()) PushWindowOrder(id);
  if (auto kept = m_closedPanels.extract(id)) panel = kept.mapped();
  const bool isNew = !panel;
  if (isNew) panel = Create(*row);
  if (!panel) {
    PopWindowOrder(id);
    return false;
  }

  panel->FrontCanvas()->object().setActive(true);
  panel->m_data = std::move(data);
  panel->SetSortingOrder(OrderOf(*row));
  if (isNew) guarded([&] { panel->Init(id); });
  if (isNew && row->UsePopAnimation()) panel->InitPopAnimation();
  if (row->UsePopAnimation()) panel->TryPlayPopAnim(true);
  if (!TryGetUI(id)) m_shownPanels.push_back(panel);
  panel->m_isOpen = true;
  tell(panel, &UIBase::OnShow);
  if (isOpen(panel)) tell(panel, &UIBase::OnLanguageChange);
  if (!isOpen(panel)) return true;  // it has closed itself in OnShow
  if (row->Notui == 0) m_openWindowIds.push_back(id);
  uiNeighbours().tellGuide(id, true);
  return true;
}

UIBase* UIManager::Create(const PanelUIRow& row) {
  const ResourcesRow* resource = CsvAssistant::GetResourcesCsv().GetRowByKey(row.ResourceId);
  const auto layout = resource ? ResourceManager::Load<Template>(resource->Path) : nullptr;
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
  panel->m_frontCanvas = canvas;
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
  panel->m_isOpen = false;
  panel->m_heard.clear();
  tell(panel, &UIBase::OnClose);
  std::erase(m_shownPanels, panel);
  std::erase(m_openWindowIds, id);
  if (panel && row->IssDestroy != 0) {
    guarded([&] { panel->Teardown(); });
    destroy(panel->FrontCanvas()->object());
  } else if (panel) {
    panel->FrontCanvas()->object().setActive(false);
    m_closedPanels[id] = panel;
  }
  CheckClosePop(id);
  uiNeighbours().tellGuide(id, false);
  if (id == WindowID::CommonRewardUIPanel) ShowNextRewards();
  return true;
}

void UIManager::CloseAll() {
  OverlayWindow* const overlays[] = {&m_currency, &m_expBar, &m_bossHp, &m_challengeInfo};
  for (OverlayWindow* overlay : overlays) overlay->ShowCount = 0;  // panels that still hide an overlay won't raise it
  for (const CommonRewardData& data : std::exchange(m_nextRewards, {})) {
    if (data.OnClose) guarded(data.OnClose);
  }
  for (const Ref<UIBase>& panel : std::vector(m_shownPanels)) {
    if (panel && panel->WindowId() != WindowID::TransitionUI) CloseUI(panel->WindowId());
  }
  ++m_closings;
  m_maskCount = m_netDoingCount = 0;
  for (OverlayWindow* overlay : overlays) overlay->ShowCount = 0;
}

bool UIManager::Back() {
  for (const WindowID covers : {WindowID::Mask, WindowID::NetDoing, WindowID::TransitionUI}) {
    if (TryGetUI(covers)) return true;
  }
  for (size_t i = m_shownPanels.size(); i-- > 0;) {
    const Ref<UIBase> panel = m_shownPanels[i];
    const PanelUIRow* row = panel ? rowOf(panel->WindowId()) : nullptr;
    if (!row || row->IsSupportBack <= 0) continue;
    tell(panel, &UIBase::OnBackButtonClick);
    CloseUI(WindowID(row->ID));
    return true;
  }
  return false;
}

// ---- sorting orders

int UIManager::OrderOf(const PanelUIRow& row) const {
  if (row.IsForceOrder()) return row.Order;
  const auto found = std::find_if(m_orderStack.begin(), m_orderStack.end(),
                                  [&](const WindowOrder& one) { return int(one.WindowId) == row.ID; });
  return found == m_orderStack.end() ? 0 : found->SortingOrder;
}

int UIManager::MaxOrder() const {
  int highest = 0;
  for (const WindowOrder& one : m_orderStack) highest = std::max(highest, one.SortingOrder);
  return highest;
}

void UIManager::PushWindowOrder(WindowID id) {
  const auto isIts = [=](const WindowOrder& one) { return one.WindowId == id; };
  if (std::any_of(m_orderStack.begin(), m_orderStack.end(), isIts)) return;
  m_orderStack.push_back({id, MaxOrder() + 20});
}

void UIManager::PopWindowOrder(WindowID id) {
  std::erase_if(m_orderStack, [=](const WindowOrder& one) { return one.WindowId == id; });
}

void UIManager::SetWindowOrder(WindowID id, int order) {
  for (WindowOrder& one : m_orderStack) {
    if (one.WindowId == id) one.SortingOrder = order;
  }
}

// ---- every frame

void UIManager::OnUpdate(float) {
  for (const Ref<UIBase>& panel : std::vector(m_shownPanels)) {  // a copy, since panels open and close others
    if (isOpen(panel)) tell(panel, &UIBase::OnUpdate);
  }
}

void UIManager::OnLanguageChange(const Event&) {
  for (const Ref<UIBase>& panel : std::vector(m_shownPanels)) {
    if (isOpen(panel)) tell(panel, &UIBase::OnLanguageChange);
  }
}

}  // namespace game
