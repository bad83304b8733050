// What the pages of tasks and of the first week have in common: a row for a task, a chest that opens with points, and
// the way from a task to where it can be done.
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
  std::vector<DropItemData> Rewards;  // at least one
  int Active = 0;                     // points that come with it
  State Now;
  const char* OpenKey = "Btn_Task_Go";  // on its button while it is open
  bool CanGo = true;
};

class BaseTaskCellCtrl : public Component {
 public:
  static void describe(Fields<BaseTaskCellCtrl>& f);
  void SetData(const TaskRowData& task);
  vec3 GiftPlace() const { return RewardItem->object().worldPosition(); }
  Ref<ButtonCtrl> JumpBtn, ReceiveRewardBtn;  // one of them is seen until the reward was taken

 protected:
  void created() override;

 private:
  Ref<RewardItemCtrl> RewardItem;
  Ref<Object> MoreRewards;  // small ones, in place of the points
  Ref<Text> TaskDesc, JumpText, ActiveText;
  Ref<Object> ActiveRoot, ReceiveFinish;
  Ref<ProgressTextCtrl> ProgressCtrl;
};

struct TaskBoxData {
  Picture Closed, Opened;
  int Score;  // points that it takes
  bool IsGot, IsCanOpen;
};

class TaskBoxCtrl : public Component {
 public:
  static void describe(Fields<TaskBoxCtrl>& f);
  void SetData(const TaskBoxData& box);
  void ShowContent(std::vector<DropItemData> rewards);  // in a bubble above it
  Ref<ButtonCtrl> Button;                               // takes no taps once it is open

 private:
  Ref<Image> BoxImage;
  Ref<Clips> Shaker;
  Ref<Object> CanOpenObj;
  Ref<Text> ScoreText;
};

// What one press collects. Currencies fly to their counters as they come; if there is anything else, a page shows all
// of it together.
class TaskGains {
 public:
  explicit TaskGains(vec3 from) : from_(from) {}
  void Add(const std::vector<DropItemData>& gains);
  void Show();

 private:
  vec3 from_;
  std::vector<DropItemData> things_;
  bool isWorthPage_ = false;
};

struct TaskJump {
  MainPageIndex Tab = MainPageIndex::eBattle;
  const char* ShopSection = nullptr;
  WindowID Window = WindowID::Invalid;    // above that page …
  SystemType Feature = SystemType::None;  // … and what it belongs to
  bool IsOpen() const;
};
void JumpFrom(UIBase& panel, const TaskJump& target);  // to what is open; else the player reads what opens it

}  // namespace game
