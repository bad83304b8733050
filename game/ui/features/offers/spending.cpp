// Rewards for spending during an activity: a list of steps, and a pop-up that announces it. One activity counts money
// and has several seasons; the other counts diamonds. The rows below define their differences. The pop-up also
// announces seasonal parcels (game/features/shop/up_boxes.h).
#include "game/features/shop/spending.h"

#include <chrono>

#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/up_boxes.h"
#include "game/localisation/language_manager.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/time_count_down_ctrl.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/tables/constants.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/features/shop/selling.h"

namespace game {

namespace {

// Both rows are filled by position, so a new member must be added at the same place in each of
// them. The panels read their differences from here, and one class can serve both activities.
constexpr struct Kind {
  WindowID panel, advert;
  bool isForDiamonds;
  const char *title, *spent, *target, *rest;  // keys of texts
  const char* section;                        // section of the shop that the page leads to
} money{WindowID::IAPRewardPanel, WindowID::IapRewardAdPanel, false,
        "IAPReward_TitleText",    "IAPReward_Payed",          "IAPReward_PayedDesc",
        "IAPReward_RestDesc",     "ShopPurchaseDiamondPanel"},
    diamonds{WindowID::AccumulateGemsPanel,
             WindowID::AccumulateGemsAdPanel,
             true,
             "AccumulateGemsPanel_Title",
             "AccumulateGemsPanel_CostGemsDesc",
             "AccumulateGems_Desc",
             "AccumulateGems_NeedGemsDesc",
             "ShopDiamondBoxPanel"};

// Everything but the two diamond windows counts as money. That includes the panels of the seasons,
// which have window ids of their own. Another window for diamonds must be added here, or it would
// show the money activity.
const Kind& kindOf(WindowID window) { return window == diamonds.panel || window == diamonds.advert ? diamonds : money; }
// Callers see only what both managers have in common: whether the activity runs, and its data. The
// data can be null, so check one of these before using it.
const SpendingActivity& activityOf(const Kind& kind) {
  if (kind.isForDiamonds) return AccumulateGemsManager::Instance();
  return IapRewardManager::Instance();
}

// Belongs to the money activity. For diamonds, newsOfSpending() takes fixed words and a fixed
// panel instead.
const IapSeason& season() { return IapRewardManager::Instance().Season(); }

// The 8 hours are added before rounding down to a day, so the result is the date in UTC+8. For
// example, 1700000000 is 22:13 on 14 November 2023 in UTC, but 06:13 on the next day in UTC+8, and
// gives "11/15/2023".
std::string dateText(int64_t seconds) {
  using namespace std::chrono;
  const year_month_day day(floor<days>(sys_seconds(std::chrono::seconds(seconds) + 8h)));
  return Utils::FormatString("{0:D2}/{1:D2}/{2}", unsigned(day.month()), unsigned(day.day()), int(day.year()));
}

class IAPRewardCellCtrl : public Component {
 public:
  static void describe(Fields<IAPRewardCellCtrl>& f) {
    f.need(FIELDS(IAPRewardCellCtrl, PayedDesc, RestText, RewardRoot, RewardItem, ReceiveFinishCtrl, JumpBtn,
                  ReceiveRewardBtn));
  }

  // Rows come from a pool and may have shown another step before, so each part is set in both
  // directions, never only switched on. A locked step shows the way to the shop, an unlocked one
  // the claim button, and a received one the mark.
  void SetData(const Kind& kind, const IAPRewardDataItem& step, Delegate<> onJump) {
    const bool isLocked = step.ItemState == IapRewardItemState::eLocked;
    const bool isReceived = step.ItemState == IapRewardItemState::eReceived;
    PayedDesc->set(say(kind.target, step.Target));
    // The empty text also removes what an earlier step left in this row.
    RestText->set(isLocked && !step.Rest.empty() ? say(kind.rest, step.Rest) : "");
    JumpBtn->object().setActive(isLocked);
    JumpBtn->onClick = std::move(onJump);
    ReceiveRewardBtn->object().setActive(step.ItemState == IapRewardItemState::eUnlocked);
    ReceiveFinishCtrl->setActive(isReceived);
    ShowContents(*RewardRoot, *RewardItem, step.RewardList);
    // Only received steps of the diamond activity are dimmed; the 1 restores a row that was dimmed
    // in its last use.
    object().get<Group>()->alpha = kind.isForDiamonds && isReceived ? 0.8f : 1;
  }

