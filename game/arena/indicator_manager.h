// Arrows at the edge of the screen. They point to pickups worth a walk, and to bosses and elites out of view. Where a
// crowd marches in, arrows point inwards; the gap between them is the way out.
#pragma once

#include <map>

#include "engine/ui/graphic.h"
#include "game/arena/world_canvas.h"
#include "game/battle/entities/item_manager.h"

namespace game {

class ActorFigure;
class Battle;

class DropItemIndicator final : public Component {
 public:
  static void describe(Fields<DropItemIndicator>& f) {
    f.need(FIELDS(DropItemIndicator, DirectionTransform)).maybe(FIELDS(DropItemIndicator, Face));
  }
  Ref<Object> DirectionTransform;
  Ref<Image> Face;  // of the boss
  int Boss = 0;     // Entity row of that face
  void SetDirectionAngle(float angle, double time);
};

class UIIndicatorManager {
 public:
  explicit UIIndicatorManager(WorldCanvas& canvas) : canvas_(canvas) {}
  void UpdateDropItems(const std::vector<DropIndicator>& shown, double time) { update(drops_, shown, time); }
  void UpdateBosses(const std::vector<ActorFigure*>& figures, const Battle& battle);
  void UpdateCrowd(const Battle& battle);

 private:
  struct Arrows {
    const char* layout;
    std::map<int, Ref<DropItemIndicator>> all;
    std::vector<DropIndicator> shown;
  };
  void update(Arrows& arrows, const std::vector<DropIndicator>& shown, double time);

  WorldCanvas& canvas_;
  Arrows drops_{"UI/InGameUI/WorldCanvasUI/DropItemIndicator", {}, {}};
  Arrows bosses_{"UI/InGameUI/WorldCanvasUI/BossIndicator", {}, {}};
  Arrows crowd_{"UI/InGameUI/WorldCanvasUI/CrowdIndicator", {}, {}};
};

}  // namespace game
