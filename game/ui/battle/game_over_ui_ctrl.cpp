/*
 * Loads the layout that fits the kind of battle into the frame, then passes showing, closing and
 * the back button on to it. OnInit may end without a layout, so each later step checks
 * gameOverUIContent_ first.
 */
#include "game/ui/battle/game_over_ui_ctrl.h"

#include "game/framework/glog.h"
#include "game/resources/ui_resource_creator.h"
#include "game/ui/battle/running_battle.h"

namespace game {

namespace {

// These names become part of a resource path, so they have to match the resources letter for
// letter, odd spelling included.
std::string_view contentOf(GameMode mode) {
  switch (mode) {
    case GameMode::MainMission:
      return "GameOverMainMissionContent";
    case GameMode::Challenge:
      return "GameOverChallengeContent";
    case GameMode::Daily:
      return "GameOverDaliyGoldMissionContent";
    default:
      return "";
  }
}

AT_START(registerComponent<GameOverUICtrl>("GameOverUICtrl"));

}  // namespace

void GameOverUICtrl::OnInit() {
  const std::string path = "UI/InGameUI/GameOverUI/" + std::string(contentOf(runningBattle().start.mode));
  Object* content = UIResourceCreator::Instantiate(path, ContentRoot.get());
  if (content) gameOverUIContent_ = content->get<GameOverUIContentBase>();
}

void GameOverUICtrl::OnShow() {
  const GameOverData* over = Data<GameOverData>();
  if (!over) return GLog::LogError("GameOverUICtrl OnShow without GameOverData");
  if (gameOverUIContent_) gameOverUIContent_->Show(*over);
}

void GameOverUICtrl::OnClose() {
  if (gameOverUIContent_) gameOverUIContent_->Hide();
}

// Goes to the content, which leaves the battle, instead of merely closing the panel.
void GameOverUICtrl::OnBackButtonClick() {
  if (gameOverUIContent_) gameOverUIContent_->OnBackButtonClick();
}

}  // namespace game
