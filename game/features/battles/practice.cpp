#include "game/features/battles/practice.h"

#include <algorithm>

#include "game/data/equipment/player_attributes.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"

namespace game {

int practiceIn(int chapter) {
  constexpr int Usual = 2, EachDefeat = 6, Most = 30;
  MissionInfoData& progress = VekGame::User()->MissionInfo;
  if (chapter != progress.GetCurChapter()) return 0;
  return std::clamp((progress.ChapterLoseCount - Usual) * EachDefeat, 0, Most);
}

void addPractice(PlayerAttributes& hero, int chapter) {
  const float share = float(practiceIn(chapter)) / 100;
  if (share == 0) return;
  const StatsGroup now = VornethOutside::TotalsOf(hero);
  hero.Stats.push_back({StatsGroup::Ap, share * (now.GetStat(StatsGroup::ApRoot) + now.GetStat(StatsGroup::Ap))});
  hero.Stats.push_back({StatsGroup::MaxHp, share * now.GetStat(StatsGroup::MaxHp)});
}

}  // namespace game