 private:
  Ref<Text> PayedDesc, RestText;
  Ref<Object> RewardRoot, ReceiveFinishCtrl;
  Ref<RewardItemCtrl> RewardItem;             // copied for each
  Ref<ButtonCtrl> JumpBtn, ReceiveRewardBtn;  // no server supports claiming yet
};

class IAPRewardPanelCtrl : public UIBase {
 public:
  static void describe(Fields<IAPRewardPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(IAPRewardPanelCtrl, Steps, IAPRewardItemCtrl, TitleText, GirlTalkText, PayedText,
                                 TimeCtrl, CloseBtn, CloseMask));
  }

  void OnInit() override {
    CloseBtn->onClick = CloseMask->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    // The pool and its template must exist before OnLanguageChange() takes rows from it.
    pool_ = &LocalSceneObjectPool::Create(*GetRoot());
    pool_->CreateCache<IAPRewardCellCtrl>(IAPRewardItemCtrl->object());
  }
  void OnLanguageChange() override {
    // Worked out from the window each time, as this class is used for the panels of both
    // activities.
    const Kind& kind = kindOf(WindowId());
    const SpendingActivity& activity = activityOf(kind);
    // Comes before the first use of activity.Data. An activity that has ended closes the panel
    // instead of showing old steps.
    if (!activity.IsRunning()) return CloseSelf();
    TitleText->set(say(kind.title));
    GirlTalkText->object().setActive(!kind.isForDiamonds);
    GirlTalkText->set(say(season().Talk));
    PayedText->set(say(kind.spent, activity.Data->FakeLocalTotalIap()));
    TimeCtrl->ShowTimeCountDown(activity.Data->EndTimeStamp);
    // Takes back all rows before handing them out again. Without this, a change of language would
    // add a second set of steps below the first.
    pool_->Collect<IAPRewardCellCtrl>();
    for (const IAPRewardDataItem& step : activity.Data->ItemList) {
      IAPRewardCellCtrl& row = *pool_->DeQueue<IAPRewardCellCtrl>();
      row.object().setParent(Steps.get());
      row.SetData(kind, step, Delegate<>::to<&IAPRewardPanelCtrl::GoToShop>(this));
    }
  }
  void OnClose() override { EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh); }

 private:
  void GoToShop() {
    // Read while the panel is still open, since it depends on the window id. The shop is called
    // only after the panel has closed.
    const std::string section = kindOf(WindowId()).section;
    CloseSelf();
    EventManager::Dispatcher().PushEvent(EventType::GotoShop, section);
  }

  Ref<Object> Steps;
  Ref<IAPRewardCellCtrl> IAPRewardItemCtrl;  // copied for each
  Ref<Text> TitleText, GirlTalkText, PayedText;
  Ref<TimeCountDownCtrl> TimeCtrl;
  Ref<ButtonCtrl> CloseBtn, CloseMask;
  Ref<LocalSceneObjectPool> pool_;
};

// All that the pop-up needs to know about what it announces. It is built anew for showing and
// again for the jump, so nothing is stored between the two.
struct News {
  const char *title, *words;
  int64_t begins = 0, ends = 0;  // 0: the activity doesn't exist
  bool countsDown = false;       // shows the remaining time instead of these dates
  std::function<void()> go;
};

