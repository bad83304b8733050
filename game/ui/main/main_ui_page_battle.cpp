// The home page, from which the player starts a chapter's battle. Around it are the icons of the available features.
#include "engine/app/frame.h"
#include "game/data/rules/player_rules.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/guide/guide_manager.h"
#include "game/framework/game_tools.h"
#include "game/net/vorneth_network.h"
#include "game/panels/ui_manager.h"
#include "game/panels/ui_screen_util.h"
#include "game/resources/ui_resource_creator.h"
#include "game/ui/main/feature_icons.h"
#include "game/ui/main/feature_places.h"
#include "game/ui/main/game_mode_main_mission.h"
#include "game/ui/main/main_page.h"
#include "game/ui/main/mission_box.h"
#include "game/ui/main/power_buy.h"
#include "game/ui/main/red_dots.h"

namespace game {

namespace {

// Each event here needs its case in OnEvent; one that is missing from this list never arrives
// there.
constexpr int heardByPage[] = {EventType::MainUIIcon_Refresh, EventType::MainMail_Update, EventType::UIMainRefresh,
                               EventType::UIMainRefreshMode, EventType::DailyChapterTipRedNodeRefresh};

// The window is captured by value, so the callback doesn't depend on this function's arguments
// after it has returned.
void leadTo(WindowID window, ButtonCtrl& button) {
  button.onClick = Delegate<>::with(&button, [window] { UIManager::Instance().OpenUI(window); });
}

// Its contents are refreshed as a whole in OnShow and then piece by piece through OnEvent. The
// battle view is created at the first opening and kept for later ones. A start passes through
// OnStartGameClick, which takes the price, and StartMainMission, which enters the battle once the
// transition calls back.
class MainUIPageBattle : public MainUIPageBase {
 public:
  static void describe(Fields<MainUIPageBattle>& f) {
    f.also<MainUIPageBase>().need(FIELDS(MainUIPageBattle, GameModeUIRoot, m_missionBoxCtrl, PersonalSettingCtrl,
                                         offlineEarnings, DailyActiveChangeBtn, ButtonSetting, ButtonMail, RedNodeMail,
                                         DailyActiveRedNode, LeftCtrl, RightCtrl));
  }
  // Runs once, so what stays the same between openings belongs here: the targets of the buttons
  // and the type of the red dots. Their values are set in OnShow.
  void OnInit() override {
    m_missionBoxCtrl->OnInit();
    leadTo(WindowID::DailyMissionPanel, *DailyActiveChangeBtn);
    leadTo(WindowID::SettingUIPanel, *ButtonSetting);
    leadTo(WindowID::MailUIPanel, *ButtonMail);
    RedNodeMail->SetType(RedNodeType::eWarning);
    DailyActiveRedNode->SetType(RedNodeType::eWarning);
  }
  void OnShow() override {
    for (const int event : heardByPage) {
      hearWhileOpen(event, EventDelegate::to<&MainUIPageBattle::OnEvent>(this));
    }
    for (auto* column : {LeftCtrl.get(), RightCtrl.get()}) column->Init(), column->Refresh();
    for (auto* icon : {offlineEarnings.get(), PersonalSettingCtrl.get()}) icon->Init();
    RefreshButtons();
    RefreshMailRedNode();
    RefreshDailyRedNode();
    // Must come before the next line, because the first call creates gameModeUI_.
    RefreshGameMode();
    gameModeUI_->OnShow();
    // A timer left from an earlier opening would unlock the start too soon. If the page opens at 0
    // s, closes and opens again at 0.5 s, the old timer would fire at 0.8 s; the new one does so
    // at 1.3 s.
    enableStart_.stop();
    canStart_ = false;
    enableStart_ = start(EnableStartLater());
    m_missionBoxCtrl->OnShow();
    recordPositions_.stop();
    recordPositions_ = start(RecordIconPositions());
    EventManager::Dispatcher().PushEvent(EventType::MainLimitGiftIconUpdate);
  }
  void OnClose() override {
    m_missionBoxCtrl->OnClose();
    for (auto* column : {LeftCtrl.get(), RightCtrl.get()}) column->DeInit();
    for (auto* icon : {offlineEarnings.get(), PersonalSettingCtrl.get()}) icon->DeInit();
    gameModeUI_->OnClose();
  }
  void OnUpdate() override {
    for (auto* column : {LeftCtrl.get(), RightCtrl.get()}) column->OnUpdate(now().dt);
  }
  void OnLanguageChange() override {
    for (auto* column : {LeftCtrl.get(), RightCtrl.get()}) column->OnLanguageChange();
    if (gameModeUI_) gameModeUI_->OnLanguageChange();
  }

 private:
  // UIMainRefresh only redraws the battle view, while UIMainRefreshMode also refreshes the left
  // column, through RefreshGameMode.
  void OnEvent(const Event& event) {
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
        return gameModeUI_->Refresh();
      case EventType::UIMainRefreshMode:
        return RefreshGameMode();
    }
  }

