// Nothing shows this yet: what a chapter can bring, side by side, one of each. Panels with amounts to show fill
// RewardItemCtrl themselves (game/ui/features/rewards).
#pragma once

#include <span>

#include "engine/ui/layout.h"
#include "game/resources/local_scene_object_pool.h"

namespace game {

class ChapterRewardInfoCtrl : public Component {
 public:
  static void describe(Fields<ChapterRewardInfoCtrl>& f) { f.need(FIELDS(ChapterRewardInfoCtrl, m_child, m_grid)); }
  void SetData(std::span<const int> items, LocalSceneObjectPool& cells);  // cells: of RewardItemCtrl
  void Show(bool shown) { m_child->setActive(shown); }
  void SetPosition(vec3 place) { object().setWorldPosition(place); }

 private:
  Ref<Object> m_child;
  Ref<Grid> m_grid;
};

}  // namespace game
