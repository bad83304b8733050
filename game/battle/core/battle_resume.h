// How far a battle has come, as it is kept on the disk in case it is cut short.
//
// Each module writes its part in SaveResume. When the battle goes on, its start data have all of it, and the modules
// begin with that.
#pragma once

#include <optional>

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
  int ScrollCntAtStart = 0, MeatCntAtStart = 0, CoinCntAtStart = 0;  // … and how often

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
  std::vector<int> LearnedSkills;  // in order
  float Exp = 0;
  int Level = 0, Hp = 0;
  bool HasDeathSave = false;
  int ReviveCount = 0, RerollCount = 0;
  std::string WeaponResumeText;  // the weapons' own JSON
  int OwedChoices = 0;           // of skills
  std::vector<int> OwedPresents;

  // The file has places for these; nothing is kept there at present.
  int RunStat1 = 0, RunStat2 = 0, RunStat3 = 0, RunStat4 = 0, RunStat5 = 0, RunStat6 = 0, RunStat7 = 0;
  float RunRate1 = 0, RunRate2 = 0, RunRate3 = 0;
  int RunStat8 = 0, RunStat9 = 0;

  static constexpr auto members = std::tuple(
      saved("SkillIds", &BattleResumePlayer::LearnedSkills), saved("BattleExp", &BattleResumePlayer::Exp),
      saved("BattleLevel", &BattleResumePlayer::Level), saved("Hp", &BattleResumePlayer::Hp),
      saved("RunStat1", &BattleResumePlayer::RunStat1), saved("RunStat2", &BattleResumePlayer::RunStat2),
      saved("RunStat3", &BattleResumePlayer::RunStat3), saved("RunStat4", &BattleResumePlayer::RunStat4),
      saved("RunStat5", &BattleResumePlayer::RunStat5), saved("RunStat6", &BattleResumePlayer::RunStat6),
      saved("RunStat7", &BattleResumePlayer::RunStat7), saved("RunRate1", &BattleResumePlayer::RunRate1),
      saved("RunRate2", &BattleResumePlayer::RunRate2), saved("RunRate3", &BattleResumePlayer::RunRate3),
      saved("RunStat8", &BattleResumePlayer::RunStat8), saved("RunStat9", &BattleResumePlayer::RunStat9),
      saved("PlayerFlag", &BattleResumePlayer::HasDeathSave), saved("RunCounter", &BattleResumePlayer::ReviveCount),
      saved("SkillCounter", &BattleResumePlayer::RerollCount),
      saved("WeaponState", &BattleResumePlayer::WeaponResumeText),
      saved("OwedChoices", &BattleResumePlayer::OwedChoices), saved("OwedPresents", &BattleResumePlayer::OwedPresents));
};

struct BattleResumeProgress {  // what the player has gained so far; see BattleRewardCollector
  float Gold = 0, TalentDropGold = 0;
  int CoinDropCount = 0, MeatDropCount = 0;
  std::vector<int> ScrollDropIds, EquipDropIds, SpecialDropIds;

  static constexpr auto members = std::tuple(
      saved("GoldBase", &BattleResumeProgress::Gold), saved("GoldPicked", &BattleResumeProgress::TalentDropGold),
      saved("CoinPickups", &BattleResumeProgress::CoinDropCount),
      saved("MeatPickups", &BattleResumeProgress::MeatDropCount),
      saved("ScrollIds", &BattleResumeProgress::ScrollDropIds), saved("EquipIds", &BattleResumeProgress::EquipDropIds),
      saved("BattleItemIds", &BattleResumeProgress::SpecialDropIds));
};

struct BattleResume {
  BattleResumeStart StartInfo;
  BattleResumeCounters Counters;
  BattleResumePlayer Player;
  BattleResumeProgress Progress;
};

}  // namespace game
