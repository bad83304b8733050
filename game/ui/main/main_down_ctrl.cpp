/*
 * Keeps the locks and red dots of the tabs up to date and makes a tab pulse when its feature is
 * unlocked. OnInit has to come first, because it creates the lock states that SetLock writes and
 * SetRedCount reads. OnShow then takes the locks from mainTabs and registers the buttons with the
 * guide, until OnClose withdraws them. The dots follow waitingBehind whenever a refresh method is
 * called, the shop's also once a second. A tab's number indexes both mainTabs and m_itemList, so
 * these need the same order.
 */
#include "game/ui/main/main_down_ctrl.h"

#include "engine/app/frame.h"
#include "game/data/equipment/equip_manager.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/guide/guide_manager.h"
#include "game/framework/format.h"
#include "game/framework/game_tools.h"
#include "game/framework/glog.h"
#include "game/ui/main/feature_places.h"
#include "game/ui/main/red_dots.h"

namespace game {

namespace {

constexpr int Shop = int(MainPageIndex::eShop), Equip = int(MainPageIndex::eEquip),
              BattleTab = int(MainPageIndex::eBattle), Challenge = int(MainPageIndex::eChallenge),
              Talent = int(MainPageIndex::eTalent);

AT_START(registerComponent<MainDownCtrl>("MainDownCtrl") && registerComponent<MainDownItemCtrl>("MainDownItemCtrl"));

// Tab 2 becomes Main_Down_Button2. OnShow and OnClose both build the name here, so exactly the
// targets that were set are withdrawn.
std::string guideName(int tab) { return Utils::FormatString("Main_Down_Button{0}", tab); }

// The tab that announces a new feature. −1: it has an icon on the home page, which does it.
std::optional<int> tabOf(SystemType system) {
  // No value, unlike −1, means that the feature has no known place; PlaySystemUnlockAni logs that
  // as an error.
  switch (system) {
    case SystemType::Page_Talent:
      return Talent;
    case SystemType::Page_Shop:
    case SystemType::ChapterBoxPurchase:
    case SystemType::Page_Shop_DailyStore:
      return Shop;
    case SystemType::Page_Equip:
      return Equip;
    case SystemType::Page_Challenge:
      return Challenge;
    case SystemType::Carnival7Days:
    case SystemType::OfflineEarn:
    case SystemType::QuickOfflineEarns:
    case SystemType::LevelInvest:
    case SystemType::FirstPayReward:
    case SystemType::Task:
    case SystemType::Achievement:
    case SystemType::DailyMission:
    case SystemType::MonthCard:
      return -1;
    default:
      return {};
  }
}

}  // namespace

void MainDownItemCtrl::describe(Fields<MainDownItemCtrl>& f) {
  f.need(FIELDS(MainDownItemCtrl, m_redCtrl, m_lockNode, m_unlockNode, Text_Button, Button));
}

void MainDownCtrl::describe(Fields<MainDownCtrl>& f) {
  f.need(FIELDS(MainDownCtrl, m_itemList)).value(FIELDS(MainDownCtrl, AnimCurve));
}

void MainDownCtrl::OnInit() {
  Item(Shop).m_redCtrl->SetType(RedNodeType::eWarning);
  Item(Equip).m_redCtrl->SetType(RedNodeType::eRedWear);
  Item(Talent).m_redCtrl->SetType(RedNodeType::eGreenUp);
  // All tabs but the battle tab count as locked until the first UpdateUI, so dots requested
  // earlier stay at 0.
  locked_.assign(m_itemList.size(), true);
  locked_[BattleTab] = false;
  for (const auto& item : m_itemList) item->m_redCtrl->SetValue(0);
  start(RecordPositions());
}

Routine MainDownCtrl::RecordPositions() {
  co_await endOfFrame();  // their layout is complete then
  for (int tab = 0; tab < Count(); ++tab) {
    if (tab != BattleTab) GameUtils::UI::SetFeaturePlace(mainTabs[tab].feature, &Item(tab).Button->object());
  }
}

void MainDownCtrl::OnShow() {
  UpdateUI();
  for (int tab = 0; tab < Count(); ++tab) {
    GuideManager::Instance().PointAt(guideName(tab).c_str(), &Item(tab).Button->object());
  }
}

void MainDownCtrl::OnClose() {
  for (int tab = 0; tab < Count(); ++tab) GuideManager::Instance().PointAt(guideName(tab).c_str(), nullptr);
}

// ---- locks and dots

void MainDownCtrl::UpdateUI() {
  for (int tab = 0; tab < Count(); ++tab) SetLock(tab, !mainTabs[tab].IsOpen());
}

void MainDownCtrl::SetLock(int tab, bool lock) {
  // The battle tab stays unlocked as OnInit left it, whatever mainTabs says.
  if (tab == BattleTab) return;
  GameTools::SetActiveSafe(Item(tab).m_lockNode.get(), lock);
  GameTools::SetActiveSafe(Item(tab).m_unlockNode.get(), !lock);
  locked_[size_t(tab)] = lock;
}

// The count isn't remembered: if the tab was locked, it still shows 0 after UpdateUI has unlocked
// it, until this is called again.
void MainDownCtrl::SetRedCount(int tab, int count) { Item(tab).m_redCtrl->SetValue(GetLock(tab) ? 0 : count); }

void MainDownCtrl::RefreshShopRedDot() { SetRedCount(Shop, waitingBehind("Shop")); }
void MainDownCtrl::RefreshTalentRedDot() { SetRedCount(Talent, waitingBehind("Talents")); }

// Free boxes, free gold and adverts become available at any time.
void MainDownCtrl::frame(float) {
  if ((sinceLook_ += now().realDt) < 1) return;
  sinceLook_ = 0;
  RefreshShopRedDot();
}

void MainDownCtrl::RefreshEquipRedDot() {
  const int why = waitingBehind("Gear");
  RedNodeCtrl& dot = *Item(Equip).m_redCtrl;
  // The reasons are flags and several can be set, so the order of these tests is their rank: with
  // both eWearCanLevelUp and eWearCanMerge, the dot becomes eGreenUp. A reason not tested here
  // keeps the previous type but still shows the dot.
  if (why & (eCanWear | eBetter)) {
    dot.SetType(RedNodeType::eRedWear);
  } else if (why & eWearCanLevelUp) {
    dot.SetType(RedNodeType::eGreenUp);
  } else if (why & eWearCanMerge) {
    dot.SetType(RedNodeType::eWarning);
  }
  SetRedCount(Equip, why != eNone);
}

// ---- new features

void MainDownCtrl::PlaySystemUnlockAni(SystemType system, float duration, std::function<void()> onFinish) {
  // onFinish is called only after a pulse. It isn't called for an unknown feature, nor for one
  // that is announced by its icon on the home page.
  const std::optional<int> tab = tabOf(system);
  if (!tab) return GLog::LogError("PlaySystemUnlockAni == obj = null !!!!! systemType:{0}", int(system));
  // The lower limit makes even a duration of 0 run one step, so the scale is set at least once.
  if (*tab >= 0) start(Pulse(&Item(*tab).object(), system, std::max(duration, 0.01f), std::move(onFinish)));
}

Routine MainDownCtrl::Pulse(Ref<Object> button, SystemType system, float duration, std::function<void()> onFinish) {
  for (float time = 0; time < duration;) {
    // Time advances before the curve is read, so the last step reaches its end: with a duration of
    // 0.5 and frames of 0.2 s, it is read at 0.4, 0.8 and 1.2. The button keeps the scale that the
    // curve gives there.
    time += now().realDt;
    button->setScale(vec3(AnimCurve.at(time / duration)));
    co_await nextFrame();
  }
  co_await realSeconds(0.1f);
  if (system == SystemType::Page_Equip) {  // other features may unlock together with it
    EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateShowSystemUnlock);
  }
  if (onFinish) onFinish();
}

}  // namespace game
