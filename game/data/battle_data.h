// What it takes to go on with a battle that was cut short, kept in the file "battle_v3".
//
// The battle records its start, and at each wave what has changed; then it marks or saves the record. When the game
// comes up again and finds a battle that nobody ended, it offers to go on.
#pragma once

#include <cstdint>
#include <optional>

#include "game/battle/core/start_data.h"
#include "game/storage/data_file.h"
#include "game/storage/record.h"

namespace game {

struct BattleResumeStart {
  struct DailyPlay {
    int DailyId = 0, DailyMissionId = 0;
    static constexpr auto members =
        std::tuple(saved("DailyId", &DailyPlay::DailyId), saved("DailyMissionId", &DailyPlay::DailyMissionId));
  };
  int MissionId = 0, ChallengeId = 0;
  std::optional<DailyPlay> DailyPlayInfo;                            // of a daily run
  std::vector<int> DropEquipIdsAtStart;                              // what could drop …
  int ScrollCntAtStart = 0, MeatCntAtStart = 0, CoinCntAtStart = 0;  // … and how much

  static constexpr auto members = std::tuple(saved("MissionId", &BattleResumeStart::MissionId),
                                             saved("ChallengeId", &BattleResumeStart::ChallengeId),
                                             saved("DailyPlayInfo", &BattleResumeStart::DailyPlayInfo),
                                             saved("DropEquipIdsAtStart", &BattleResumeStart::DropEquipIdsAtStart),
                                             saved("ScrollCntAtStart", &BattleResumeStart::ScrollCntAtStart),
                                             saved("MeatCntAtStart", &BattleResumeStart::MeatCntAtStart),
                                             saved("CoinCntAtStart", &BattleResumeStart::CoinCntAtStart));
};

struct BattleResumeCounters {
  int WaveIndex = 0, KillCount = 0;

  static constexpr auto members = std::tuple(saved("WaveIndex", &BattleResumeCounters::WaveIndex),
                                             saved("KillCount", &BattleResumeCounters::KillCount));
};

struct BattleResumePlayer {
  std::vector<int> SkillIds;  // in the order of learning
  float BattleExp = 0;
  int BattleLevel = 0, Hp = 0;
  int RunStat1 = 0, RunStat2 = 0, RunStat3 = 0, RunStat4 = 0, RunStat5 = 0, RunStat6 = 0, RunStat7 = 0;
  float RunRate1 = 0, RunRate2 = 0, RunRate3 = 0;
  int RunStat8 = 0, RunStat9 = 0;
  bool PlayerFlag = false;  // he has a life to spare
  int RunCounter = 0;       // revivals
  int SkillCounter = 0;     // cards that were drawn anew
  std::string WeaponState;  // the weapons' own JSON

  static constexpr auto members = std::tuple(
      saved("SkillIds", &BattleResumePlayer::SkillIds), saved("BattleExp", &BattleResumePlayer::BattleExp),
      saved("BattleLevel", &BattleResumePlayer::BattleLevel), saved("Hp", &BattleResumePlayer::Hp),
      saved("RunStat1", &BattleResumePlayer::RunStat1), saved("RunStat2", &BattleResumePlayer::RunStat2),
      saved("RunStat3", &BattleResumePlayer::RunStat3), saved("RunStat4", &BattleResumePlayer::RunStat4),
      saved("RunStat5", &BattleResumePlayer::RunStat5), saved("RunStat6", &BattleResumePlayer::RunStat6),
      saved("RunStat7", &BattleResumePlayer::RunStat7), saved("RunRate1", &BattleResumePlayer::RunRate1),
      saved("RunRate2", &BattleResumePlayer::RunRate2), saved("RunRate3", &BattleResumePlayer::RunRate3),
      saved("RunStat8", &BattleResumePlayer::RunStat8), saved("RunStat9", &BattleResumePlayer::RunStat9),
      saved("PlayerFlag", &BattleResumePlayer::PlayerFlag), saved("RunCounter", &BattleResumePlayer::RunCounter),
      saved("SkillCounter", &BattleResumePlayer::SkillCounter), saved("WeaponState", &BattleResumePlayer::WeaponState));
};

struct BattleResumeProgress {  // what the player has gained so far
  float GoldBase = 0, GoldPicked = 0;
  int CoinPickups = 0, MeatPickups = 0;
  std::vector<int> ScrollIds, EquipIds, BattleItemIds;

  static constexpr auto members = std::tuple(
      saved("GoldBase", &BattleResumeProgress::GoldBase), saved("GoldPicked", &BattleResumeProgress::GoldPicked),
      saved("CoinPickups", &BattleResumeProgress::CoinPickups),
      saved("MeatPickups", &BattleResumeProgress::MeatPickups), saved("ScrollIds", &BattleResumeProgress::ScrollIds),
      saved("EquipIds", &BattleResumeProgress::EquipIds), saved("BattleItemIds", &BattleResumeProgress::BattleItemIds));
};

class GameDataBattle : public GameDataBase {
 public:
  static constexpr int MaxResumeTimes = 3;

  GameMode Mode = GameMode::None;
  bool HasResume = false;
  BattleResumeStart StartInfo;
  BattleResumeCounters Counters;
  BattleResumePlayer Player;
  BattleResumeProgress Progress;

  void RecordStart(GameMode mode, BattleResumeStart start);
  void SetHasResume(bool value);
  bool CanResume() const;
  void ClearResume(bool saveNow);

  const char* filename() const override { return "battle_v3"; }
  void Init() override;

  static constexpr auto members =
      std::tuple(saved("Mode", &GameDataBattle::Mode), saved("HasResume", &GameDataBattle::HasResume),
                 saved("StartInfo", &GameDataBattle::StartInfo), saved("Counters", &GameDataBattle::Counters),
                 saved("Player", &GameDataBattle::Player), saved("Progress", &GameDataBattle::Progress),
                 saved("isDirty", &GameDataBattle::isDirty));

 protected:
  std::string buildPacket() const override;
};

}  // namespace game
