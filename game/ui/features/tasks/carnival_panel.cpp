// The first week: the tasks of each day, with a tab for each day, and the chests that open with their points.
#include "engine/ui/scroll.h"
#include "game/data/rules/item_lists.h"
#include "game/data/rules/items.h"
#include "game/data/server_clock.h"
#include "game/data/shop_records.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/show_rewards.h"
#include "game/features/tasks/carnival_manager.h"
#include "game/localisation/language_manager.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/mark.h"
#include "game/panels/widgets/time_count_down_ctrl.h"
#include "game/protocol/seven_day_task.pb.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/resources/sprite_manager.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/tables/choices.h"
#include "game/tables/constants.h"
#include "game/tables/item.h"
#include "game/ui/features/rewards/gift_data.h"
#include "game/ui/features/tasks/task_widgets.h"
#include "game/ui/main/feature_places.h"

namespace game {

using namespace Proto::SevenDayTask;

namespace {

CarnivalManager& carnival() { return CarnivalManager::Instance(); }
const std::vector<SevenDayActiveRewardRow>& chests() { return CsvAssistant::GetSevenDayActiveRewardCsv().GetTable(); }
const LanguageManager& language() { return LanguageManager::Instance(); }
using GameUtils::Item::ToDropItemDataList;
using enum CarnivalTaskType;

// For the two quality tasks, Need is the key of a quality, and its translated name goes into the
// sentence. For other types, or if there is no such quality, the number itself does.
std::string wordsOf(const SevenDayTaskRow& task) {
  const auto type = CarnivalTaskType(task.TaskType);
  const bool isQuality = type == eAnyEquipQuality || type == eAllEquipQuality;
  const ColorQualityRow* quality = isQuality ? CsvAssistant::GetColorQualityCsv().GetRowByKey(task.Need) : nullptr;
  if (quality) return say(task.Describe, say(quality->nameID));
  return say(task.Describe, task.Need);
}

// Chooses the page, and for the shop also the section, where a task of this type can be done.
// Types without a case get an empty jump.
TaskJump wayTo(int taskType) {
  switch (CarnivalTaskType(taskType)) {
    case eTalentLight:
    case eBigTalentLight:
      return {.Tab = MainPageIndex::eTalent};
    case eAnyEquipQuality:
    case eAllEquipQuality:
    case eAnyEquipLevel:
    case eAllEquipLevel:
      return {.Tab = MainPageIndex::eEquip};
    case eCoinCost:
      return {.Tab = MainPageIndex::eShop, .ShopSection = "ShopDailyStorePanel"};
    case eDiamondCost:
    case eDiamondBoxOpened:
      return {.Tab = MainPageIndex::eShop, .ShopSection = "ShopDiamondBoxPanel"};
    default:
      return {};
  }
}

// All chests have equal parts of the bar, whatever the difference in points is.
float shareOf(int points) {
  // With chests at 20, 60 and 100 points, 30 points give (1 + 10 / 40) / 3, about 0.42. The table
  // must be sorted by points. The division is never by zero: a chest is only reached with at least
  // the points of the one before, so needed is greater than before here. Past the last chest the
  // bar is full.
  int before = 0;
  for (size_t i = 0; i < chests().size(); ++i) {
    const int needed = chests()[i].NeedActive;
    if (points < needed) {
      return (float(i) + float(points - before) / float(needed - before)) / float(chests().size());
    }
    before = needed;
  }
  return 1;
}

bool isChoice(const SevenDayActiveRewardRow& chest) {
  // The first entry of the first reward is its item ID, so a chest must have at least one reward.
  return GetItemType(chest.Reward.front()[0]) == ItemType::ePackChoose;
}

// The tab of one day. It holds no state of its own: the panel passes the day and whether it is
// chosen, and the lock and the red dot are read from the manager at each Refresh.
class BookMarkCtrl : public Component {
 public:
  static void describe(Fields<BookMarkCtrl>& f) {
    f.need(FIELDS(BookMarkCtrl, Button, smallMark, bigMark, Lock, Texts, RedDot));
  }
  void Refresh(int day, bool chosen) {
    smallMark->setActive(!chosen);
    bigMark->setActive(chosen);
    Lock->setActive(day > carnival().CurDay);
    const char* key = day == 1 ? "SevenDay_BookMark_Day" : "SevenDay_BookMark_Days";
    // The label exists more than once, so that each mark can have its own; all get the same words.
    for (const auto& text : Texts) text->set(say(key, day));
    RedDot->SetType(RedNodeType::eWarning);
    RedDot->SetValue(carnival().CanReceiveAny(day));
  }
  Ref<ButtonCtrl> Button;

