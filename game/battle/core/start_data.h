// What a battle is given when it begins, and what it leaves when it is over.
#pragma once

#include <functional>

#include "game/battle/stats/stats_group.h"

namespace game {

struct EntityRow;

enum class GameMode { None, MainMission, Challenge, Daily };

struct PlayerAttributes {                // of the player, from his equipment and talents
  const EntityRow* PlayerRow = nullptr;  // none: the hero's usual one
  std::vector<StatsItem> Stats;
  std::map<int, std::vector<StatsItem>> UniqueStats;  // for weapons that name their id
  std::vector<int> SkillIds;                          // weapons to start with; none: those of the hero's row
  std::vector<int> WeaponIds;                         // what worn equipment does beside them
  int ReselectCount = 0, TalentBonus = 0;             // other cards instead of the offered ones; cards at the start
  bool MonsterHunter = false, MonsterDevourer = false, MonsterPredator = false, MonsterResearcher = false;
  float DarkView = 0;
};

struct BattleResume {  // how far a battle had come that was broken off
  std::vector<int> LearnedSkills;
  int RerollCount = 0;
  std::string WeaponResumeText;  // the weapons' own JSON
};

enum class EReviveType { Ad = 1, Diamond, EQUIP, RebornCoin };

// Asks the player whether he buys a revive. False when there is none to be had; else one of the two is called later.
// None: he is never asked.
using ReviveOffer = std::function<bool(std::function<void(EReviveType)> bought, std::function<void()> declined)>;

struct GameStartData {
  GameMode mode = GameMode::MainMission;
  int missionId = 1;
  int challengeId = 0;
  int weaponEquipId = 0;  // whose look the hero's weapon has
  PlayerAttributes playerAttributes;
  int moreBosses = 0;  // in each wave that has any
  ReviveOffer offerRevive;
  bool isResume = false;
  BattleResume resume;
  int resumeWave = 0;   // the first one that comes, counted from 0
  bool isPaid = false;  // the power that it costs is gone already
};

struct GameOverData {
  int surviveSeconds = 0, waveId = 0, killCount = 0;
  bool finished = false;         // its goal was met
  bool immediatelyExit = false;  // the player left

  // For the server: what talents and fallen monsters gave, as text, and by item how much of all else.
  std::string rewardsReport;
  std::vector<std::pair<int, int>> reportItems;
};

}  // namespace game
