// Daily and weekly tasks with their chests, and achievements. The page shows the data from when it was opened, and
// requests new ones when the day is over.
#include "game/data/player_prefs.h"
#include "game/data/server_clock.h"
#include "game/data/shop_records.h"
#include "game/features/shop/show_rewards.h"
#include "game/features/tasks/achievement_manager.h"
#include "game/net/requests.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/common_widgets.h"
#include "game/panels/widgets/infinity_scroll_group.h"
#include "game/panels/widgets/mark.h"
#include "game/panels/widgets/time_count_down_ctrl.h"
#include "game/protocol/task.pb.h"
#include "game/resources/sprite_manager.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/tables/choices.h"
#include "game/tables/constants.h"
#include "game/ui/features/tasks/task_widgets.h"
#include "game/ui/main/feature_places.h"

namespace game {

namespace {

constexpr int CellsSeen = 12;  // on the tallest screens

// An empty result differs from a default TaskJump: Home closes the page and goes to the battle
// tab, while a value without a case here makes the button only close the page.
std::optional<TaskJump> placeOf(int jump) {
  switch (TaskPage(jump)) {
    case TaskPage::Home:
      return TaskJump();
    case TaskPage::Gear:
      return TaskJump{.Tab = MainPageIndex::eEquip};
    case TaskPage::Shop:
      return TaskJump{.Tab = MainPageIndex::eShop, .ShopSection = "ShopDiamondBoxPanel"};
    case TaskPage::DailyRuns:
      return TaskJump{.Window = WindowID::DailyMissionPanel, .Feature = SystemType::DailyMission};
    case TaskPage::Merging:
      return TaskJump{.Tab = MainPageIndex::eEquip, .Window = WindowID::EquipCombineUIPanel};
    case TaskPage::Trials:
      return TaskJump{.Tab = MainPageIndex::eChallenge};
    default:
      return {};
  }
}

// Borrows the task data of AchievementManager instead of keeping a copy. Ask fetches the data and
// sets tasks_, SwitchTag picks the list, and Refresh redraws chests and rows. Claim and OpenChest
// write the server's answer into the same data, then refresh. list() needs tasks_ to be set, so
// the content stays hidden until the first answer.
class GameAchievementCtrl : public UIBase {
 public:
  static void describe(Fields<GameAchievementCtrl>& f) {
    f.also<UIBase>().need(FIELDS(GameAchievementCtrl, CloseBtn, TitleText, Tabs, RedNodes, Content, Road, PointText,
                                 Points, ProgressCtrl, CopyBox, BoxParent, RefreshTime, Scroller, TaskItemCtrl, Retry,
                                 Button_Retry));
  }

  void OnInit() override {
    CloseBtn->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    Button_Retry->onClick = Delegate<>::with(this, [this] { Ask(true); });
    for (const auto& red : RedNodes) red->SetType(RedNodeType::eWarning);
    Scroller->RegUpdateCallback(Delegate<int, BaseTaskCellCtrl*>::to<&GameAchievementCtrl::ShowTask>(this));
  }

  void OnShow() override {
    GameUtils::UI::activePoints = Points;
    UIManager::Instance().ShowCurrency();
    Content->setActive(false);
    TitleText->setKey("Text_DailyTask");  // until the tasks have arrived
    Ask(true);
    // There is no reset time to compare before the first answer. After it, the daily list decides
    // for the whole page, whichever tab is open.
    const auto isOver = [this] {
      return tasks_ && GameUtils::TimeMgr::FakeServeUTC() >= tasks_->get(TaskType::eDailyTask)->resetTime;
    };
    day_ = start(FollowDays(isOver, [this] { Ask(false); }));
  }

  // The red dot is saved while tasks_ is still set; if no data came, the stored one stays.
  // Clearing the pointer makes the next opening pick its tab anew, and keeps late answers from
  // redrawing a closed page.
  void OnClose() override {
    day_.stop();
    UIManager::Instance().HideCurrency();
    if (tasks_) PlayerPrefsMgr::SetAchievementRedDot(tasks_->HasAnyRedDot());
    tasks_ = nullptr;
    Scroller->SetItemCount(0);
  }

 private:
  const GameTaskData::List& list() const { return *tasks_->get(kind_); }

  // The flag is true when the player opens the page or presses retry, and false after a new day or
  // a refused request.
  void Ask(bool wait) {
    Retry->setActive(false);
    const auto came = whileOpen([this] {
      // The old pointer tells the first answer since opening from later ones, which only redraw
      // and so keep the player's tab.
      const bool isFirst = !std::exchange(tasks_, &AchievementManager::Instance().TaskData);
      Content->setActive(true);
      if (!isFirst) return Refresh();
      SwitchTag(FirstTag());
      // SwitchTag has just stored an offset left from the previous opening and may have restored
      // another, so the map is cleared after it and the list returns to the top.
      scrolled_.clear();
      Scroller->ScrollToItem(0);
    });
    // If a refresh fails while older data are shown, they stay and no retry is offered.
    const auto failed = whileOpen([this] { Retry->setActive(!tasks_); });
    AchievementManager::Instance().RequestAchievementData(wait, came, failed);
  }

