/*
 * Keeps the record from which an interrupted battle can go on, and decides whether it is still
 * usable. RecordStart() opens the record, CanResume() checks it against the tables and the number
 * of attempts, and ClearResume() closes it and resets that number. Changes are marked through
 * SetDirty(), except when ClearResume() is told to save at once.
 */
#include "game/data/battle_data.h"

#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/framework/glog.h"
#include "game/storage/bson.h"
#include "game/tables/challenge.h"
#include "game/tables/mission.h"

namespace game {

// The record may come from a later version with other battles, or be damaged and name any.
static bool isThere(GameMode mode, const BattleResumeStart& battle) {
  const auto has = [](int mission) { return CsvAssistant::GetMissionCsv().GetRowByKey(mission) != nullptr; };
  const ChallengeRow* trial = CsvAssistant::GetChallengeCsv().GetRowByKey(battle.ChallengeId);
  const auto& run = battle.DailyPlayInfo;
  return mode == GameMode::MainMission ? has(battle.MissionId)
         : mode == GameMode::Challenge ? trial && has(trial->MissionID)
         : mode == GameMode::Daily
             ? run && CsvAssistant::GetDailyConfigCsv().GetRowByKey(run->DailyId) && has(run->DailyMissionId)
             : false;
}

void GameDataBattle::RecordStart(GameMode mode, BattleResumeStart start, std::string reportName) {
  Mode = mode;
  StartInfo = std::move(start);
  ReportName = std::move(reportName);
  Report.clear();
  // This has to read HasResume before the next line sets it.
  SetDirty(!HasResume);
  HasResume = true;
}

void GameDataBattle::SetHasResume(bool value) { SetDirty(std::exchange(HasResume, value) != value); }

bool GameDataBattle::CanResume() const {
  const GameDataUser* user = VekGame::User();
  // A count of 3 may still resume, 4 may not. Without a user the check of chapter and guide is
  // skipped.
  if (!HasResume || (user && user->MissionInfo.CurChapter == 0 && !neighbours().isGuideDone(3)) ||
      PlayerPrefsMgr::ResumeGameTimes.Get() > MaxResumeTimes) {
    return false;
  }
  if (Player.Hp > 0 && Player.Level > 0 && isThere(Mode, StartInfo) && IsPossible(*this)) return true;
  // The record is only refused here, not cleared, so a later call checks it again.
  GLog::LogError("BattleResume DataError");
  return false;
}

void GameDataBattle::ClearResume(bool saveNow) {
  Mode = GameMode::None;
  HasResume = false;
  StartInfo = {};
  Counters = {};
  Player = {};
  Progress = {};
  ReportName.clear(), Report.clear();
  PlayerPrefsMgr::ResumeGameTimes.Reset();
  saveNow ? SaveData() : SetDirty();
}

std::string GameDataBattle::buildPacket() const { return Bson::ToBson(*this); }

}  // namespace game
