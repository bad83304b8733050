// What it takes to go on with a battle that was cut short, kept in the file "battle_v3".
//
// The battle records its start, and every few seconds what has changed; then it marks or saves the record. When the
// game comes up again and finds a battle that nobody ended, it offers to go on. Once a battle is decided its report
// stands in place of the way back.
#pragma once

#include "game/battle/core/start_data.h"
#include "game/storage/data_file.h"

namespace game {

class GameDataBattle : public GameDataBase, public BattleResume {
 public:
  static constexpr int MaxResumeTimes = 3;

  GameMode Mode = GameMode::None;
  bool HasResume = false;
  std::string ReportName, Report;  // however often it is sent under this name, it counts once
  std::string ReportIfLeft;        // what counts of it should he not go on

  void RecordStart(GameMode mode, BattleResumeStart start, std::string reportName = {});
  void SetHasResume(bool value);
  bool CanResume() const;
  void ClearResume(bool saveNow);

  const char* filename() const override { return "battle_v3"; }
  void Init() override;

  static constexpr auto members = std::tuple(FIELDS(GameDataBattle, Mode, HasResume, StartInfo, Counters, Player,
                                                    Progress, Field, ReportName, Report, ReportIfLeft, isDirty));

 protected:
  std::string buildPacket() const override;
};

}  // namespace game
