#include "game/battle/view/indicator_manager.h"

namespace game {

static const bool known = registerComponent<DropItemIndicator>("DropItemIndicator");

void UIIndicatorManager::UpdateDropItem(int singleId, vec2 pos, bool isInScreen, float angle) {
  const auto [at, isNew] = indicators_.try_emplace(singleId);
  if (isNew) {
    Object* widget = canvas_.Push("UI/InGameUI/WorldCanvasUI/DropItemIndicator", pos);
    if (widget) at->second = widget->get<DropItemIndicator>();
  }
  if (!at->second) return;
  Object& widget = at->second->object();
  widget.setActive(!isInScreen);
  if (isInScreen) return;
  WorldCanvas::place(widget, pos);
  at->second->SetDirectionAngle(angle);
}

void UIIndicatorManager::DestroyDropItem(int singleId) {
  const auto known = indicators_.find(singleId);
  if (known == indicators_.end()) return;
  if (known->second) destroy(known->second->object());
  indicators_.erase(known);
}

}  // namespace game
