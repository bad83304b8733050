// Watching changes nothing: a battle goes the same way with the whole arena drawn and without any picture.
#include "game/arena/battle_scene.h"

#include <gtest/gtest.h>

#include <bit>

#include "engine/app/frame.h"
#include "engine/base/files.h"
#include "engine/base/random.h"
#include "engine/render/camera.h"
#include "engine/render/picture.h"
#include "engine/scene/object.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/chapter_plan.h"
#include "game/battle/core/player_state.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/item_components.h"

using namespace game;

namespace {

// Folds the state of the battle into one number: kills, the hero, monsters, bullets, items and the
// random generator. Two runs agree only if they also visit their entities in the same order.
uint64_t digest(Battle& battle) {
  uint64_t sum = uint64_t(battle.killCount);
  const auto add = [&sum](float value) {
    // Rotating before the XOR makes the order of values count, and taking the bits of the float
    // lets even the smallest rounding difference show.
    sum = (std::rotl(sum, 5) ^ std::bit_cast<uint32_t>(value)) * 0x9E3779B97F4A7C15;
  };
  const auto stand = [add](vec2 at) { add(at.x), add(at.y); };
  stand(battle.player->Position);
  add(battle.player->Hp);
  battle.world.each<Translation, CHp>(
      [&](Translation& place, CHp& health) { stand(place.Value), add(float(health.Value)); });
  battle.world.each<CBulletTransformData>([&](CBulletTransformData& place) { stand(place.Position); });
  battle.itemWorld.each<CItemMoveData>([&](CItemMoveData& place) { stand(place.Position); });
  // Draws from a copy, so that taking a digest doesn't move the shared generator on. The draw
  // reveals a run that has used up more or fewer random numbers, even before anything on the field
  // differs.
  Random next = chance();
  add(next.range(0, 1));
  return sum;
}

template <class View>
struct FirstCard : View {  // always takes the first card
  Battle* battle = nullptr;
  // The battle is stored before View::Enter runs, so the overrides below can rely on it from then
  // on.
  void Enter(Battle& begun) override { View::Enter(*(battle = &begun)); }
  void OpenSkillChoice() override { battle->skills->LearnSkill(battle->skills->GetLevelUpLearnableSkills(3).front()); }
  void OpenLottery(const LotteryPanelData& present) override { battle->skills->TakePresent(present); }
};

struct Course {
  std::vector<uint64_t> seconds;  // a digest of each
  int came = 0, fell = 0;         // bosses
  std::string around;             // the picture in the margins of a window
};

template <class View>
Course fought() {
  constexpr int length = 130, chapter = 2, wave = 3;  // length in seconds; the wave before a boss
  // The generator is shared by both runs. Without a fresh seed the second would go on where the
  // first stopped.
  chance() = Random(5);
  GameStartData start{.missionId = chapter, .playerAttributes = plannedHero(3, 5)};
  start.resume.Counters.WaveIndex = wave;
  FirstCard<View> view;
  Battle battle(start, view);
  battle.player->SetInvincible(1e9f);
  battle.StartBattle();
  Course course;
  for (bool wasThere = false; int(course.seconds.size()) < length;) {
    gameFrame();
    battle.Update(now().dt);
    const bool isThere = battle.bosses->GetBossHpInfo().has_value();
    // Counts changes, not frames: a boss comes when there was none a frame ago, and falls when
    // there was one.
    course.came += isThere && !wasThere, course.fell += wasThere && !isThere;
    wasThere = isThere;
    // The first digest is due at 0 s, the next at 1 s, and the last of the 130 at 129 s. The
    // picture comes first, so that anything it changed in the battle gets into the digest.
    if (battle.time() >= double(course.seconds.size())) onPicture(), course.seconds.push_back(digest(battle));
  }
  if (camera()) course.around = camera()->around;
  return course;
}

}  // namespace

TEST(Battles, GoTheSameWayWhoeverLooksOn) {
  setContentFolder("build/content");
  const Course unseen = fought<BattleView>(), seen = fought<BattleScene>();
  destroyAll();
  EXPECT_EQ(unseen.came, 1);
  EXPECT_EQ(unseen.fell, 1);
  EXPECT_EQ(seen.around, "Game/Map/Around_2") << "as the second chapter's ground";
  const auto [one, other] = std::ranges::mismatch(unseen.seconds, seen.seconds);
  EXPECT_EQ(one, unseen.seconds.end()) << "they part after " << one - unseen.seconds.begin() << " s";
}
