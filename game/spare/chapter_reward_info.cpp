/*
 * Takes a cell from the pool for each item id, fills it and puts it under the grid.
 */
#include "game/spare/chapter_reward_info.h"

#include "game/framework/game_tools.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

AT_START(registerComponent<ChapterRewardInfoCtrl>("ChapterRewardInfoCtrl"));

void ChapterRewardInfoCtrl::SetData(std::span<const int> items, LocalSceneObjectPool& cells) {
  for (const int item : items) {
    RewardItemCtrl& cell = *cells.DeQueue<RewardItemCtrl>();
    cell.SetData({item, 1});
    GameTools::SetParentNormal(cell.object(), m_grid->object());
  }
  // As many columns as items keep them in one row.
  m_grid->columns = int(items.size());
}

}  // namespace game
