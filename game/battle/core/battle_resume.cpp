/*
 * Checks that the numbers of a saved battle lie within plausible limits before it is resumed.
 */
#include "game/battle/core/battle_resume.h"

namespace game {

namespace {

constexpr float Many = 100'000'000;
constexpr int ManyADay = 10'000;  // for things that drop rarely

// A NaN fails both comparisons and so rejects the record, as does a negative number. With isShare,
// 10,000 passes while -1 and 10,001 do not.
bool isCount(auto... numbers) { return ((numbers >= 0 && float(numbers) <= Many) && ...); }
bool isShare(auto... numbers) { return ((numbers >= 0 && numbers <= ManyADay) && ...); }

}  // namespace

bool IsPossible(const BattleResume& battle) {
  const BattleResumeStart& start = battle.StartInfo;
  const BattleResumePlayer& player = battle.Player;
  const BattleResumeProgress& gained = battle.Progress;
  return isShare(start.ScrollCntAtStart, start.MeatCntAtStart, start.CoinCntAtStart) &&
         isCount(battle.Counters.WaveIndex, battle.Counters.KillCount) &&
         isCount(player.Exp, player.Level, player.Hp, player.ReviveCount, player.RerollCount, player.OwedChoices) &&
         isCount(gained.Gold, gained.TalentDropGold, gained.CoinDropCount, gained.MeatDropCount);
}

}  // namespace game
