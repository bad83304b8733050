// Graphics that are greyed out for a while.
#include "game/spare/gray_color.h"

#include <gtest/gtest.h>

#include "tests/engine/ui/screen.h"

using namespace game;

TEST(GreyEffects, LastAsLongAsTheyAreEnabled) {
  onScreen({1080, 1920}, [] {
    Object& parent = create("parent", &makeCanvas());
    Object& child = create("child", &parent);
    const Image &image = parent.add<Image>(), &inner = child.add<Image>();
    child.get<Image>()->colour = Colour{1, 0, 0};
    // Inactive and red, to show that the effect reaches hidden children and keeps their colour.
    child.setActive(false);
    const auto grey = [](const Image& of) { return of.material() && of.material()->way->name == "grey"; };

    GrayColor& one = parent.add<GrayColor>();
    EXPECT_TRUE(grey(image));
    // GrayColor works on the image of its own object only; GrayChildColor below covers that one
    // and those beneath it.
    EXPECT_FALSE(grey(inner));
    // Disabling the effect takes the material off again. It must be gone before the second effect
    // is added, or the next check would prove nothing.
    one.setEnabled(false);
    EXPECT_FALSE(image.material());

    GrayChildColor& all = parent.add<GrayChildColor>();
    EXPECT_TRUE(grey(image));
    EXPECT_TRUE(grey(inner)) << "inactive ones, too";
    // The image's own colour is handed to the grey material.
    EXPECT_EQ(std::get<Colour>(inner.get("_Color")), (Colour{1, 0, 0}));
    all.setEnabled(false);
    EXPECT_FALSE(inner.material());
  });
}
