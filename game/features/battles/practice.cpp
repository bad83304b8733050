/*
 * Turns the player's chapter progress and defeats into a percentage, and adds that share of the
 * hero's attack and health as extra stats.
 */
#include "game/features/battles/practice.h"

#include <algorithm>
#include <array>

#include "game/data/equipment/player_attributes.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"

namespace game {

int practiceIn(int chapter) {
  static constexpr std::array after{0, 0, 5, 12, 25, 50, 100};  // by number of defeats; few players see the last one
  constexpr int Cleared = 30;
  MissionInfoData& progress = VekGame::User()->MissionInfo;
  if (chapter < progress.GetCurChapter()) return Cleared;
  if (chapter > progress.GetCurChapter()) return 0;
  // Four defeats give 25 percent. Counts above 6 stay at 100, because the index is clamped to the
  // table.
  return after[size_t(std::clamp(progress.ChapterLoseCount, 0, int(after.size()) - 1))];
}

void addPractice(PlayerAttributes& hero, int chapter) {
  const float share = float(practiceIn(chapter)) / 100;
  if (share == 0) return;
  // Totals are taken before either bonus is added, so no bonus counts towards another.
  const StatsGroup now = VornethOutside::TotalsOf(hero);
  hero.Stats.push_back({StatsGroup::Ap, share * (now.GetStat(StatsGroup::ApRoot) + now.GetStat(StatsGroup::Ap))});
  hero.Stats.push_back({StatsGroup::MaxHp, share * now.GetStat(StatsGroup::MaxHp)});
}

}  // namespace game
