// Colour rules, edges, light and atlases on drawings of a few pixels.
#include <gtest/gtest.h>

#include <set>
#include <sstream>

#include "tools/art/atlas.h"
#include "tools/art/pixels.h"

using namespace art;
using engine::parseColour;

namespace {

// Checks the drawing tools on pictures small enough to work out by hand. Most tests fill a square
// with block(), run one operation on it and look at single pixels; the colour rules are tried on
// plain colours instead. The atlas test reads back the text list that comes with the page and
// compares it with the sprites and with the pixels.
constexpr Pixel red{0, 0, 255, 255};

// Pixels outside the box keep the picture's initial value, which the tests take as empty. The box
// has to lie within the picture.
Picture block(int size, Box where, Pixel colour = red) {
  Picture picture(size, size);
  for (int y = where.y; y < where.y + where.height; ++y)
    for (int x = where.x; x < where.x + where.width; ++x) picture.at(x, y) = colour;
  return picture;
}

}  // namespace

TEST(DuskColours, StayInTheBandOfTheCrowdWhateverTheIcon) {
  const Grade foe = findGrade("foe");
  // Counts through nine steps of each channel, from 0 to 1 in eighths. For i = 100 the remainders
  // are 1, 2 and 1, so the colour is 0.125, 0.25, 0.125.
  for (int i = 0; i < 9 * 9 * 9; ++i) {
    const engine::Colour icon{float(i % 9) / 8, float(i / 9 % 9) / 8, float(i / 81) / 8, 1};
    const Lab graded = toLab(foe(icon)), own = toLab(icon);
    EXPECT_GE(graded.l, 0.33f);
    EXPECT_LE(graded.l, 0.75f);
    EXPECT_LE(graded.chroma(), 0.088f);
    // Black should come out near 0.9 * 0.33 + 0.05 = 0.347 and white near 0.9 * 0.75 + 0.05 =
    // 0.725, so the order of lightness stays within the narrower band.
    EXPECT_NEAR(graded.l, 0.9f * (0.33f + 0.42f * own.l) + 0.05f, 0.02f) << "light icons stay the lighter ones";
  }
}

TEST(DuskColours, KeepTheHue) {
  const struct {
    const char* icon;
    bool warm;
  } cases[] = {{"#F8312F", true}, {"#00A6ED", false}};
  for (const auto& c : cases) {
    const engine::Colour graded = findGrade("foe")(*parseColour(c.icon));
    EXPECT_EQ(graded.r > graded.b, c.warm) << c.icon;
  }
}

TEST(Edges, FollowTheSilhouetteAndLieBelowIt) {
  Picture picture = block(40, {15, 15, 10, 10});
  // Both widths count from the drawing and aren't added up. The block starts at x = 15, so x = 13
  // is two pixels away and white, x = 11 is four away and black, and x = 8 is seven away and
  // empty. The corner (11, 11) is about 5.7 away, so it stays empty too.
  const Edge edges[] = {{*parseColour("#FFFFFF"), 3}, {*parseColour("#000000"), 5}};
  grow(picture, edges);
  const Pixel white{255, 255, 255, 255}, black{0, 0, 0, 255}, none{};
  const struct {
    const char* what;
    int x, y;
    Pixel expected;
  } cases[] = {{"the drawing", 20, 20, red},  {"its last pixel", 15, 20, red}, {"inner edge", 13, 20, white},
               {"outer edge", 11, 20, black}, {"beyond", 8, 20, none},         {"a corner is round", 11, 11, none}};
  for (const auto& c : cases) EXPECT_EQ(picture.at(c.x, c.y), c.expected) << c.what;
}

TEST(Light, AddsToWhatLiesBelowAndHidesNothing) {
  Picture below = block(4, {0, 0, 4, 4}, {40, 50, 60, 255}), glow = block(4, {0, 0, 4, 4}, {10, 20, 250, 255});
  shine(glow);
  lay(glow, below);
  // Each channel is a sum: 40 + 10, 50 + 20, and 60 + 250, which stops at 255.
  EXPECT_EQ(below.at(1, 1), (Pixel{50, 70, 255, 255}));
}

TEST(Bands, AreMeasuredWithoutTheLastTenthOnEitherSide) {
  Picture picture(100, 1);
  // Five black pixels in a hundred are fewer than the tenth left out, so both ends of the band are
  // the grey's lightness of about 0.6.
  for (int x = 0; x < 100; ++x) picture.at(x, 0) = x < 5 ? Pixel{0, 0, 0, 255} : Pixel{128, 128, 128, 255};
  const Band band = measure(picture);
  EXPECT_NEAR(band.darkest, 0.6f, 0.01f);
  EXPECT_NEAR(band.lightest, 0.6f, 0.01f);
  EXPECT_LT(band.chroma, 0.001f);
}

TEST(Atlases, KeepSpritesApartAndTellWhereTheyWere) {
  std::vector<Sprite> sprites;
  for (int i = 0; i < 30; ++i)
    sprites.push_back({"icon" + std::to_string(i), block(20 + i, {3, 5, 10 + i % 7, 6 + i % 5}), {}});
  // The one sprite with a border, and with no empty margin to trim.
  sprites.push_back({"frame", block(24, {0, 0, 24, 24}), {8, 8, 8, 8}});
  const Atlas atlas = pack(sprites);

  std::istringstream list(atlas.list);
  int width, height;
  // The list begins with the size of the page; then comes one entry for each sprite, in the order
  // they were given.
  list >> width >> height;
  EXPECT_EQ(width, atlas.page.width);
  EXPECT_EQ(height, atlas.page.height);
  std::set<std::pair<int, int>> taken;
  for (const Sprite& sprite : sprites) {
    std::string name;
    int x, y, w, h, left, top, wide, high, border[4];
    float pivot[2];
    list >> name >> x >> y >> w >> h >> left >> top >> wide >> high;
    for (int& b : border) list >> b;
    list >> pivot[0] >> pivot[1];
    SCOPED_TRACE(name);
    ASSERT_EQ(name, sprite.name);
    EXPECT_EQ(wide, sprite.picture.width);
    const bool sliced = name == "frame";
    // Empty margins are cut off, and the list tells how much was cut at the left and top. The
    // blocks began at 3 and 5, the frame at 0.
    EXPECT_EQ(left, sliced ? 0 : 3);
    EXPECT_EQ(top, sliced ? 0 : 5);
    EXPECT_EQ(atlas.page.at(x, y), red);
    EXPECT_EQ(atlas.page.at(x + w - 1, y + h - 1), red);
    EXPECT_EQ(atlas.page.at(x - 1, y), sliced ? red : Pixel{}) << "only a nine-slice repeats its border";
    // Each sprite claims its rectangle and two pixels around it. If a pixel is claimed twice, the
    // insertion fails.
    for (int row = y - 2; row < y + h + 2; ++row)
      for (int column = x - 2; column < x + w + 2; ++column)
        EXPECT_TRUE(taken.insert({column, row}).second) << "two sprites closer than four pixels";
  }
}
