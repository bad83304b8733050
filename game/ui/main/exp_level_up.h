// "You have grown!": a new level of the account, and what it brings. The player has the rewards already; here he sees
// them. Opened with the level, which is an int.
#pragma once

#include "game/data/game_data_hub.h"
#include "game/framework/sequence_pool.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"
#include "game/ui/framework/ui_base.h"

namespace game {

class ExpLevelUpUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<ExpLevelUpUIPanelCtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnLanguageChange() override;
  void OnClose() override;

 private:
  Routine ShowRewards();

  Ref<TapToCloseCtrl> ButtonClose;
  Ref<Text> TextLevelUp, TextLevel;
  Ref<Object> LevelUpItem, LevelUpEffect;  // the badge, and what shines behind it
  Ref<Object> RewardRoot;
  Ref<RewardItemCtrl> RewardOne;  // copied for each
  SequencePool sequences;
  Run popRoutine;
  std::optional<PauseHold> pause;  // several levels in a row hold one each
  int level = 1;
};

}  // namespace game
