/*
 * Fills task rows and chests from plain data, and follows a task's link to another page. Neither
 * widget keeps the data it gets: each SetData call sets texts, pictures and visible buttons
 * afresh, so that a row can serve another task. The owner decides what the public buttons do.
 * JumpFrom checks the locks, closes the calling panel and asks for the target page through events.
 */
#include "game/ui/features/tasks/task_widgets.h"

#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/numbers.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/ui/features/rewards/gift_data.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/main/main_entry_flow.h"
#include "game/ui/main/main_page.h"

namespace game {

namespace {

AT_START(registerComponent<BaseTaskCellCtrl>("BaseTaskCellCtrl") && registerComponent<TaskBoxCtrl>("TaskBoxCtrl"));

}  // namespace

// ---- a task

void BaseTaskCellCtrl::describe(Fields<BaseTaskCellCtrl>& f) {
  f.need(FIELDS(BaseTaskCellCtrl, RewardItem, MoreRewards, TaskDesc, ActiveRoot, ActiveText, ProgressCtrl, JumpBtn,
                JumpText, ReceiveRewardBtn, ReceiveFinish));
}

void BaseTaskCellCtrl::created() {
  RewardItem->OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
}

void BaseTaskCellCtrl::SetData(const TaskRowData& task) {
  // For example, 1 of 50 is a share of 0.02 but fills 0.1 of the bar, unless InFull is set. No
  // progress stays at 0.
  const float least = task.InFull ? 0 : 0.1f;  // fill of the bar if there is any progress
  const auto written = [&](int count) { return task.InFull ? std::to_string(count) : Utils::FormatNumber(count); };
  // Progress beyond the target is cut, so 7 of 5 reads 5/5. A target of 0 skips the division and
  // gives a full bar.
  const int progress = std::min(task.Progress, task.Target);
  const float share = progress < task.Target ? float(progress) / float(task.Target) : 1;
  RewardItem->SetData(task.Rewards.front());
  // Extra icons from an earlier call would otherwise pile up when the row is filled again.
  destroyChildren(*MoreRewards);
  for (size_t i = 1; i < task.Rewards.size(); ++i) {
    RewardItemCtrl& more = *copy(RewardItem->object(), MoreRewards.get()).get<RewardItemCtrl>();
    more.object().setScale(vec3(1));
    more.SetData(task.Rewards[i]);
  }
  TaskDesc->set(task.Describe);
  ActiveRoot->setActive(task.Active > 0);
  ActiveText->set(Utils::FormatString("+{0}", task.Active));
  ProgressCtrl->SetValue(share > 0 ? std::max(share, least) : 0);
  ProgressCtrl->SetText(Utils::FormatString("{0}/{1}", written(progress), written(task.Target)));
  JumpBtn->object().setActive(task.Now == TaskRowData::Open);
  JumpBtn->SetEnable(task.CanGo);
  JumpText->setKey(task.OpenKey);
  ReceiveRewardBtn->object().setActive(task.Now == TaskRowData::Finished);
  ReceiveFinish->setActive(task.Now == TaskRowData::Received);
}

// SetData leaves at most one of the two buttons active. The result is null once the reward is
// collected, or if the task is open but CanGo is false.
Object* BaseTaskCellCtrl::Pressable() const {
  const ButtonCtrl& button = JumpBtn->object().activeSelf() ? *JumpBtn : *ReceiveRewardBtn;
  return button.object().activeSelf() && button.IsEnable() ? &button.object() : nullptr;
}

// ---- a chest

void TaskBoxCtrl::describe(Fields<TaskBoxCtrl>& f) {
  f.need(FIELDS(TaskBoxCtrl, Button, BoxImage, Shaker, CanOpenObj, ScoreText));
}

void TaskBoxCtrl::SetData(const TaskBoxData& box) {
  // A chest that can't be opened yet keeps its button enabled, so that a press can still show what
  // is inside.
  const bool waits = box.IsCanOpen && !box.IsGot;
  BoxImage->setSprite(box.IsGot ? box.Opened : box.Closed);
  ScoreText->set(std::to_string(box.Score));
  CanOpenObj->setActive(waits);
  Shaker->play(waits ? "CanGet" : "Idle");
  Button->setEnabled(!box.IsGot);
}

void TaskBoxCtrl::ShowContent(std::vector<DropItemData> rewards) {
  const auto corners = BoxImage->object().rect()->corners();
  UIManager::Instance().OpenUI(WindowID::ChapterBoxInfo,
                               ChapterBoxInfoArg{std::move(rewards), (corners[1] + corners[2]) / 2.f});
}

// ---- links to pages

void JumpFrom(UIBase& panel, const TaskJump& target) {
  const MainTab& tab = mainTabs[int(target.Tab)];
  // Both checks come before CloseSelf, so the panel stays open if the target is locked.
  if (!tab.IsOpen()) return GameUtils::Tips::ShowTipsInfo(tab.LockText());
  if (!MainEntryFlow::CheckUnlockWithTip(target.Feature)) return;
  panel.CloseSelf();
  EventDispatcher& bus = EventManager::Dispatcher();
  if (target.ShopSection) {
    bus.PushEvent(EventType::GotoShop, target.ShopSection);
  } else {
    bus.PushEvent(EventType::UIMain_JumpToIndex, int(target.Tab));
  }
  // Comes after the request for the page, since the window belongs above it.
  if (target.Window != WindowID::Invalid) UIManager::Instance().OpenUI(target.Window);
}

}  // namespace game
