// Panels that several callers show at the same time. They stay open until every caller has hidden them.
#include "game/framework/glog.h"
#include "game/panels/ui_manager.h"

namespace game {

// The first caller opens the panel and stores its order; each further one lifts it to 20 above the
// highest order. A count still below 1 after the increment means that Hide was called more often
// than Show, and nothing opens.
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
    // With one caller left, the panel returns to the order it was opened with.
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
  if (show && maskCount_ == 0) Open(WindowID::Mask, {});
  maskCount_ += show ? 1 : -1;
  if (!show && maskCount_ == 0) CloseUI(WindowID::Mask);
}

// Only the caller that opens the panel decides its type: a sync that joins a running purchase
// doesn't change the text.
void UIManager::SetNetDoing(bool show, NetDoingType type) {
  if (show && netDoingCount_ == 0) Open(WindowID::NetDoing, type);
  if (!show && netDoingCount_ == 1) CloseUI(WindowID::NetDoing);
  netDoingCount_ += show ? 1 : -1;
}

ScreenHold::ScreenHold() : busy_(false), closings_(UIManager::Instance().closings_) {
  UIManager::Instance().SetMask(true);
}
ScreenHold::ScreenHold(NetDoingType type) : busy_(true), closings_(UIManager::Instance().closings_) {
  UIManager::Instance().SetNetDoing(true, type);
}
ScreenHold::~ScreenHold() {
  UIManager& manager = UIManager::Instance();
  // A hold gives back the count it took, chosen by busy_, and only if closings_ hasn't changed
  // since it was made.
  if (closings_ == manager.closings_) busy_ ? manager.SetNetDoing(false) : manager.SetMask(false);
}

}  // namespace game
