// Types of creatures as bits, and a wheel of rewards. The game uses the types in game/tables/choices.h and, in battles,
// InGameLotteryUICtrl instead.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "game/framework/weight_random.h"

namespace game {

enum class GameMode;

namespace GameEnum {

enum class BattleType { eLevel };
enum class EntityAttackType { eNone, eLocalAttack, eRemoteAttack };

namespace EntityType {
enum : int {
  eInvalid = 0,
  eMonster = 1,
  eBoss = 2,
  eWelfare = 4,
  eSkill = 8,
  eMinBoss = 16,
  eBall = 32,
  eTile = 64,
  eObstacle = 128,
  eBossSkill = 256,
  ePhantom = 512,
};
}
constexpr int TypeOnlyBoss = EntityType::eBoss | EntityType::eMinBoss | EntityType::eBossSkill;
constexpr int TypeOnlyMonstersWithoutBoss = EntityType::eMonster | EntityType::eWelfare | EntityType::eSkill;
constexpr int TypeOnlyMonsters = TypeOnlyMonstersWithoutBoss | TypeOnlyBoss;
constexpr int TypeExceptTileAndObstacle = TypeOnlyMonsters | EntityType::eBall;
constexpr int TypeAll = TypeExceptTileAndObstacle | EntityType::eTile | EntityType::eObstacle;

namespace EntitySpecial {
enum : int { eInvalid = 0, eTransparent = 1, eTransparentNot = 2, eInvincible = 4, eInvincibleNot = 8, eNext = 16 };
}
constexpr int SpecialAll = 15, SpecialNotInvincible = 3, SpecialNotTransparent = 14, NormalAll = 10, SpecialExclude = 1,
              SpecialInvincibleTransparent = 5;

constexpr bool IsInEntityType(int find, int type) { return (find & type) == type; }
constexpr bool IsInEntitySpecial(int find, int special) { return (find & special & (SpecialAll | 16)) != 0; }

}  // namespace GameEnum

// Daily activities were battles with their own mode. There are none now: daily runs use GameMode::Daily.
constexpr bool IfDailyActiveMode(GameMode) { return false; }
inline std::vector<GameMode> GetDailyActiveGameModes() { return {}; }
constexpr int GetDailyIdByMode(GameMode) { return -1; }

// A wheel that stops at each slot with the probability given by its weight.
struct RewardTurnSlot {
  int index = 0;
  std::string icon, description;  // description: key of a text
  int item = 0, count = 0, weight = 100;
};
class RewardTurnData {
 public:
  explicit RewardTurnData(std::vector<RewardTurnSlot> items) : Items(std::move(items)) {
    for (int i = 0; i < int(Items.size()); ++i) {
      Items[size_t(i)].index = i;
      picker_.Add(i, Items[size_t(i)].weight);
    }
  }
  const RewardTurnSlot& Draw() const { return Items[size_t(picker_.GetRandom())]; }

  std::vector<RewardTurnSlot> Items;

 private:
  WeightRandom<> picker_;
};

}  // namespace game