  // Achievements go before weekly tasks, and daily ones are the fallback. With 0 red dots for
  // achievements, 2 for weekly and 5 for daily tasks, the weekly tab opens.
  TaskType FirstTag() const {
    for (const TaskType one : {TaskType::eAchievement, TaskType::eWeeklyTask}) {
      if (tasks_->CheckRedDot(one) > 0) return one;
    }
    return TaskType::eDailyTask;
  }

  void SwitchTag(TaskType chosen) {
    // Types count from 1 and this table from 0, so type 2 takes names[1]. There can't be more tabs
    // than names.
    constexpr const char* names[] = {"Text_DailyTask", "Text_WeeklyTask", "Text_AchievementTask"};
    Scroll& view = *Scroller->object().above<Scroll>();
    // Must happen before kind_ changes, or the offset would be stored for the wrong list.
    scrolled_[kind_] = view.content->anchored().y;
    kind_ = chosen;
    TitleText->setKey(names[int(kind_) - 1]);
    for (int i = 0; i < int(Tabs.size()); ++i) {
      const auto one = TaskType(i + 1);
      Tabs[size_t(i)]->Init(one == kind_, names[i], names[i], [this, one] { SwitchTag(one); });
    }
    Refresh();
    // Stops a swipe on the old list from carrying on in the new one. A list without a stored
    // offset then starts at its first row.
    view.velocity = {};
    Scroller->ScrollToItem(0);
    const auto before = scrolled_.find(kind_);
    if (before != scrolled_.end()) view.content->setAnchoredY(before->second);
  }

  void Refresh() {
    Road->setActive(!list().rewards.empty());
    RefreshTime->ShowTimeCountDown(Road->active() ? list().resetTime : 0);
    for (int i = 0; i < int(RedNodes.size()); ++i) RedNodes[size_t(i)]->SetValue(tasks_->CheckRedDot(TaskType(i + 1)));
    ShowRoad();  // before the rows, since these lead keys on to its chests
    Scroller->Init(CellsSeen, int(list().tasks.size()), &TaskItemCtrl->object());
  }

  void ShowRoad() {
    // At least 1, so that a list without points doesn't divide by zero. The share is capped too:
    // 120 points of 100 give 1.
    const int points = tasks_->GetActive(kind_), most = std::max(tasks_->GetMaxActive(kind_), 1);
    const std::vector<GameTaskRewardData>& chests = list().rewards;
    PointText->set(std::to_string(points));
    ProgressCtrl->SetValue(std::min(float(points) / float(most), 1.f));
    // Boxes are only added, never removed. When a list with 3 chests follows one with 5, the last
    // two are hidden.
    while (boxes_.size() < chests.size()) {
      boxes_.emplace_back(copy(CopyBox->object(), &BoxParent->object()).get<TaskBoxCtrl>());
    }
    for (size_t i = 0; i < boxes_.size(); ++i) {
      boxes_[i]->object().setActive(i < chests.size());
      if (i >= chests.size()) continue;
      const GameTaskRewardData& chest = chests[i];
      // Spaced by place in the list, not by score: of 5 chests, the second stands at 2/5 of the
      // width.
      boxes_[i]->object().rect()->setAnchoredX(BoxParent->area().z * float(i + 1) / float(chests.size()));
      boxes_[i]->SetData({SpriteManager::GetSprite("achievementui", "baoxiang_idle_1"),
                          SpriteManager::GetSprite("achievementui", "baoxiang_open_1"), chest.score, chest.isGot,
                          chest.isCanOpen});
      // The handler keeps its own copy of the chest, and each Refresh replaces it with one in the
      // new state.
      boxes_[i]->Button->onClick = Delegate<>::with(this, [this, chest, box = boxes_[i]] {
        chest.isCanOpen ? OpenChest(chest.id) : box->ShowContent(chest.rewards);
      });
    }
  }