 private:
  Ref<Object> smallMark, bigMark, Lock;  // bigMark is visible while the tab is selected
  std::vector<Ref<Text>> Texts;
  Ref<RedNodeCtrl> RedDot;
};

// The page itself. Refresh redraws tabs, points, chests and tasks from CarnivalManager, and claims
// go out through the manager as requests; their answers show the rewards but do not redraw the
// page. That is left to the two events heard since OnShow. Two routines run while the page is
// open: one for the countdown and one for the change of day.
class CarnivalPanelCtrl : public UIBase {
 public:
  static void describe(Fields<CarnivalPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(CarnivalPanelCtrl, CloseBtn, EndAfter, ActivePos, TotalActive, ActiveProgrsss, Boxes,
                                 BookMarks, TaskContent, CopyTaskOne));
  }

  void OnInit() override {
    CloseBtn->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    pool_ = &LocalSceneObjectPool::Create(*GetRoot());
    // The cell in the layout serves as the pattern; ShowTasks takes its cells from this pool and
    // gives them back before each redraw.
    pool_->CreateCache<BaseTaskCellCtrl>(CopyTaskOne->object());
    for (int i = 0; i < int(BookMarks.size()); ++i) {
      // Days count from 1 and tabs from 0. The index is captured by value, as the loop variable is
      // gone when the click comes.
      BookMarks[size_t(i)]->Button->onClick = Delegate<>::with(this, [this, i] { OnTabClick(i + 1); });
    }
    // Boxes in the layout and rows of the table are paired by position; the smaller count limits
    // the loop, so a surplus on either side is ignored.
    for (size_t i = 0; i < std::min(Boxes.size(), chests().size()); ++i) {
      Boxes[i]->Button->onClick = Delegate<>::with(this, [this, i] { ClickActiveReward(chests()[i], *Boxes[i]); });
    }
  }

  void OnShow() override {
    GameUtils::UI::activePoints = ActivePos;
    UIManager::Instance().ShowCurrency();
    hearWhileOpen(EventType::CarnivalPanel_RefreshTasks, EventDelegate::to<&CarnivalPanelCtrl::OnChange>(this));
    hearWhileOpen(EventType::CarnivalPanel_RefreshActiveBar, EventDelegate::to<&CarnivalPanelCtrl::OnPoints>(this));
    shownDay_ = carnival().GetDayToShow();
    // ShowPoints ignores a count lower than points_, so the one from an earlier opening must be
    // cleared.
    points_ = 0;
    clock_ = start(FollowTime());
    day_ = start(FollowDays([] { return carnival().IsOutdated(); }, Ask));
  }
  void OnLanguageChange() override { ShowDay(shownDay_); }

  // Undoes OnShow: both routines stop, so that neither works on a closed page, and the
  // HideCurrency here pairs with the ShowCurrency there.
  void OnClose() override {
    clock_.stop();
    day_.stop();
    UIManager::Instance().HideCurrency();
    pool_->Collect<BaseTaskCellCtrl>();
  }

 private:
  void OnChange(const Event&) {
    if (carnival().IsOpen()) Refresh();  // otherwise the clock will close the page
  }
  // The event carries the count as its first number. Only the number and the bar follow it; the
  // chests wait for the next Refresh.
  void OnPoints(const Event& event) { ShowPoints(event.GetInt(0)); }

