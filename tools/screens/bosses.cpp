// Films the entrance and the fall of each boss in a battle; tools/screens/bosses makes sheets of the pictures:
//
//   film 12     saves 12-1-comes-001.png, 12-1-falls-001.png …, 20 a second
//
// Just before each moment it triggers everything that might cover the boss: a card, a present, and dew for the next
// level.
#include <fmt/format.h>

#include "engine/app/frame.h"
#include "engine/app/script.h"
#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/cheat_flags.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/ui/battle/running_battle.h"

namespace game {

namespace {

Routine film(std::string name) {
  constexpr float fight = 6, rest = 5;  // seconds
  const auto act = [](const std::string& line) { return done(engine::start(readLine(line)())); };
  const auto isHere = [] { return runningBattle().bosses->GetBossHpInfo().has_value(); };
  BattleManager::Cheats()->IsSafe = true;  // a battle that is lost would never show the next boss
  for (int boss = 1; runningBattle().waves->SkipToBoss(); ++boss) {
    co_await until(isHere);
    for (const char* line : {"choice", "present 151"}) co_await act(line);
    co_await act(fmt::format("strip {}-{}-comes 4.5", name, boss));
    co_await realSeconds(fight);
    for (const char* line : {"choice", "present 151", "weaken"}) co_await act(line);
    co_await until([=] { return !isHere(); });
    co_await act(fmt::format("strip {}-{}-falls 4.5", name, boss));
    co_await realSeconds(rest);
  }
}

AT_START(word("film", film));

}  // namespace
}  // namespace game
