// Shared by the pages for tasks and for the first week: a row for a task, a chest that opens with points, and the link
// from a task to the page where it can be done.
#pragma once

#include "game/data/neighbours.h"
#include "game/features/battles/game_mode_data.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/progress_ctrl.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

struct TaskRowData {
  enum State { Open, Finished, Received };
  std::string Describe;
  int Progress, Target;
  bool InFull = false;                // 12000, not 12K, on a bar that may look empty
  std::vector<DropItemData> Rewards;  // at least one
  int Active = 0;                     // additional points
  State Now;
  const char* OpenKey = "Btn_Task_Go";  // text on its button while it is open
  bool CanGo = true;
};

class BaseTaskCellCtrl : public Component {
 public:
  static void describe(Fields<BaseTaskCellCtrl>& f);
  void SetData(const TaskRowData& task);
  Object* Pressable() const;                  // the button that does something now; may be nullptr
  Ref<ButtonCtrl> JumpBtn, ReceiveRewardBtn;  // one of them is visible until the reward was collected

 protected:
  void created() override;

 private:
  Ref<RewardItemCtrl> RewardItem;
  Ref<Object> MoreRewards;  // small icons that replace the points
  Ref<Text> TaskDesc, JumpText, ActiveText;
  Ref<Object> ActiveRoot, ReceiveFinish;
  Ref<ProgressTextCtrl> ProgressCtrl;
};

struct TaskBoxData {
  Picture Closed, Opened;
  int Score;  // points that open it
  bool IsGot, IsCanOpen;
};

class TaskBoxCtrl : public Component {
 public:
  static void describe(Fields<TaskBoxCtrl>& f);
  void SetData(const TaskBoxData& box);
  void ShowContent(std::vector<DropItemData> rewards);  // in a bubble above the chest
  Ref<ButtonCtrl> Button;                               // disabled once it is open

 private:
  Ref<Image> BoxImage;
  Ref<Clips> Shaker;
  Ref<Object> CanOpenObj;
  Ref<Text> ScoreText;
};

struct TaskJump {
  MainPageIndex Tab = MainPageIndex::eBattle;
  const char* ShopSection = nullptr;
  WindowID Window = WindowID::Invalid;    // opened above that page …
  SystemType Feature = SystemType::None;  // … and the feature that it belongs to
};
void JumpFrom(UIBase& panel, const TaskJump& target);  // if the target is locked, tells the player how to unlock it

}  // namespace game