  Routine FollowTime() {
    co_await nextFrame();  // the page has opened by then
    // Runs in two phases: up to TaskEndTimestamp the tasks can be done, and from then to
    // EndTimestamp the text counts down the time left for rewards. The wait is in real seconds. If
    // the event is already over, the loop is skipped and the page closes.
    for (; carnival().IsOpen(); co_await realSeconds(1)) {
      const int64_t now = GameUtils::TimeMgr::FakeServeUTC();
      const bool isOver = carnival().IsTaskTimeOver();
      const int64_t end = isOver ? carnival().EndTimestamp : carnival().TaskEndTimestamp;
      EndAfter->set(say(isOver ? "SevenDay_RewardTimeOut" : "Common_TimeOut") +
                    language().FormatTimeSpan(std::chrono::seconds(end - now)));
    }
    // Others are told that the event is over before the page goes.
    EventManager::Dispatcher().PushEvent(EventType::CarnivalData_Refresh);
    CloseSelf();
  }

  static void Ask() { carnival().RequestCarnivalGetInfo(); }

  void OnTabClick(int day) {
    if (day > carnival().CurDay) return GameUtils::Tips::Show(ETips::Tips_7DaysLocked);
    // A click on the tab that is already open does nothing, so the list keeps its scroll position.
    if (day != shownDay_) ShowDay(day);
  }

  // Turns to a day: the list goes back to its top and the view is reported, with 0 where a claim
  // reports the ID of its task. A change of language comes through here too.
  void ShowDay(int day) {
    shownDay_ = day;
    TaskContent->rect()->setAnchoredY(0);
    SdkAnalytics::Track_Carnival_Get(0, day, SdkAnalytics::Const_Show);
    Refresh();
  }

  void Refresh() {
    // The tabs are redrawn together, since the chosen one and the red dots can both have changed.
    for (int i = 0; i < int(BookMarks.size()); ++i) BookMarks[size_t(i)]->Refresh(i + 1, i + 1 == shownDay_);
    ShowPoints(carnival().ActivePoints);
    for (size_t i = 0; i < std::min(Boxes.size(), chests().size()); ++i) ShowChest(chests()[i], *Boxes[i]);
    ShowTasks();
  }

  void ShowTasks() {
    // The old cells go back first, so that the new list can use them again.
    pool_->Collect<BaseTaskCellCtrl>();
    Object* first = nullptr;
    for (const CarnivalTaskData& task : carnival().Tasks(shownDay_)) {
      Object* button = ShowTask(task);
      // Takes the first button that is not null; if there is none, the scroll area stands in for
      // it below.
      if (!first) first = button;
    }
    object().get<MarkedPage>()->First = NextThing(first ? *first : TaskContent->above<Scroll>()->object());
  }

  // For keys and gamepads: what can be collected here, then a chest, then the next day with a reward, then the first
  // task.
  Object* NextThing(Object& firstTask) const {
    // The first task stands for whatever can be collected on this day, so the order in which
    // Tasks() returns them matters here.
    if (carnival().CanReceiveAny(shownDay_)) return &firstTask;
    for (size_t i = 0; i < std::min(Boxes.size(), chests().size()); ++i) {
      if (carnival().IfActiveRewardCanGet(chests()[i])) return &Boxes[i]->Button->object();
    }
    // The day on show was ruled out above, so a hit here is a different day, and its tab is the
    // thing to press.
    for (int i = 0; i < int(BookMarks.size()); ++i) {
      if (carnival().CanReceiveAny(i + 1)) return &BookMarks[size_t(i)]->Button->object();
    }
    return &firstTask;
  }

  void ShowPoints(int points) {  // never fewer than before, also while points still fly
    if (points < points_) return;
    points_ = points;
    TotalActive->set(std::to_string(points));
    ActiveProgrsss->SetValue(shareOf(points));
  }

  // ---- tasks

