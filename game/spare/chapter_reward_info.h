// Shows the possible rewards of a chapter side by side, without amounts. The game's panels show amounts, with
// RewardItemCtrl (game/ui/features/rewards).
#pragma once

#include <span>

#include "engine/ui/layout.h"
#include "game/resources/local_scene_object_pool.h"

namespace game {

class ChapterRewardInfoCtrl : public Component {
 public:
  static void describe(Fields<ChapterRewardInfoCtrl>& f) { f.need(FIELDS(ChapterRewardInfoCtrl, m_child, m_grid)); }
  void SetData(std::span<const int> items, LocalSceneObjectPool& cells);  // cells: a pool of RewardItemCtrl
  void Show(bool shown) { m_child->setActive(shown); }
  void SetPosition(vec3 place) { object().setWorldPosition(place); }

 private:
  Ref<Object> m_child;
  Ref<Grid> m_grid;
};

}  // namespace game
