// The part that all results share: victory or defeat, how long the hero survived, and the rewards. Each kind of battle
// adds its own content (game_over_ui_contents.cpp).
#pragma once

#include "engine/anim/clips.h"
#include "engine/anim/sequence.h"
#include "engine/anim/skeleton.h"
#include "game/battle/core/start_data.h"
#include "game/data/game_data_hub.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

class GameOverUIResult : public Component {
 public:
  static void describe(Fields<GameOverUIResult>& f);
  struct Kind {
    int chapter = 0;  // 0: no record is kept
    int grade = 0;    // difficulty of a trial
  };
  void Show(const GameOverData& over, Kind battle);
  void Hide();
  void Leave();

 protected:
  void created() override;
  void frame(float) override;

 private:
  bool ShowTimes(const GameOverData& over, int chapter);  // returns whether it is a new record
  void GatherFriends();
  void AddRewards(const GameOverData& over, Sequence& showing);
  void AddCells(const ItemCounts& items, std::string_view corner);
  void RevealItems();
  void CloseUp(float gap);

  Ref<Rect> BackgroundRoot, TitleRoot, NewRecordRoot, ContentRoot, BestRoot, KillCountRoot;
  Ref<Text> TextBestRecord, TextKillCount, Text_Time, Text_Chapter;
  Ref<Image> Image_Difficulty;
  Ref<Rect> ItemRoot;  // in the layout, high enough for three rows
  Ref<Group> ItemRootBG;
  Ref<Clips> Animator;
  Ref<Rect> Buttons;
  Ref<ButtonCtrl> ButtonBack, ButtonDpsMeter;
  std::vector<Ref<Object>> VictoryNodes, DefeatNodes;
  Ref<Skeleton> Fallen;             // the hero, after a defeat
  std::vector<Ref<Image>> Friends;  // grumblers, after a victory
  Ref<RewardItemCtrl> rewardItem;   // copied for each reward
  Ref<Object> rewardLayoutGroup;

  std::vector<Ref<RewardItemCtrl>> cells_;
  std::optional<PauseHold> pause_;
  bool isLeaving_ = false;
};

}  // namespace game
