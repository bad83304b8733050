// The data that a battle starts with, and its result.
#pragma once

#include <functional>

#include "game/battle/core/battle_resume.h"
#include "game/battle/core/challenge_modifiers.h"
#include "game/battle/core/kill_drop_plan.h"
#include "game/battle/stats/stats_group.h"

namespace game {

struct EntityRow;

enum class GameMode { None, MainMission, Challenge, Daily };

struct PlayerAttributes {                // the player's, from equipment and talents
  const EntityRow* PlayerRow = nullptr;  // none: the hero's usual one
  std::vector<StatsItem> Stats;
  std::map<int, std::vector<StatsItem>> UniqueStats;  // for weapons that name their id
  std::vector<int> SkillIds;                          // weapons to start with; none: those of the hero's row
  std::vector<int> WeaponIds;                         // weapons with the effects of worn equipment
  int ReselectCount = 0, TalentBonus = 0;             // rerolls of offered cards; extra cards at the start
  bool MonsterHunter = false, MonsterDevourer = false, MonsterPredator = false, MonsterResearcher = false;
  float DarkView = 0;
};

enum class EReviveType { Ad = 1, Diamond, EQUIP, RebornCoin };

// Offers the player a revive. False if none can be had; otherwise one of the two functions is called later. If the
// ReviveOffer itself is empty, the player is never asked.
using ReviveOffer = std::function<bool(std::function<void(EReviveType)> bought, std::function<void()> declined)>;

struct GameStartData {
  GameMode mode = GameMode::MainMission;
  int missionId = 1;
  int challengeId = 0;    // of a trial
  int dailyConfigId = 0;  // of a daily run
  int weaponEquipId = 0;  // the hero's weapon looks like this one
  PlayerAttributes playerAttributes;
  ChallengeModifiers modifiers;
  std::optional<KillDropPlan> killDropPlan;
  ReviveOffer offerRevive;
  bool isResume = false;  // continues from this record:
  BattleResume resume;
  bool isPaid = false;  // the power it costs has been paid already
};

using ItemCounts = std::vector<std::pair<int, int>>;  // items, and how many of each

struct GameOverData {
  int surviveSeconds = 0, waveId = 0, killCount = 0;
  bool finished = false;         // the goal was met
  bool immediatelyExit = false;  // the player left before anything was decided
  bool isNewRecord = false;
  int firstClearTimes = 0;  // of a first victory: the attempts before it; −1 when the chapter was cleared before

  // The player's rewards: all of them; those found in the battle; those that the mission pays.
  ItemCounts rewardItems, displayItems, collectedItems;
  int coin = 0, exp = 0;  // contained in rewardItems

  // For the server: what dropped from the day's share, as text; everything else by item and count.
  std::string rewardsReport;
  ItemCounts reportItems;
};

}  // namespace game
