// What a renderer gets: what is shown in which order, how dim and how clipped, and what has changed.
#include "engine/ui/showing.h"

#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/base/files.h"
#include "engine/scene/template.h"
#include "engine/ui/pointer.h"
#include "tests/engine/ui/screen.h"

using namespace engine;

namespace {

struct Spark : Component, Visual {  // like a particle effect, which may have an order of its own
  std::optional<Level> own;
  std::optional<Level> ownLevel() const override { return own; }
};

// Names what is shown from back to front, followed by its opacity in percent where that is not
// 100, as in "a:50".
std::string shown() {
  std::string names;
  for (const Showing::Item& item : showing().items) {
    names += (names.empty() ? "" : " ") + item.component->object().name;
    // The scope gives the opacity of all groups above the item together.
    const long percent = std::lround(showing().alpha(item.scope) * 100);
    if (percent != 100) names += ":" + std::to_string(percent);
  }
  return names;
}

// An image on an object of its own, which gives the tests a name to look for.
Object& makeImage(const char* name, Object& parent) {
  Object& made = create(name, &parent);
  made.add<Image>();
  return made;
}

}  // namespace

TEST(Canvases, ShowWhatLiesOnThemFromTheBackToTheFront) {
  onScreen({1080, 1920}, [] {
    Object& holder = create("holder");  // no part of the UI itself
    Object& top = makeCanvas("top", 5);
    Object& low = makeCanvas("low");
    // The canvas becomes the child of an object outside the UI, so later steps can switch it off
    // or destroy it through its parent.
    top.setParent(&holder);
    Object& a = makeImage("a", low);
    makeImage("a1", a);
    Object& b = makeImage("b", low);
    makeImage("t", top);
    Object& inner = makeCanvas("inner", 3);
    inner.setParent(&a);
    makeImage("i", inner);
    Object& spark = create("spark");
    Spark& effect = spark.add<Spark>();
    spark.setParent(&b);
    // The steps build on each other. First the canvas of order 0 comes with all its tree, then
    // "inner" with 3, though it lies below "a", then "top" with 5.
    const struct {
      const char* what;
      std::function<void()> happens;
      const char* expected;
    } cases[] = {
        {"layers, orders, then the tree", [] {}, "a a1 b spark i t"},
        {"a canvas without an order of its own", [&] { inner.get<Canvas>()->ownOrder = false; }, "a a1 i b spark t"},
        {"an effect with one",
         [&] {
           // The level is a plain field of the test, so the change has to be announced for the
           // items to be sorted again.
           effect.own = {{"UI", 0}}, reordered();
         },
         "a a1 i b t spark"},
        {"another order of siblings", [&] { b.setSibling(0); }, "b a a1 i t spark"},
        {"groups dim all below", [&] { low.add<Group>().alpha = 0.5f, inner.add<Group>().alpha = 0.5f; },
         "b:50 a:50 a1:50 i:25 t spark:50"},
        {"sleepers and the switched off are left out",
         [&] { inner.setActive(false), b.get<Image>()->setEnabled(false); }, "a:50 a1:50 t spark:50"},
        {"so are the destroyed", [&] { destroy(a); }, "t spark:50"},
        {"a whole canvas with what holds it", [&] { holder.setActive(false); }, "spark:50"},
        {"and back", [&] { holder.setActive(true); }, "t spark:50"},
        {"or for good", [&] { destroy(holder); }, "spark:50"},
    };
    for (const auto& c : cases) {
      c.happens();
      EXPECT_EQ(shown(), c.expected) << c.what;
    }
  });
}

TEST(Canvases, KnowWhatHasChanged) {
  onScreen({1080, 1920}, [] {
    Object& canvas = makeCanvas();
    Image& still = *makeImage("still", canvas).get<Image>();
    Object& holder = create("holder", &canvas);
    Image& moving = *makeImage("moving", holder).get<Image>();
    // Compares the numbers of the last change of looks and of the last move with an earlier state
    // of the common counter, so the two can be told apart.
    const auto changed = [&](const Image& one, uint64_t since) {
      return std::string(one.lastChange() > since ? "looks " : "") +
             (one.object().rect()->lastMove() > since ? "moves" : "");
    };
    const struct {
      const char* what;
      std::function<void()> happens;
      const char *still, *moving;
    } cases[] = {
        {"nothing", [] {}, "", ""},
        {"a colour",
         [&] {
           still.colour = {1, 0, 0, 1};
         },
         "looks ", ""},
        {"the same again",
         [&] {
           still.colour = {1, 0, 0, 1};
         },
         "", ""},
        {"a parent moves", [&] { holder.rect()->setAnchoredX(5); }, "", "moves"},
        {"the fill", [&] { moving.fill = 0.5f; }, "", "looks "},
    };
    for (const auto& c : cases) {
      // The places are read before the counter is, so that only what the case itself does can come
      // after it.
      still.object().rect()->corners(), moving.object().rect()->corners();  // as a renderer does
      const uint64_t before = changes.last;
      c.happens();
      EXPECT_EQ(changed(still, before), c.still) << c.what;
      EXPECT_EQ(changed(moving, before), c.moving) << c.what;
    }
  });
}

TEST(Canvases, HideStandInsWithAllBelow) {
  setContentFolder("tests/engine/scene/content");
  onScreen({1080, 1920}, [] {
    Object& panel = instantiate(*load<Template>("UI/Unfinished"), &makeCanvas());
    Object& lent = *panel.find("Weapons");
    // The object counts as active although neither it nor what is put below it is shown or hit.
    EXPECT_TRUE(lent.active());
    Object& row = instantiate(*load<Template>("UI/Common/Button/Wide"), &lent);
    // It has no size either, only a place in the middle.
    EXPECT_EQ(place(&lent), "540 960 0 0");
    EXPECT_EQ(shown(), "");
    EXPECT_EQ(hit({540, 960}), nullptr);
    // Moving the row out is enough to make it touchable, so it was hidden by its parent and not by
    // a state of its own.
    row.setParent(&panel);
    EXPECT_EQ(hit({540, 960}), &row);
  });
}

TEST(Images, ShowASpriteAPictureOrAPlainRectangle) {
  setContentFolder("tests/engine/scene/content");
  onScreen({1080, 1920}, [] {
    Image& image = *makeImage("image", makeCanvas()).get<Image>();
    image.setSprite("uicommon", "Cell_01");
    EXPECT_EQ(image.picture().size(), vec2(100, 100)) << "margins included";
    EXPECT_TRUE(hasSprite("uicommon", "Panel_01"));
    EXPECT_FALSE(hasSprite("uicommon", "Panel_02"));
    image.setSprite("uicommon", "Panel_02");
    // A name that is not there empties the image instead of leaving the sprite it had.
    EXPECT_FALSE(image.picture());

    const std::string picture = *readFile(contentFolder() / "half-red.png");
    EXPECT_TRUE(image.setPicture(picture));
    EXPECT_EQ(image.picture().size(), vec2(2, 1));
    EXPECT_EQ(image.picture().pixels->colours(), (std::vector<uint32_t>{0x80000080, 0xff00ff00}));
    // Data cut off after 50 bytes is refused and, unlike an unknown sprite, leaves the last
    // picture in place: the copy made next still has one of 2 by 1.
    EXPECT_FALSE(image.setPicture(picture.substr(0, 50))) << "damaged";
    EXPECT_EQ(copy(image.object()).get<Image>()->picture().size(), vec2(2, 1));
  });
}
