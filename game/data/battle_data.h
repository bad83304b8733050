// What is needed to resume a battle that was cut short, kept in the file "battle_v3".
//
// The battle records its start, and its state each time a wave begins. If the game starts and finds a battle that has
// no end, it offers to resume it. Once a battle is decided, its report replaces the data for resuming.
#pragma once

#include "game/battle/core/start_data.h"
#include "game/storage/data_file.h"

namespace game {

class GameDataBattle : public GameDataBase, public BattleResume {
 public:
  static constexpr int MaxResumeTimes = 3;

  GameMode Mode = GameMode::None;
  bool HasResume = false;
  std::string ReportName, Report;  // the server counts a report name once, however often it is sent

  void RecordStart(GameMode mode, BattleResumeStart start, std::string reportName = {});
  void SetHasResume(bool value);
  bool CanResume() const;
  void ClearResume(bool saveNow);

  const char* filename() const override { return "battle_v3"; }
  void Init() override {}

  static constexpr auto members = std::tuple(FIELDS(GameDataBattle, Mode, HasResume, StartInfo, Counters, Player, Extra,
                                                    Progress, ReportName, Report, isDirty));

 protected:
  std::string buildPacket() const override;
};

}  // namespace game
