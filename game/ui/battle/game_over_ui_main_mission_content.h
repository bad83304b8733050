// The result of a chapter: victory or defeat, how long the hero held out, and what he brings home.
#pragma once

#include "engine/anim/clips.h"
#include "engine/anim/sequence.h"
#include "engine/anim/skeleton.h"
#include "game/data/game_data_hub.h"
#include "game/ui/battle/game_over_ui_ctrl.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

class GameOverUIMainMissionContent : public GameOverUIContentBase {
 public:
  static void describe(Fields<GameOverUIMainMissionContent>& f);
  void Show(const GameOverData& over) override;
  void Hide() override;
  void OnBackButtonClick() override { Leave(); }

 protected:
  void created() override;
  void frame(float) override;

 private:
  void ShowTexts(const GameOverData& over);
  void AddRewards(Sequence& show, const GameOverData& over);
  void AddCells(const ItemCounts& items, std::string_view corner);
  void RevealItems();
  void Leave();

  Ref<Rect> BackgroundRoot, TitleRoot, NewRecordRoot, ContentRoot, BestRoot, KillCountRoot;
  Ref<Text> TextBestRecord, TextKillCount, Text_Time, Text_Chapter;
  Ref<Rect> ItemRoot;  // as high as two rows need
  Ref<Group> ItemRootBG;
  Ref<Clips> Animator;
  Ref<ButtonCtrl> ButtonBack, ButtonDpsMeter;
  std::vector<Ref<Object>> VictoryNodes, DefeatNodes;
  Ref<Skeleton> Fallen;            // the hero, after a defeat
  Ref<RewardItemCtrl> rewardItem;  // copied for each
  Ref<Object> rewardLayoutGroup;

  std::vector<Ref<RewardItemCtrl>> cells_;
  std::optional<PauseHold> pause_;
  bool isLeaving_ = false;
};

}  // namespace game
