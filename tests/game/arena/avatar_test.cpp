// How the hero dresses and moves.
#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/base/files.h"
#include "engine/scene/template.h"
#include "game/arena/avatar_player.h"

using namespace game;

TEST(Hero, StrikesWhileHeRunsAndLiesDownWhole) {
  setContentFolder("build/content");
  auto& avatar = *instantiate(*load<Template>("Game/Hero/Avatar")).get<AvatarPlayer>();
  auto& skeleton = *avatar.object().get<Skeleton>();
  // Frames are counted at 60 a second, so play(0.5f) runs 30 of them.
  const auto play = [](float seconds) {
    for (int i = 0; i < int(seconds * 60); ++i) gameFrame();
  };
  int struck = 0;
  const auto count = Delegate<>::with({}, [&] { ++struck; });

  avatar.SetMoving(true);
  avatar.SetSkin(101, true, false);
  avatar.PlayAttack(count);
  // Kept to tell this very stroke from a later one: standing still must leave the same entry on
  // track 1, while half a second later another has to be there. The callback belongs to the first
  // stroke alone, so it counts 1 although the arms go on swinging.
  const Entry* stroke = skeleton.current(1);
  avatar.SetMoving(false);
  EXPECT_EQ(skeleton.current(1), stroke) << "the feet don't break it off";
  play(0.5f);
  EXPECT_EQ(struck, 1);
  ASSERT_TRUE(skeleton.current(1));
  EXPECT_NE(skeleton.current(1), stroke) << "then the arms swing again";

  // Begun only to be cut short by the fall.
  avatar.PlayAttack();
  avatar.PlayDead();
  EXPECT_FALSE(skeleton.current(1));
  EXPECT_FALSE(skeleton.current(2));
  EXPECT_TRUE(avatar.GetWeaponHolder(0));
  EXPECT_FALSE(avatar.GetWeaponHolder(9));

  avatar.PlayRevive();
  avatar.SetMoving(true);
  EXPECT_TRUE(skeleton.current(1)) << "the last stroke before the fall doesn't hold the arms";
  destroyAll();
}