  void ShowTask(int index, BaseTaskCellCtrl* cell) {
    if (size_t(index) >= list().tasks.size()) return;  // happens if another player has signed in
    const GameTaskItemData& task = list().tasks[size_t(index)];
    // An achievement without rewards of its own shows its points like other tasks, so the row gets
    // the one reward that SetData needs.
    const bool isFeat = task.taskType == TaskType::eAchievement && !task.achieveRewards.empty();
    cell->SetData({.Describe = task.GetDescKey(),
                   .Progress = task.progress,
                   .Target = task.target,
                   .Rewards = isFeat ? task.achieveRewards
                                     : std::vector{DropItemData{Constant::ItemActivePointId, task.boostCount}},
                   .Now = task.isReceive  ? TaskRowData::Received
                          : task.isFinish ? TaskRowData::Finished
                                          : TaskRowData::Open});
    cell->JumpBtn->onClick =
        Delegate<>::with(this, [this, place = placeOf(task.jump)] { place ? JumpFrom(*this, *place) : CloseSelf(); });
    cell->ReceiveRewardBtn->onClick = Delegate<>::with(this, [this, task] { Claim(task); });
    // Each row works this out, but only the chosen task's row sets First: if just the second of
    // three tasks can be collected, its row does. The index check above ensures that front()
    // exists.
    const auto payable = std::ranges::find_if(list().tasks, &GameTaskItemData::CanReceive);
    const GameTaskItemData& next = payable != list().tasks.end() ? *payable : list().tasks.front();
    if (task.id == next.id) object().get<MarkedPage>()->First = NextThing(task, *cell);
  }

  // For keys and gamepads: what can be collected here, then a chest, then the next tab with a reward, then the first
  // task. If that is done, they close the page.
  Object* NextThing(const GameTaskItemData& task, const BaseTaskCellCtrl& cell) const {
    if (task.CanReceive()) return cell.Pressable();
    const auto chest = std::ranges::find_if(list().rewards, &GameTaskRewardData::CanReceive);
    // A chest and its box share an index, because ShowRoad has already made enough boxes for this
    // list.
    if (chest != list().rewards.end()) return &boxes_[size_t(chest - list().rewards.begin())]->Button->object();
    for (size_t i = 0; i < Tabs.size(); ++i) {
      if (tasks_->IsWaiting(TaskType(i + 1))) return &Tabs[i]->object();
    }
    Object* const button = cell.Pressable();
    return button ? button : &CloseBtn->object();
  }

  void Claim(const GameTaskItemData& task) {
    // The reward is shown even if the page has gone meanwhile; only the update needs it open. Type
    // and points are copied, because the task belongs to the button's handler, which Refresh
    // replaces.
    const auto paid = [self = Ref(this), of = task.taskType,
                       points = task.boostCount](const Proto::Task::TaskRewardResponse& answer) {
      if (self && self->tasks_) {
        self->tasks_->UpdateDataByResp(answer);
        self->Refresh();
      }
      const DropItemData active{Constant::ItemActivePointId, points};
      UIManager::Instance().ShowRewards(
          {.Rewards = of == TaskType::eAchievement ? toDropItems(answer.commondata().reward()) : std::vector{active}});
    };
    NetworkManager::RequestReceiveTaskReward(task.taskType, task.id, paid, LookAgain());
  }

  void OpenChest(int id) {
    const auto opened = [id, self = Ref(this)](const Proto::Task::TaskActiveRewardResponse& answer) {
      constexpr int OfChests = 8;  // for chests, instead of a day
      SdkAnalytics::Track_Carnival_Get(id, OfChests, SdkAnalytics::Const_Success, "", &answer.commondata());
      if (self && self->tasks_) {
        self->tasks_->UpdateActiveRewards(answer);
        self->Refresh();
      }
      showRewards(answer.commondata());
    };
    // Chests belong to the list that is shown when the button is pressed, hence kind_.
    NetworkManager::RequestActiveRewardRequest(kind_, id, opened, LookAgain());
  }

  // After a refusal the page's data are out of date.
  std::function<void(int)> LookAgain() {
    return whileOpen([this](int) { Ask(false); });
  }

  Ref<ButtonCtrl> CloseBtn;
  Ref<Text> TitleText;
  std::vector<Ref<ToggleCtrl>> Tabs;  // one for each type of task …
  // In the order of Tabs: entry i stands for type i + 1.
  std::vector<Ref<RedNodeCtrl>> RedNodes;
  Ref<Object> Content;
  Ref<Object> Road, Points;  // contains the chests; target for flying points
  Ref<Text> PointText;
  Ref<TipsProgressCtrl> ProgressCtrl;
  Ref<TaskBoxCtrl> CopyBox;  // copied for each
  Ref<Rect> BoxParent;       // as wide as the bar
  Ref<TimeCountDownCtrl> RefreshTime;
  Ref<InfinityScrollGroup> Scroller;
  Ref<BaseTaskCellCtrl> TaskItemCtrl;  // copied for each visible row
  Ref<Object> Retry;                   // replaces the content
  Ref<ButtonCtrl> Button_Retry;

  GameTaskData* tasks_ = nullptr;  // null until the server has sent them
  // Survives closing; the next first answer chooses again.
  TaskType kind_ = TaskType::eDailyTask;
  std::map<TaskType, float> scrolled_;  // how far, for each list that has been seen since the page opened
  std::vector<Ref<TaskBoxCtrl>> boxes_;
  Run day_;
};

AT_START(registerComponent<GameAchievementCtrl>("GameAchievementCtrl"));

}  // namespace
}  // namespace game
