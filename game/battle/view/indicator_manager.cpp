/*
 * Keeps an arrow for each dropped item by its id: a call removes those that are no longer listed,
 * then makes, moves and turns the others.
 */
#include "game/battle/view/indicator_manager.h"

#include <algorithm>

namespace game {

AT_START(registerComponent<DropItemIndicator>("DropItemIndicator"));

void UIIndicatorManager::UpdateDropItems(const std::vector<DropIndicator>& shown) {
  std::erase_if(indicators_, [&](const auto& known) {
    const bool stays = std::ranges::find(shown, known.first, &DropIndicator::id) != shown.end();
    if (!stays && known.second) destroy(known.second->object());
    return !stays;
  });
  for (const DropIndicator& one : shown) {
    // A new id starts with an empty Ref. If no widget can be made, it stays empty and the next
    // call tries again.
    Ref<DropItemIndicator>& arrow = indicators_[one.id];
    if (!arrow) {
      Object* widget = canvas_.Push("UI/InGameUI/WorldCanvasUI/DropItemIndicator", one.at);
      if (widget) arrow = widget->get<DropItemIndicator>();
    }
    if (!arrow) continue;
    WorldCanvas::place(arrow->object(), one.at);
    arrow->SetDirectionAngle(one.angle);
  }
}

}  // namespace game
