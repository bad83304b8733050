#include "game/ui/main/main_ui_page_battle.h"

#include "engine/app/frame.h"
#include "game/battle/session/game_mode_data.h"
#include "game/data/rules/player_rules.h"
#include "game/data/user_data.h"
#include "game/events/event_type.h"
#include "game/framework/game_tools.h"
#include "game/framework/vek_game.h"
#include "game/net/vorneth_network.h"
#include "game/resources/ui_resource_creator.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/ui_neighbours.h"
#include "game/ui/framework/ui_screen_util.h"
#include "game/ui/main/feature_places.h"
#include "game/ui/main/power_buy.h"
#include "game/ui/main/red_dots.h"

namespace game {

namespace {

constexpr int heard[] = {EventType::MainUIIcon_Refresh, EventType::MainMail_Update, EventType::UIMainRefresh,
                         EventType::UIMainRefreshMode, EventType::DailyChapterTipRedNodeRefresh};

const bool known = registerComponent<MainUIPageBattle>("MainUIPageBattle");

// A button that opens a window, as soon as there is one.
void leadTo(WindowID window, ButtonCtrl& button) {
  button.onClick = Delegate<>::with(&button, [window] { UIManager::Instance().OpenUI(window); });
  button.object().setActive(UIManager::IsBuilt(window));
}

}  // namespace

void MainUIPageBattle::describe(Fields<MainUIPageBattle>& f) {
  f.also<MainUIPageBase>().need(FIELDS(MainUIPageBattle, GameModeUIRoot, m_missionBoxCtrl, PersonalSettingCtrl,
                                       offlineEarnings, DailyActiveChangeBtn, ButtonSetting, ButtonMail, RedNodeMail,
                                       DailyActiveRedNode, LeftCtrl, RightCtrl));
}

void MainUIPageBattle::OnInit() {
  m_missionBoxCtrl->OnInit();
  leadTo(WindowID::DailyMissionPanel, *DailyActiveChangeBtn);
  leadTo(WindowID::SettingUIPanel, *ButtonSetting);
  leadTo(WindowID::MailUIPanel, *ButtonMail);
  RedNodeMail->SetType(RedNodeType::eWarning);
  DailyActiveRedNode->SetType(RedNodeType::eWarning);
}

void MainUIPageBattle::OnShow() {
  for (const int event : heard) {
    VekGame::Event().AddReceiver(event, EventDelegate::to<&MainUIPageBattle::OnEvent>(this));
  }
  for (auto* column : {LeftCtrl.get(), RightCtrl.get()}) column->Init(), column->Refresh();
  for (auto* icon : {offlineEarnings.get(), PersonalSettingCtrl.get()}) icon->Init();
  RefreshButtons();
  RefreshMailRedNode();
  RefreshDailyRedNode();
  RefreshGameMode();
  gameModeUI->OnShow();
  enableStart.stop();
  canStart = false;
  enableStart = start(EnableStartLater());
  m_missionBoxCtrl->OnShow();
  recordPositions.stop();
  recordPositions = start(RecordIconPositions());
  VekGame::Event().PushEvent(EventType::MainLimitGiftIconUpdate);
}

void MainUIPageBattle::OnClose() {
  m_missionBoxCtrl->OnClose();
  for (auto* column : {LeftCtrl.get(), RightCtrl.get()}) column->DeInit();
  for (auto* icon : {offlineEarnings.get(), PersonalSettingCtrl.get()}) icon->DeInit();
  gameModeUI->OnClose();
  for (const int event : heard) {
    VekGame::Event().RemoveReceiver(event, EventDelegate::to<&MainUIPageBattle::OnEvent>(this));
  }
}

void MainUIPageBattle::OnUpdate() {
  for (auto* column : {LeftCtrl.get(), RightCtrl.get()}) column->OnUpdate(now().dt);
}

void MainUIPageBattle::OnLanguageChange() {
  for (auto* column : {LeftCtrl.get(), RightCtrl.get()}) column->OnLanguageChange();
  if (gameModeUI) gameModeUI->OnLanguageChange();
}

void MainUIPageBattle::OnEvent(const Event& event) {
  switch (event.eventID) {
    case EventType::MainUIIcon_Refresh:
      LeftCtrl->Refresh();
      RightCtrl->Refresh();
      return RefreshButtons();
    case EventType::MainMail_Update:
      return RefreshMailRedNode();
    case EventType::DailyChapterTipRedNodeRefresh:
      return RefreshDailyRedNode();
    case EventType::UIMainRefresh:
      return gameModeUI->Refresh();
    case EventType::UIMainRefreshMode:
      return RefreshGameMode();
  }
}

void MainUIPageBattle::RefreshGameMode() {
  if (!gameModeUI) {
    gameModeUI =
        UIResourceCreator::Create<MainUIGameModeMainMission>("UI/MainUI/GameModeMainMission", GameModeUIRoot.get());
    gameModeUI->OnInit(Delegate<>::to<&MainUIPageBattle::OnStartGameClick>(this));
  }
  LeftCtrl->Refresh();
  gameModeUI->Refresh();
}

void MainUIPageBattle::RefreshButtons() {
  for (auto* icon : {offlineEarnings.get(), PersonalSettingCtrl.get()}) {
    icon->object().setActive(icon->IsShow());
    icon->OnRefresh(icon->IsShow());
  }
  uiNeighbours().guideTarget("MainUIOfflineButton", offlineEarnings->IsShow() ? &offlineEarnings->object() : nullptr);
  const bool hasDaily =
      UIManager::IsBuilt(WindowID::DailyMissionPanel) && neighbours().isUnlocked(SystemType::DailyMission);
  GameTools::SetActiveSafe(&DailyActiveChangeBtn->object(), hasDaily);
  uiNeighbours().guideTarget("DailyMissionUnlock", hasDaily ? &DailyActiveChangeBtn->object() : nullptr);
}

void MainUIPageBattle::RefreshMailRedNode() {
  RedNodeMail->SetValue(waitingBehind("Mail"));
}

void MainUIPageBattle::RefreshDailyRedNode() {
  DailyActiveRedNode->SetValue(waitingBehind("Daily"));
}

Routine MainUIPageBattle::RecordIconPositions() {
  co_await endOfFrame();  // the columns have been laid out by then
  using GameUtils::UI::SetFeaturePlace;
  for (const auto feature : {SystemType::LevelInvest, SystemType::FirstPayReward, SystemType::MonthCard}) {
    SetFeaturePlace(feature, &LeftCtrl->object());
  }
  for (const auto feature : {SystemType::Carnival7Days, SystemType::DailyPurchase, SystemType::Achievement}) {
    SetFeaturePlace(feature, &RightCtrl->object());
  }
  SetFeaturePlace(SystemType::OfflineEarn, &offlineEarnings->object());
  SetFeaturePlace(SystemType::DailyMission, &DailyActiveChangeBtn->object());
}

// ---- into the battle

Routine MainUIPageBattle::EnableStartLater() {
  co_await seconds(0.8f);
  canStart = true;
}

void MainUIPageBattle::OnStartGameClick() {
  constexpr int Price = Constant::VitalityCostMainMission;
  if (!canStart) return;
  if (VornethOutside::Currency::GetPower() < Price) {
    return PowerBuyUICtrl::Offer({PowerBuyOpenType::eNotEnought});
  }
  canStart = false;
  VornethOutside::Currency::ConsumeVitality(Price);
  UIScreenUtil::PlayTransition([this] { StartMainMission(); });
}

void MainUIPageBattle::StartMainMission() {
  canStart = true;
  GameModeData::SetMode(GameMode::MainMission, VekGame::User()->MissionInfo.GetSelectedMission());
  GameModeData::Start().isPaid = true;
  VornethNetwork::DoGameStart(GameModeData::Start());
  GameModeData::EnterBattle();
}

}  // namespace game
