// Arrows at the edge of the screen that point to pickups worth a walk.
#pragma once

#include <map>

#include "game/arena/world_canvas.h"
#include "game/battle/entities/item_manager.h"

namespace game {

class DropItemIndicator final : public Component {
 public:
  static void describe(Fields<DropItemIndicator>& f) { f.need(FIELDS(DropItemIndicator, DirectionTransform)); }
  Ref<Object> DirectionTransform;
  void SetDirectionAngle(float angle, double time);
};

class UIIndicatorManager {
 public:
  explicit UIIndicatorManager(WorldCanvas& canvas) : canvas_(canvas) {}
  void UpdateDropItems(const std::vector<DropIndicator>& shown, double time);

 private:
  WorldCanvas& canvas_;
  std::map<int, Ref<DropItemIndicator>> arrows_;
};

}  // namespace game
