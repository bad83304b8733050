/*
 * Checks the helpers that move objects about in the tree and those that reorder lists. A label is
 * hung under a button in a panel, and this chain then serves the questions about parents,
 * components and layers. The objects live in a shared scene, so they are destroyed at the end.
 */
#include "game/framework/game_tools.h"

#include <gtest/gtest.h>

#include "engine/ui/rect.h"

using namespace game;

TEST(GameTools, ParentCleanlyAndFindTheWayUp) {
  Object &panel = create("Panel"), &button = create("Button", &panel), &label = create("Label");
  Rect& rect = label.add<Rect>();
  label.setPosition({5, 6, 7});
  label.setEuler({0, 0, 90});
  GameTools::SetParentByScale(label, nullptr, vec3(3));
  EXPECT_EQ(label.scale(), vec3(1));
  GameTools::SetParentByScale(label, &button, vec3(3));
  EXPECT_EQ(label.scale(), vec3(3));
  // This also undoes the position and the quarter turn given to the label above.
  GameTools::SetParentNormal(label, button);
  EXPECT_EQ(label.scale(), vec3(1));
  EXPECT_EQ(label.rotation(), quat(1, 0, 0, 0));
  EXPECT_EQ(rect.anchored(), vec2(0, 0));

  EXPECT_EQ(GameTools::DebugParent(label), "parent : Label->Button->Panel");
  EXPECT_EQ(GameTools::GetFirstParent(label), &panel);
  EXPECT_EQ(GameTools::GetFirstParent(panel), nullptr);
  EXPECT_EQ(GameTools::GetComponentsInChildren<Rect>(panel), std::vector{&rect});

  // The panel has no Rect, and the call must cope with that.
  GameTools::SetLeft(panel);
  GameTools::SetTop(label);
  EXPECT_EQ(rect.anchorMin(), vec2(0.5f, 1));
  GameTools::ChangeChildLayerDifferent(panel, 4);
  EXPECT_EQ(label.layer, 4);
  destroyAll();
}

TEST(GameTools, SortAndMixLists) {
  std::vector<int> list{1, 2, 3};
  // The answer 1 for every pair is no valid order for std::sort, yet Sort must turn the list
  // round.
  GameTools::Sort(list, [](int, int) { return 1; });
  EXPECT_EQ(GameTools::Debug(list), "int 3,2,1");
  GameTools::Sort(list, [](int a, int b) { return a - b; });
  EXPECT_EQ(list, (std::vector{1, 2, 3}));
  GameTools::RandomSort(list);
  EXPECT_TRUE(std::is_permutation(list.begin(), list.end(), std::vector{1, 2, 3}.begin()));
}
