// Where objects stand, and how they are found.
#include "engine/scene/object.h"

#include <gtest/gtest.h>

#include "engine/ui/rect.h"

using namespace engine;

namespace {

struct Tree : testing::Test {
  // findFirst searches without a root, so objects left standing would be found by the next test.
  ~Tree() override { destroyAll(); }
};

// Whole hundredths leave out the float error of a quarter turn and print a tiny negative as 0, not
// -0.
std::string hundredths(vec3 at) {
  const auto number = [](float value) { return std::to_string(int(std::lround(value * 100))); };
  return number(at.x) + " " + number(at.y) + " " + number(at.z);
}

}  // namespace

TEST_F(Tree, PlacesChildrenInTheAxesOfTheirParents) {
  Object& outer = create("outer");
  Object& inner = create("inner", &outer);
  Object& leaf = create("leaf", &inner);
  leaf.setPosition({1, 0, 0});
  EXPECT_EQ(hundredths(leaf.worldPosition()), "100 0 0");
  outer.setPosition({10, 0, 0});
  outer.setEuler({0, 0, 90});
  inner.setScale({2, 2, 2});
  // Inner doubles the leaf's 1 0 0 to 2 0 0, outer turns that to 0 2 0 and moves it by 10.
  EXPECT_EQ(hundredths(leaf.worldPosition()), "1000 200 0");
  EXPECT_EQ(hundredths(leaf.toLocal({10, 4, 0})), "100 0 0");
  // Taken back through the same steps: less 10 gives 0 6 2, turned back 6 0 2, halved 3 0 1.
  leaf.setWorldPosition({10, 6, 2});
  EXPECT_EQ(hundredths(leaf.position()), "300 0 100");

  leaf.setParent(nullptr, Keep::World);
  EXPECT_EQ(hundredths(leaf.position()), "1000 600 200");
  EXPECT_EQ(hundredths(leaf.scale()), "200 200 200");
  EXPECT_EQ(hundredths(leaf.toWorld({1, 0, 0})), "1000 800 200") << "still turned";
  leaf.setParent(&inner);
  EXPECT_EQ(hundredths(leaf.position()), "1000 600 200") << "keeps its local place";

  inner.setScale(vec3(0));
  EXPECT_EQ(hundredths(inner.toLocal({5, 5, 5})), "0 0 0") << "and no infinity";
  // Outer holds inner and inner holds leaf, so this would close a loop; it is refused and outer
  // stays a root.
  outer.setParent(&leaf);
  EXPECT_EQ(outer.parent(), nullptr) << "never below itself";
}

TEST_F(Tree, IsSearchedDepthFirst) {
  Object& top = create("top");
  Object& a = create("a", &top);
  Object& b = create("b", &top);
  Object& inA = create("x", &a);
  b.add<Rect>();
  create("x", &b);
  Rect& deep = inA.add<Rect>();
  EXPECT_EQ(top.find("a/x"), &inA);
  EXPECT_EQ(top.find(""), &top);
  EXPECT_EQ(top.find("a/y"), nullptr);
  EXPECT_EQ(top.below<Rect>(), &deep);
  EXPECT_EQ(top.allBelow<Rect>().size(), 3u) << "what is made below a rectangle has one, too";
  EXPECT_EQ(findFirst<Rect>(), b.get<Rect>());
  a.setActive(false);
  // The x below a is passed over as well, though only its parent was switched off.
  EXPECT_EQ(top.below<Rect>(false), b.get<Rect>());

  b.setSibling(0);
  EXPECT_EQ(a.sibling(), 1);
  a.setSibling(-3);
  EXPECT_EQ(&top.child(0), &a);
  destroyChildren(top);
  EXPECT_EQ(top.childCount(), 0);
}
