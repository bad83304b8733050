/*
 * Keeps one arrow widget for each pickup id. Each update destroys the arrows whose pickup is no
 * longer listed, creates those that are new, and moves and turns all that exist.
 */
#include "game/arena/indicator_manager.h"

#include <algorithm>
#include <cmath>

namespace game {

AT_START(registerComponent<DropItemIndicator>("DropItemIndicator"));

void DropItemIndicator::SetDirectionAngle(float angle, double time) {
  constexpr float far = 14, often = 1.5f;  // pixels; times per second: the arrow moves to and fro
  // The absolute value keeps the offset between 0 and 14, so the arrow only swings outwards along
  // its own direction.
  const float way = glm::radians(angle), out = far * float(std::abs(std::sin(M_PI * often * time)));
  DirectionTransform->setEuler({0, 0, angle});
  DirectionTransform->setPosition({out * std::cos(way), out * std::sin(way), 0});
}

void UIIndicatorManager::UpdateDropItems(const std::vector<DropIndicator>& shown, double time) {
  std::erase_if(arrows_, [&](const auto& known) {
    const bool stays = std::ranges::find(shown, known.first, &DropIndicator::id) != shown.end();
    if (!stays && known.second) destroy(known.second->object());
    return !stays;
  });
  for (const DropIndicator& one : shown) {
    // Creates an empty entry for a new id. If no widget comes of it, the entry stays empty and the
    // next update tries again.
    Ref<DropItemIndicator>& arrow = arrows_[one.id];
    if (!arrow) {
      Object* widget = canvas_.Push("UI/InGameUI/WorldCanvasUI/DropItemIndicator", one.at);
      if (widget) arrow = widget->get<DropItemIndicator>();
    }
    if (!arrow) continue;
    WorldCanvas::Place(arrow->object(), one.at);
    arrow->SetDirectionAngle(one.angle, time);
  }
}

}  // namespace game