  Object* ShowTask(const CarnivalTaskData& task) {  // returns the button that can be pressed
    const bool canGo = !task.BoolProgress() && !carnival().IsTaskTimeOver();
    std::vector<DropItemData> rewards = ToDropItemDataList(task.Row->Reward);
    // Also makes the list one entry long if the task has no reward, so the cell gets exactly one.
    rewards.resize(1);  // the cell only has room for one
    BaseTaskCellCtrl& cell = *pool_->DeQueue<BaseTaskCellCtrl>();
    cell.object().setParent(TaskContent.get());
    // The order of the conditions matters: a received task counts as received even if it is
    // finished too, and once the time for tasks is over, that text replaces both others.
    cell.SetData({.Describe = wordsOf(*task.Row),
                  .Progress = task.Progress,
                  .Target = task.Target,
                  .InFull = true,
                  .Rewards = std::move(rewards),
                  .Active = task.Row->Active,
                  .Now = task.IsReceive  ? TaskRowData::Received
                         : task.IsFinish ? TaskRowData::Finished
                                         : TaskRowData::Open,
                  .OpenKey = carnival().IsTaskTimeOver() ? "SevenDay_finish"
                             : task.BoolProgress()       ? "Btn_Task_Incomplete"
                                                         : "Btn_Task_Go",
                  .CanGo = canGo});
    // The click handlers outlive this call, so they keep the row of the table and not the
    // reference to task.
    const SevenDayTaskRow* row = task.Row;
    cell.JumpBtn->onClick = Delegate<>::with(this, [this, row] { JumpFrom(*this, wayTo(row->TaskType)); });
    cell.ReceiveRewardBtn->onClick = Delegate<>::with(this, [row] { Claim(*row); });
    return cell.Pressable();
  }

  // Reports the click, sends the request, then reports success, or failure with its code. The row
  // is captured by reference and must still exist when the answer comes, which is why it has to be
  // one from the table.
  static void Claim(const SevenDayTaskRow& task) {
    using namespace SdkAnalytics;
    Track_Carnival_Get(task.ID, task.Day, Const_Click);
    const auto paid = [&task](const SevenDayTaskRewardResponse& answer) {
      Track_Carnival_Get(task.ID, task.Day, Const_Success, "", &answer.commondata());
      std::vector<DropItemData> rewards = ToDropItemDataList(task.Reward);
      // The points are not in the reward column, so they are added as an item of their own to be
      // shown with the rest.
      rewards.push_back({Constant::ItemActivePointId, task.Active});
      UIManager::Instance().ShowRewards({.Rewards = std::move(rewards)});
    };
    carnival().RequestGetCarnivalTaskReward(
        task.ID, paid, [&task](int code) { Track_Carnival_Get(task.ID, task.Day, Const_Fail, std::to_string(code)); });
  }

  // ---- chests

  static void ShowChest(const SevenDayActiveRewardRow& chest, TaskBoxCtrl& box) {
    // The kind is the last part of the picture's name: a closed chest with a choice uses
    // baoxiang_idle_2, another one baoxiang_idle_1.
    const int first = chest.Reward.front()[0], kind = isChoice(chest) ? 2 : 1;
    const SpriteName icon = GetIconSprites(first).icon;
    const auto picture = [&](std::string_view state) {
      return SpriteManager::GetCarnivalUI(Utils::FormatString("baoxiang_{0}_{1}", state, kind));
    };
    // With IfEquip at 1 the closed chest looks like its first reward; the open picture stays that
    // of a chest.
    const Picture closed = chest.IfEquip == 1 ? SpriteManager::GetSprite(icon.atlas, icon.name) : picture("idle");
    box.SetData({closed, picture("open"), chest.NeedActive, carnival().IsActiveRewardGot(chest.ID),
                 carnival().IfActiveRewardCanGet(chest)});
  }

