// The state of a battle as it is saved on disk, so that an interrupted battle can resume.
//
// Each module writes its part in SaveResume. A resumed battle finds the whole record in its start data, and each module
// starts from it.
#pragma once

#include <optional>

#include "game/storage/record.h"

namespace game {

struct BattleResumeDaily {
  int DailyId = 0, DailyMissionId = 0;
  static constexpr auto members = std::tuple(FIELDS(BattleResumeDaily, DailyId, DailyMissionId));
};

struct BattleResumeStart {
  int MissionId = 0, ChallengeId = 0;
  std::optional<BattleResumeDaily> DailyPlayInfo;                    // of a daily run
  std::vector<int> DropEquipIdsAtStart;                              // what could drop …
  int ScrollCntAtStart = 0, MeatCntAtStart = 0, CoinCntAtStart = 0;  // … and how often

  static constexpr auto members =
      std::tuple(FIELDS(BattleResumeStart, MissionId, ChallengeId, DailyPlayInfo, DropEquipIdsAtStart, ScrollCntAtStart,
                        MeatCntAtStart, CoinCntAtStart));
};

struct BattleResumeCounters {
  int WaveIndex = 0, KillCount = 0;

  static constexpr auto members = std::tuple(FIELDS(BattleResumeCounters, WaveIndex, KillCount));
};

struct BattleResumePlayer {
  std::vector<int> LearnedSkills;  // in order
  float Exp = 0;
  int Level = 0, Hp = 0;
  bool HasDeathSave = false;
  int ReviveCount = 0, RerollCount = 0;
  std::string WeaponResumeText;  // the weapons' own JSON
  int OwedChoices = 0;           // skill choices that the player has yet to make
  std::vector<int> Offers;       // the cards of the first choice, if the player has seen them
  std::vector<int> OwedPresents;

  // Reserved places in the file format, unused.
  int RunStat1 = 0, RunStat2 = 0, RunStat3 = 0, RunStat4 = 0, RunStat5 = 0, RunStat6 = 0, RunStat7 = 0;
  float RunRate1 = 0, RunRate2 = 0, RunRate3 = 0;
  int RunStat8 = 0, RunStat9 = 0;

  static constexpr auto members = std::tuple(
      Named{"SkillIds", &BattleResumePlayer::LearnedSkills}, Named{"BattleExp", &BattleResumePlayer::Exp},
      Named{"BattleLevel", &BattleResumePlayer::Level},
      FIELDS(BattleResumePlayer, Hp, RunStat1, RunStat2, RunStat3, RunStat4, RunStat5, RunStat6, RunStat7, RunRate1,
             RunRate2, RunRate3, RunStat8, RunStat9),
      Named{"PlayerFlag", &BattleResumePlayer::HasDeathSave}, Named{"RunCounter", &BattleResumePlayer::ReviveCount},
      Named{"SkillCounter", &BattleResumePlayer::RerollCount},
      Named{"WeaponState", &BattleResumePlayer::WeaponResumeText},
      FIELDS(BattleResumePlayer, OwedChoices, Offers, OwedPresents));
};

struct BattleResumeExtra {  // a place in the file format for later versions
  static constexpr auto members = std::tuple();
};

struct BattleResumeProgress {  // what the player has gained so far; see BattleRewardCollector
  float Gold = 0, TalentDropGold = 0;
  int CoinDropCount = 0, MeatDropCount = 0;
  std::vector<int> ScrollDropIds, EquipDropIds, SpecialDropIds;

  static constexpr auto members = std::tuple(
      Named{"GoldBase", &BattleResumeProgress::Gold}, Named{"GoldPicked", &BattleResumeProgress::TalentDropGold},
      Named{"CoinPickups", &BattleResumeProgress::CoinDropCount},
      Named{"MeatPickups", &BattleResumeProgress::MeatDropCount},
      Named{"ScrollIds", &BattleResumeProgress::ScrollDropIds}, Named{"EquipIds", &BattleResumeProgress::EquipDropIds},
      Named{"BattleItemIds", &BattleResumeProgress::SpecialDropIds});
};

struct BattleResume {
  BattleResumeStart StartInfo;
  BattleResumeCounters Counters;
  BattleResumePlayer Player;
  BattleResumeExtra Extra;
  BattleResumeProgress Progress;
};

// Whether a battle can resume from this record. A damaged or edited one may contain anything. Ids are not checked: the
// code that looks them up copes with missing rows.
bool IsPossible(const BattleResume& battle);

}  // namespace game
