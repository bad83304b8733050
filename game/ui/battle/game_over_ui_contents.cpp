// What the result shows for each kind of battle.
#include "game/features/battles/game_mode_data.h"
#include "game/tables/challenge.h"
#include "game/ui/battle/game_over_ui_ctrl.h"

namespace game {

namespace {

// Passes the chapter but no grade, so Result treats the battle as an ordinary chapter, with
// rewards and without a difficulty icon.
class GameOverUIMainMissionContent : public GameOverUIContentBase {
  void Show(const GameOverData& over) override { Result->Show(over, {.chapter = GameModeData::Start().missionId}); }
};

class GameOverUIChallengeContent : public GameOverUIContentBase {
  void Show(const GameOverData& over) override {
    const GameStartData& start = GameModeData::Start();
    // An unknown challengeId yields no row. The grade is then 0, and Result no longer treats the
    // battle as a trial.
    const ChallengeRow* trial = CsvAssistant::GetChallengeCsv().GetRowByKey(start.challengeId);
    Result->Show(over, {.chapter = start.missionId, .grade = trial ? trial->Level : 0});
  }
};

// Names neither chapter nor grade. Without a chapter, Result leaves the chapter text blank and
// shows neither a best time nor a new record.
class GameOverUIDailyGoldMissionContent : public GameOverUIContentBase {
  void Show(const GameOverData& over) override { Result->Show(over, {}); }
};

AT_START(registerComponent<GameOverUIMainMissionContent>("GameOverUIMainMissionContent") &&
         registerComponent<GameOverUIChallengeContent>("GameOverUIChallengeContent") &&
         registerComponent<GameOverUIDailyGoldMissionContent>("GameOverUIDailyGoldMissionContent"));

}  // namespace
}  // namespace game
