// What a battle is given when it begins, and what it leaves when it is over.
#pragma once

#include <functional>

#include "game/battle/core/battle_resume.h"
#include "game/battle/core/challenge_modifiers.h"
#include "game/battle/core/kill_drop_plan.h"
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

enum class EReviveType { Ad = 1, Diamond, EQUIP, RebornCoin };

// Asks the player whether he buys a revive. False when there is none to be had; else one of the two is called later.
// None: he is never asked.
using ReviveOffer = std::function<bool(std::function<void(EReviveType)> bought, std::function<void()> declined)>;

struct GameStartData {
  GameMode mode = GameMode::MainMission;
  int missionId = 1;
  int challengeId = 0;    // of a trial
  int dailyConfigId = 0;  // of a daily run
  int weaponEquipId = 0;  // whose look the hero's weapon has
  PlayerAttributes playerAttributes;
  ChallengeModifiers modifiers;
  std::optional<KillDropPlan> killDropPlan;
  ReviveOffer offerRevive;
  bool isResume = false;  // it goes on from here:
  BattleResume resume;
  bool isPaid = false;  // the power that it costs is gone already
};

using ItemCounts = std::vector<std::pair<int, int>>;  // items, and how many of each

struct GameOverData {
  int surviveSeconds = 0, waveId = 0, killCount = 0;
  bool finished = false;         // its goal was met
  bool immediatelyExit = false;  // the player left before anything was decided
  bool isNewRecord = false;
  int firstClearTimes = 0;  // of a first victory: the attempts before it; −1 when the chapter was cleared before

  // Of a defeat by a boss: his Entity row, and percent of his health that he had left.
  int bossId = 0, bossLeft = 0;
  std::optional<int> bossLeftBefore;  // the least that the chapter's last one had had until then

  // What he gets: all of it; what he found; what the mission pays.
  ItemCounts rewardItems, displayItems, collectedItems;
  int coin = 0, exp = 0;  // of all of it

  // For the server: what talents and fallen monsters gave, as text, and by item how much of all else.
  std::string rewardsReport;
  ItemCounts reportItems;
};

}  // namespace game
