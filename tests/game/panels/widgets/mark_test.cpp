// Menus without mouse and thumb: keys and gamepads get to every button, and press it.
#include "game/panels/widgets/mark.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/app/script.h"
#include "game/battle/skills/choice_queue.h"
#include "tests/game/panels/played.h"
#include "tests/game/ui/battle/battle_played.h"

using namespace game;

namespace {

size_t buttons;       // on the screen
std::string missing;  // what can't be reached from another one

std::set<size_t> reachedFrom(size_t start, const std::vector<Target>& all) {  // step by step
  std::set<size_t> reached{start};
  for (std::vector<size_t> next{start}; !next.empty();) {
    const Target& from = all[next.back()];
    next.pop_back();
    for (const vec2 way : {vec2(1, 0), vec2(-1, 0), vec2(0, 1), vec2(0, -1)}) {
      const Target* to = nextTarget(all, from, way);
      if (to && reached.insert(size_t(to - all.data())).second) next.push_back(size_t(to - all.data()));
    }
  }
  return reached;
}

Routine reach() {
  const std::vector<Target> all = targets();
  buttons = all.size();
  for (size_t from = 0; from < all.size(); ++from) {
    const std::set<size_t> reached = reachedFrom(from, all);
    for (size_t to = 0; to < all.size(); ++to) {
      if (!reached.contains(to)) missing += all[from].what->object().name + " > " + all[to].what->object().name + "\n";
    }
  }
  co_return;
}
AT_START(word("reach", reach));

}  // namespace

TEST(TheMark, ReachesEveryButtonOfAScreenFromAnyOther) {
  const struct {
    const char* leadsThere;
    size_t buttons;  // at least
  } cases[] = {{"", 8},
               {"open SettingUIPanel\nwait 1\n", 9},
               {"open LanguageUIPanel\nwait 1\n", 16},
               {"open ReviseNameUIPanel\nwait 1\n", 2},
               {"open MissionSelectUIPanel\nwait 1\n", 1},
               {"battle 1\nuntil InGameBattle\nwait 2\nchoice\nuntil InGameSkillLearn\nwait 1\n", 3},
               {"battle 1\nuntil InGameBattle\nwait 2\nkey pad-start\nwait 1\n", 4},
               {"battle 1\nuntil InGameBattle\nwait 2\nfinish won\nuntil InGameGameOver\nwait 5\n", 2}};
  for (const auto& c : cases) {
    buttons = 0;
    missing.clear();
    played("wait 1\n" + std::string(c.leadsThere) + "reach\n");
    EXPECT_GE(buttons, c.buttons) << c.leadsThere;
    EXPECT_EQ(missing, "") << c.leadsThere;
  }
}

TEST(TheMark, ComesWithTheFirstKeyAndPressesLikeAThumb) {
  const struct {
    const char *keys, *battle;
  } cases[] = {{"key enter\nwait 1\n", "levels 1, gold 0, paused\n0\n"},
               {"key left\nwait 0.1\nkey left\nwait 0.1\nkey enter\nwait 1\n", "levels 2, gold 0\n0\n"}};
  for (const auto& c : cases) {
    EXPECT_EQ(playedInBattle("until InGameSkillLearn 5\nwait 0.5\n" + std::string(c.keys) + "tell\n",
                             [](Battle& battle) { battle.choices->QueueLevelUpChoice(); }),
              c.battle)
        << c.keys;
  }
}