News newsOfBox(int activity) {
  News news{"DivineEquipBox_Title", "ChristmasUpBox_RateDesc"};
  const auto& boxes = UpBoxDataManager::Instance().UpBoxDataDic;
  const auto box = boxes.find(activity);
  // The dates stay 0 and go stays empty. Jump() calls go only if the end isn't past, so a missing
  // parcel never reaches the empty function.
  if (box == boxes.end()) return news;
  news.begins = box->second.StartTime;
  news.ends = box->second.EndTime;
  // The section is looked up now and kept in the function, which then no longer needs the parcel's
  // data.
  news.go = [section = GetUpBoxKind(UpBoxDataManager::GetType(activity)).section] {
    EventManager::Dispatcher().PushEvent(EventType::GotoShop, section);
  };
  return news;
}

News newsOfSpending(const Kind& kind) {
  News news{kind.title, kind.isForDiamonds ? "AccumulateGemsAdPanel_Desc" : season().News};
  // Without data the dates stay 0, which Jump() takes as "doesn't exist", although go is still set
  // below.
  if (const auto& data = activityOf(kind).Data) {
    news.begins = data->StartTimeStamp;
    news.ends = data->EndTimeStamp;
    // Among the money activities, only the one with the id 0 counts down. The others and the
    // diamonds show their dates.
    news.countsDown = !kind.isForDiamonds && data->ActivityID == 0;
  }
  // A season can bring its own panel, so the money activity doesn't use the one in its row.
  news.go = [panel = kind.isForDiamonds ? kind.panel : season().Panel] {
    UIManager::Instance().TryOpenPopDelayFirst({.WindowId = panel});
  };
  return news;
}

class IAPRewardAdCtrl : public UIBase {  // for parcels, open it with their activity id
 public:
  static void describe(Fields<IAPRewardAdCtrl>& f) {
    f.also<UIBase>().need(
        FIELDS(IAPRewardAdCtrl, TitleText, DescContent, Dates, TimeCountDown, CloseBtn, CloseMask, JumpBtn));
  }

  void OnInit() override {
    CloseBtn->onClick = CloseMask->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    JumpBtn->onClick = Delegate<>::to<&IAPRewardAdCtrl::Jump>(this);
  }
  void OnLanguageChange() override {
    const News news = Get();
    TitleText->set(say(news.title));
    DescContent->set(say(news.words));
    // Only one of the two displays is filled. If there is no end, neither is touched.
    if (news.countsDown) {
      TimeCountDown->ShowTimeCountDown(news.ends);
    } else if (news.ends) {
      Dates->set(dateText(news.begins) + " – " + dateText(news.ends) + " (UTC+8)");
    }
  }
  void OnClose() override { EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh); }

 private:
  // A number given as data is the activity id of a parcel. Without one, the window decides which
  // spending activity is announced.
  News Get() {
    const int* activity = Data<int>();
    return activity ? newsOfBox(*activity) : newsOfSpending(kindOf(WindowId()));
  }
  void Jump() {
    // Asked again, because the activity may have ended while the pop-up was open. It must happen
    // before CloseSelf(), since Get() reads the panel's data.
    const News news = Get();
    CloseSelf();
    // The last second still counts: with an end of 1000, a tap at 1000 leads on and one at 1001
    // shows the warning. An end of 0 does neither, and the pop-up just closes.
    if (news.ends >= GameUtils::TimeMgr::FakeServeUTC()) return news.go();
    if (news.ends) GameUtils::Tips::ShowTipsInfo(say("IAPReward_Warning"));
  }

  Ref<Text> TitleText, DescContent, Dates;
  Ref<TimeCountDownCtrl> TimeCountDown;
  Ref<ButtonCtrl> CloseBtn, CloseMask, JumpBtn;
};

AT_START(registerComponent<IAPRewardCellCtrl>("IAPRewardCellCtrl") &&
         registerComponent<IAPRewardPanelCtrl>("IAPRewardPanelCtrl") &&
         registerComponent<IAPRewardAdCtrl>("IAPRewardAdCtrl"));

}  // namespace
}  // namespace game
