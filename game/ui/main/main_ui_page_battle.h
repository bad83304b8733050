// The home page, from which a chapter's battle begins. Around it stand the features that are open at the moment; what
// has not been built yet has no button here.
#pragma once

#include "game/events/event_dispatcher.h"
#include "game/ui/main/feature_icons.h"
#include "game/ui/main/game_mode_main_mission.h"
#include "game/ui/main/main_page.h"
#include "game/ui/main/mission_box.h"

namespace game {

class MainUIPageBattle : public MainUIPageBase {
 public:
  static void describe(Fields<MainUIPageBattle>& f);
  void OnInit() override;
  void OnShow() override;
  void OnClose() override;
  void OnUpdate() override;
  void OnLanguageChange() override;

 private:
  void OnEvent(const Event& event);
  void RefreshGameMode();
  void RefreshButtons();  // those that stand alone
  void RefreshMailRedNode();
  void RefreshDailyRedNode();

  void OnStartGameClick();
  void StartMainMission();
  Routine EnableStartLater();
  Routine RecordIconPositions();

  Ref<Object> GameModeUIRoot;  // below it lies the next battle
  Ref<MainUIGameModeMainMission> gameModeUI;
  Ref<MissionBoxCtrl> m_missionBoxCtrl;
  Ref<MainUIFeatureIcon> PersonalSettingCtrl, offlineEarnings;
  Ref<ButtonCtrl> DailyActiveChangeBtn, ButtonSetting, ButtonMail;
  Ref<RedNodeCtrl> RedNodeMail, DailyActiveRedNode;
  Ref<Vorneth::UI::DropDownListCtrl> LeftCtrl, RightCtrl;

  bool canStart = false;  // not right after the page has come up, and not twice
  Run enableStart, recordPositions;
};

}  // namespace game
