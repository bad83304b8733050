// Panels that several callers show at the same time. They stay open until every caller has hidden them.
#include "game/framework/glog.h"
#include "game/panels/ui_manager.h"

namespace game {

void UIManager::Show(OverlayWindow& overlay) {
  ++overlay.ShowCount;
  if (overlay.ShowCount > 1) return Lift(overlay, MaxOrder() + 20);
  if (overlay.ShowCount < 1) {
    GLog::LogError("OverlayWindow.Open {0}: ShowCount {1} < 1", nameOf(overlay.WindowId), overlay.ShowCount);
  } else if (Open(overlay.WindowId, {})) {
    overlay.BaseOrder = OrderOf(*rowOf(overlay.WindowId));
  }
}

void UIManager::Hide(OverlayWindow& overlay) {
  --overlay.ShowCount;
  if (overlay.ShowCount == 0) {
    CloseUI(overlay.WindowId);
  } else if (overlay.ShowCount < 0) {
    GLog::Log("OverlayWindow.Close {0}: Show {1}  < 0", nameOf(overlay.WindowId), overlay.ShowCount);
  } else {
    Lift(overlay, overlay.ShowCount == 1 ? overlay.BaseOrder : MaxOrder() + 20);
  }
}

void UIManager::Lift(const OverlayWindow& overlay, int order) {
  UIBase* panel = TryGetUI(overlay.WindowId);
  if (!panel) return GLog::LogError("OverlayWindow.Open {0} can't find its panel", nameOf(overlay.WindowId));
  panel->SetSortingOrder(order);
  SetWindowOrder(overlay.WindowId, order);
}

void UIManager::SetMask(bool show) {
  if (show && m_maskCount == 0) Open(WindowID::Mask, {});
  m_maskCount += show ? 1 : -1;
  if (!show && m_maskCount == 0) CloseUI(WindowID::Mask);
}

void UIManager::SetNetDoing(bool show, NetDoingType type) {
  if (show && m_netDoingCount == 0) Open(WindowID::NetDoing, type);
  if (!show && m_netDoingCount == 1) CloseUI(WindowID::NetDoing);
  m_netDoingCount += show ? 1 : -1;
}

ScreenHold::ScreenHold() : m_busy(false), m_closings(UIManager::Instance().m_closings) {
  UIManager::Instance().SetMask(true);
}
ScreenHold::ScreenHold(NetDoingType type) : m_busy(true), m_closings(UIManager::Instance().m_closings) {
  UIManager::Instance().SetNetDoing(true, type);
}
ScreenHold::~ScreenHold() {
  UIManager& manager = UIManager::Instance();
  if (m_closings == manager.m_closings) m_busy ? manager.SetNetDoing(false) : manager.SetMask(false);
}

}  // namespace game
