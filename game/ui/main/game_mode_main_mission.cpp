#include "game/ui/main/game_mode_main_mission.h"

#include "game/data/equipment/equip_manager.h"
#include "game/data/rules/player_rules.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_type.h"
#include "game/features/guide/guide_manager.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_manager.h"
#include "game/resources/resource_manager.h"
#include "game/tables/constants.h"
#include "game/tables/mission.h"

namespace game {

namespace {

constexpr Colour Cleared{174 / 255.f, 1, 0}, White;
constexpr const char* StartButton = "MainUI_ButtonStart";

AT_START(registerComponent<MainUIGameModeMainMission>("MainUIGameModeMainMission") &&
         registerComponent<MainUILevelItem>("MainUILevelItem"));

}  // namespace

std::string chapterTitle(int chapter) {
  const std::string name = say(Utils::FormatString("ChapterName_{0:D3}", chapter));
  return Utils::FormatString("{0}. {1}", chapter, name);
}

void MainUILevelItem::describe(Fields<MainUILevelItem>& f) {
  f.need(FIELDS(MainUILevelItem, Button_Click, Image_Icon));
}

void MainUILevelItem::Refresh(int chapter) {
  if (std::exchange(chapterId_, chapter) == chapter) return;
  const MissionRow* mission = CsvAssistant::GetMissionCsv().GetRowByKey(chapter);
  Picture icon;
  if (mission && readValue(mission->Icon, icon)) Image_Icon->setSprite(icon);
}

void MainUIGameModeMainMission::describe(Fields<MainUIGameModeMainMission>& f) {
  f.need(
      FIELDS(MainUIGameModeMainMission, TextChapterName, TextBestStage, ButtonStart, VitalityCtrl, ChapterItem, hero));
}

void MainUIGameModeMainMission::OnInit(Delegate<> onStart) {
  ButtonStart->onClick = std::move(onStart);
  ChapterItem->Button_Click->onClick =
      Delegate<>::with(this, [] { UIManager::Instance().OpenUI(WindowID::MissionSelectUIPanel); });
}

void MainUIGameModeMainMission::OnShow() {
  heard_.add(EventType::Main_Currency_SetVitality, [this](auto&) { ShowPrice(); });
  GuideManager::Instance().PointAt(StartButton, &ButtonStart->object());
  hero->ShowWeapon(EquipManager::Instance().GetWearShowId(eWeapon));
}

void MainUIGameModeMainMission::OnClose() {
  heard_.clear();
  GuideManager::Instance().PointAt(StartButton, nullptr);
}

void MainUIGameModeMainMission::ShowPrice() {
  constexpr int Price = Constant::VitalityCostMainMission;
  VitalityCtrl->ShowPrice(Constant::ItemVitalityId, Price, VornethOutside::Currency::GetPower() >= Price);
}

void MainUIGameModeMainMission::Refresh() {
  shownChapter_ = VekGame::User()->MissionInfo.GetSelectedMission();
  ShowPrice();
  ChapterItem->Refresh(shownChapter_);
  OnLanguageChange();
}

void MainUIGameModeMainMission::OnLanguageChange() {
  MissionInfoData& progress = VekGame::User()->MissionInfo;
  const bool isCleared = shownChapter_ < progress.GetCurChapter();
  TextChapterName->set(chapterTitle(shownChapter_));
  TextBestStage->colour = isCleared ? Cleared : White;
  const std::string best = LanguageManager::Instance().FormatSeconds(progress.GetSurvivalSeconds());
  TextBestStage->set(isCleared ? say("Mission_Clear") : say("Mission_CurrentData", best));
}

}  // namespace game
