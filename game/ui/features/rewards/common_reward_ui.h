// What the player has just won: the items pop in one by one, and when he closes the panel, currencies fly to their
// counters. Opened with a CommonRewardData, by UIManager::ShowRewards().
#pragma once

#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"
#include "game/ui/framework/pop_data.h"
#include "game/ui/framework/ui_base.h"

namespace game {

class CommonRewardUICtrl : public UIBase {
 public:
  static void describe(Fields<CommonRewardUICtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnLanguageChange() override;
  void OnClose() override;

 private:
  void Add(const DropItemData& reward);
  void Arrange();
  Routine PopIn();

  Ref<RewardItemCtrl> rewardOne;  // copied for each
  Ref<Object> rewardRoot;
  Ref<TapToCloseCtrl> m_closeCtrl;
  Ref<Text> RewardsTitle;
  CommonRewardData data;
  Run popRoutine;
};

}  // namespace game
