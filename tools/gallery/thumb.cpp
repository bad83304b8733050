/*
 * Turns pointer events into a direction for the hero: the first finger down owns the stick until
 * it lifts, and pressedWay fills in while the stick gives none.
 */
#include "tools/gallery/thumb.h"

#include "engine/app/input.h"
#include "engine/ui/canvas.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/player_state.h"
#include "game/panels/widgets/joy.h"

namespace game {

vec2 Thumb::way() const { return way_ == vec2(0) ? pressedWay() : way_; }

void Thumb::frame(float) {
  constexpr float Reach = 120;  // of the stick; its base follows a thumb that moves further
  for (const PointerEvent& event : pointerEvents()) {
    using enum PointerEvent::Kind;
    if (event.kind == Down && !down_) down_ = true, pointer_ = event.pointer, base_ = toUi(event.at);
    if (!down_ || event.pointer != pointer_) continue;
    const vec2 from = toUi(event.at) - base_;
    const float far = glm::length(from);
    way_ = far > 0 ? from / far : vec2(0);
    // Pulls the base along: a thumb 200 away moves it by 80, so turning back takes effect soon.
    if (far > Reach) base_ += way_ * (far - Reach);
    if (event.kind == Up) down_ = false, way_ = vec2(0);
  }
  if (Battle* battle = BattleManager::Current()) battle->player->MoveInput = way();
}

}  // namespace game