  // A click either opens the chest or shows what is inside. A chest with a choice leads to the
  // selection page in both cases. The others open at once if their points are reached; if not,
  // equipment gets its detail page and anything else a list at the box.
  static void ClickActiveReward(const SevenDayActiveRewardRow& chest, TaskBoxCtrl& box) {
    const int first = chest.Reward.front()[0];
    const bool opens = carnival().IfActiveRewardCanGet(chest);
    if (isChoice(chest)) {
      SelectGiftData gift{.GiftId = first};
      // Without OnSelect the page gets no action for a choice, so a chest that cannot be opened
      // yet is only shown.
      if (opens) gift.OnSelect = [&chest](int choice) { OpenChest(chest, choice); };
      UIManager::Instance().OpenUI(WindowID::SelectGiftPanel, std::move(gift));
    } else if (opens) {
      // 0 is sent where there is nothing to choose.
      OpenChest(chest, 0);
    } else if (GetItemType(first) == ItemType::eEquip) {
      UIManager::Instance().OpenUI(WindowID::ShopEquipDetailPanel, ShopEquipDetailArgs{.EquipId = first});
    } else {
      box.ShowContent(ToDropItemDataList(chest.Reward));
    }
  }

  // Sends the ID of the chest and the choice, and reports how it ended. The row is captured by
  // reference until the answer comes, so it must be one from the table.
  static void OpenChest(const SevenDayActiveRewardRow& chest, int choice) {
    using namespace SdkAnalytics;
    constexpr int Road = 8;  // for chests, instead of a day
    const auto opened = [&chest](const SevenDayTaskActiveRewardResponse& answer) {
      Track_Carnival_Get(chest.ID, Road, Const_Success, "", &answer.commondata());
      showRewards(answer.commondata());
    };
    carnival().RequestGetCarnivalActiveReward(chest.ID, choice, opened, [&chest](int code) {
      Track_Carnival_Get(chest.ID, Road, Const_Fail, std::to_string(code));
    });
  }

  Ref<ButtonCtrl> CloseBtn;
  Ref<Text> EndAfter;
  Ref<Object> ActivePos;  // target for flying points
  Ref<Text> TotalActive;
  Ref<TipsProgressCtrl> ActiveProgrsss;
  std::vector<Ref<TaskBoxCtrl>> Boxes;
  std::vector<Ref<BookMarkCtrl>> BookMarks;  // one for each day
  Ref<Object> TaskContent;
  Ref<BaseTaskCellCtrl> CopyTaskOne;  // copied for each
  Ref<LocalSceneObjectPool> pool_;
  // shownDay_ counts from 1, like the days of the manager. points_ is the highest count shown
  // since the page was opened.
  int shownDay_ = 1, points_ = 0;
  Run clock_, day_;
};

// A pop-up that leads to the first week. Nothing opens it automatically.
class CarnivalAdvertisementPanelCtrl : public UIBase {
 public:
  static void describe(Fields<CarnivalAdvertisementPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(CarnivalAdvertisementPanelCtrl, JumpButton, CloseBtn, CloseMask, TimeCountDown));
  }
  void OnInit() override {
    CloseBtn->onClick = CloseMask->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    JumpButton->onClick = Delegate<>::with(this, [this] {
      // The event may have ended while the pop-up was open; then the button only closes it.
      if (carnival().IsOpen()) UIManager::Instance().TryOpenPopDelayFirst({.WindowId = WindowID::CarnivalPanel});
      CloseSelf();
    });
  }
  void OnShow() override {
    // Counts to the end of the whole event, not of its tasks. At zero it does the same as the
    // clock of the main page: it announces the change, then closes.
    TimeCountDown->ShowTimeCountDown(carnival().EndTimestamp, [this] {
      EventManager::Dispatcher().PushEvent(EventType::CarnivalData_Refresh);
      CloseSelf();
    });
  }
  // The callback of the countdown uses this pop-up, so it must not fire after closing.
  void OnClose() override { TimeCountDown->StopTimeCountDown(); }

 private:
  Ref<ButtonCtrl> JumpButton, CloseBtn, CloseMask;
  Ref<TimeCountDownCtrl> TimeCountDown;
};

// Joined by &&, so a registration that returns false keeps the ones after it from running.
AT_START(registerComponent<BookMarkCtrl>("BookMarkCtrl") && registerComponent<CarnivalPanelCtrl>("CarnivalPanelCtrl") &&
         registerComponent<CarnivalAdvertisementPanelCtrl>("CarnivalAdvertisementPanelCtrl"));

}  // namespace
}  // namespace game
