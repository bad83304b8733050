/*
 * Decides whether a saved battle holds numbers that a real one could have reached. IsPossible
 * checks the counts of the start, the player and the progress, then the battlefield if one was
 * saved. A single value out of range rejects the whole save; nothing is corrected.
 */
#include "game/battle/core/possible_battle.h"

#include <algorithm>
#include <cmath>

#include "game/battle/core/battle_resume.h"
#include "game/battle/systems/components.h"

namespace game {

namespace {

constexpr float Many = 100'000'000;
constexpr int ManyADay = 10'000;  // for things that drop rarely
constexpr float Far = 100'000;    // units; nobody walks that far in one battle

// The limits themselves pass. NaN fails, since a comparison with it is false.
bool isCount(auto... numbers) { return ((numbers >= 0 && float(numbers) <= Many) && ...); }
bool isShare(auto... numbers) { return ((numbers >= 0 && numbers <= ManyADay) && ...); }
bool isPlace(vec2 at) { return std::abs(at.x) <= Far && std::abs(at.y) <= Far; }

bool isArena(const std::vector<float>& size) {  // radius, or half width and half depth
  constexpr float least = 5, most = 500;
  // An empty list passes, as there is no arena then; {30} is a circle and {30, 20} a box.
  return size.size() <= 2 && std::ranges::all_of(size, [](float part) { return part >= least && part <= most; });
}

bool isMonster(const BattleResumeField::Monster& monster) {
  constexpr int groups = 3;  // that the waves count
  // Relies on the order of the enumerators: a behaviour for waves has to be declared between these
  // two, or saves with such a monster are rejected.
  const bool isOfAWave = monster.Behaviour >= EntityBehaviourType::EnemyStone &&
                         monster.Behaviour <= EntityBehaviourType::EnemyStraightMoveRight;
  return isOfAWave && monster.Group >= 0 && monster.Group < groups && isPlace(monster.At);
}

bool isPossible(const BattleResumeField& field) {
  return isCount(field.WaveSeconds, field.RealSeconds) && isPlace(field.Hero) && isPlace(field.ArenaCenter) &&
         isArena(field.ArenaSize) && std::ranges::all_of(field.Monsters, isMonster) &&
         std::ranges::all_of(field.Pickups, [](const auto& kind) { return std::ranges::all_of(kind.second, isPlace); });
}

}  // namespace

bool IsPossible(const BattleResume& battle) {
  const BattleResumeStart& start = battle.StartInfo;
  const BattleResumePlayer& player = battle.Player;
  const BattleResumeProgress& gained = battle.Progress;
  // The day's counts have the tighter limit of 10,000, the running totals that of 100,000,000. A
  // save without a field is accepted on its counts alone.
  return isShare(start.ScrollCntAtStart, start.MeatCntAtStart, start.CoinCntAtStart) &&
         isCount(battle.Counters.WaveIndex, battle.Counters.KillCount) &&
         isCount(player.Exp, player.Level, player.Hp, player.ReviveCount, player.RerollCount, player.OwedChoices) &&
         isCount(gained.Gold, gained.TalentDropGold, gained.CoinDropCount, gained.MeatDropCount) &&
         (!battle.Field || isPossible(*battle.Field));
}

}  // namespace game