  // Creates the view only if there is none yet, so OnInit, which hands over the click on the start
  // button, runs once. The refresh below applies to a new view and an existing one alike.
  void RefreshGameMode() {
    if (!gameModeUI_) {
      gameModeUI_ =
          UIResourceCreator::Create<MainUIGameModeMainMission>("UI/MainUI/GameModeMainMission", GameModeUIRoot.get());
      gameModeUI_->OnInit(Delegate<>::to<&MainUIPageBattle::OnStartGameClick>(this));
    }
    LeftCtrl->Refresh();
    gameModeUI_->Refresh();
  }

  void RefreshButtons() {  // those outside the columns
    for (auto* icon : {offlineEarnings.get(), PersonalSettingCtrl.get()}) {
      icon->object().setActive(icon->IsShow());
      icon->OnRefresh(icon->IsShow());
    }
    // The guide gets null while the icon is hidden, so it isn't left pointing at something the
    // player can't see. The daily button below follows the same rule, but there the guide points
    // at the button's parent.
    GuideManager::Instance().PointAt("MainUIOfflineButton",
                                     offlineEarnings->IsShow() ? &offlineEarnings->object() : nullptr);
    const bool hasDaily = neighbours().isUnlocked(SystemType::DailyMission);
    GameTools::SetActiveSafe(&DailyActiveChangeBtn->object(), hasDaily);
    GuideManager::Instance().PointAt("DailyMissionUnlock",
                                     hasDaily ? DailyActiveChangeBtn->object().parent() : nullptr);
  }

  void RefreshMailRedNode() { RedNodeMail->SetValue(waitingBehind("Mail")); }

  void RefreshDailyRedNode() { DailyActiveRedNode->SetValue(waitingBehind("Daily")); }

  Routine RecordIconPositions() {
    co_await endOfFrame();  // the layout of the columns is complete then
    using GameUtils::UI::SetFeaturePlace;
    // Features inside a column have no place of their own here: three share the middle of the left
    // column and three that of the right one. Only the two outside the columns, below, are
    // recorded with their own object.
    for (const auto feature : {SystemType::LevelInvest, SystemType::FirstPayReward, SystemType::MonthCard}) {
      SetFeaturePlace(feature, LeftCtrl->centerNode);
    }
    for (const auto feature : {SystemType::Carnival7Days, SystemType::DailyPurchase, SystemType::Achievement}) {
      SetFeaturePlace(feature, RightCtrl->centerNode);
    }
    SetFeaturePlace(SystemType::OfflineEarn, &offlineEarnings->object());
    SetFeaturePlace(SystemType::DailyMission, &DailyActiveChangeBtn->object());
  }

  // ---- starting a battle

  Routine EnableStartLater() {
    co_await seconds(0.8f);
    canStart_ = true;
  }

  // Clicks are ignored while canStart_ is false. Having exactly the price is enough; with one
  // less, the offer to buy power appears, and canStart_ stays true so that the player can try
  // again afterwards.
  void OnStartGameClick() {
    constexpr int Price = Constant::VitalityCostMainMission;
    if (!canStart_) return;
    if (VornethOutside::Currency::GetPower() < Price) {
      return PowerBuyUICtrl::Offer({PowerBuyOpenType::eNotEnough});
    }
    // Locked before paying, so a second click during the transition can't take the price again.
    // StartMainMission lifts the lock.
    canStart_ = false;
    VornethOutside::Currency::ConsumeVitality(Price);
    UIScreenUtil::PlayBattleTransition([this] { StartMainMission(); });
  }

  // Runs when the transition calls back, with the price already taken, which is why isPaid is set.
  // The mode, the selected chapter and isPaid must be in place before DoGameStart, as it is given
  // this start data.
  void StartMainMission() {
    canStart_ = true;
    GameModeData::SetMode(GameMode::MainMission, VekGame::User()->MissionInfo.GetSelectedMission());
    GameModeData::Start().isPaid = true;
    VornethNetwork::DoGameStart(GameModeData::Start());
    GameModeData::EnterBattle();
  }

  Ref<Object> GameModeUIRoot;  // contains the next battle
  Ref<MainUIGameModeMainMission> gameModeUI_;
  Ref<MissionBoxCtrl> m_missionBoxCtrl;
  Ref<MainUIFeatureIcon> PersonalSettingCtrl, offlineEarnings;
  Ref<ButtonCtrl> DailyActiveChangeBtn, ButtonSetting, ButtonMail;
  Ref<RedNodeCtrl> RedNodeMail, DailyActiveRedNode;
  Ref<Vorneth::UI::DropDownListCtrl> LeftCtrl, RightCtrl;

  bool canStart_ = false;  // false right after the page has opened, and after a start
  Run enableStart_, recordPositions_;
};

// The class can't be named outside this anonymous namespace, so it is registered under a name; the
// main screen handles its pages as MainUIPageBase.
AT_START(registerComponent<MainUIPageBattle>("MainUIPageBattle"));

}  // namespace
}  // namespace game
