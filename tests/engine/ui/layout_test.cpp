// Groups: where they put their children, and when they do it again.
#include "engine/ui/layout.h"

#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/base/files.h"
#include "engine/scene/template.h"
#include "engine/ui/graphic.h"
#include "tests/engine/ui/screen.h"

using namespace engine;

namespace {

// Places of all children, as left, top, width and height in their parent.
std::string children(const Object& object) {
  // Inactive children and those a group ignores are listed too, so the tests also see that these
  // stay where they were.
  std::string all;
  const vec4 in = object.rect()->area();
  for (int i = 0; i < object.childCount(); ++i) {
    const Rect& child = *object.child(i).rect();
    // An area holds left, bottom, width and height as seen from the pivot, so the position of the
    // child plus the start of its area is its lower left corner in the parent.
    const vec2 corner = vec2(object.child(i).position()) + vec2(child.area()), size{child.area().z, child.area().w};
    // Heights grow upwards here, but the text counts from the top: the upper edge of the parent,
    // in.y + in.w, less the upper edge of the child. Scale and rotation play no part.
    const float values[] = {corner.x - in.x, in.y + in.w - corner.y - size.y, size.x, size.y};
    for (const float value : values) all += std::to_string(std::lround(value)) + " ";
    all += "| ";
  }
  return all;
}

Object& build(const std::string& inside) {
  // The process number keeps test runs that go on at the same time from overwriting each other's
  // file.
  const auto file = std::filesystem::temp_directory_path() / ("group-" + std::to_string(::getpid()) + ".xml");
  writeFile(file, "<layout><node name='Group' size='300 400'>" + inside + "</node></layout>");
  const Template layout(file);
  std::filesystem::remove(file);
  // The message is put together only if the check fails, so front() is not called on an empty
  // list.
  EXPECT_TRUE(layout.faults().empty()) << layout.faults().front();
  Object& made = instantiate(layout, &makeCanvas());
  // The groups place their children during a frame, so the result can be measured only after one.
  gameFrame();
  return made;
}

const std::string Two = "<node name='A' size='100 50'/><node name='B' size='60 80'/>";

}  // namespace

TEST(Groups, PlaceTheirChildren) {
  // The group is 300 wide and 400 high. In the middle: 100 + 20 + 60 = 180 leaves 120, so the row
  // starts at 60. With shares: 50 + 100 are preferred, the other 150 go 1 to 2, which makes 100
  // and 200. Less than preferred: 300 + 200 do not fit, and the least sizes, 100 and 200, just
  // fill the row. In the grid, two columns and a gap take 210, so 45 stay free on either side.
  const struct {
    const char* what;
    // Halves are rounded away from zero: the ignored child of 9 by 9 lies at 145.5 and 195.5,
    // which reads 146 and 196.
    std::string inside, expected;
  } cases[] = {
      {"a row", "<row/>" + Two, "0 0 100 50 | 100 0 60 80 | "},
      {"a column with room around", "<column spacing='10' padding='5 0 7 0'/>" + Two, "5 7 100 50 | 5 67 60 80 | "},
      {"in the middle", "<row align='center' spacing='20'/>" + Two, "60 175 100 50 | 180 160 60 80 | "},
      {"at the bottom right", "<column align='bottom-right'/>" + Two, "200 270 100 50 | 240 320 60 80 | "},
      {"inactive and ignored ones take no place",
       "<row/><node name='X' active='no'/><node name='Y' size='9 9'><element ignore='yes'/></node>" + Two,
       "100 150 100 100 | 146 196 9 9 | 0 0 100 50 | 100 0 60 80 | "},
      {"as wide as the column", "<column/><node name='A' at='0 1 1 1' size='-20 50'/>", "10 0 280 50 | "},
      {"what they prefer and a share of the rest",
       "<row stretch='width'/><node name='A'><element preferred='50 40' flexible='1 0'/></node>"
       "<node name='B'><element preferred='100 900' flexible='2 -1'/></node>",
       "0 0 100 100 | 100 0 200 100 | "},
      {"as high as they prefer, but not higher than the row",
       "<row stretch='height'/><node name='A'><element preferred='50 40' flexible='1 0'/></node>"
       "<node name='B'><element preferred='100 900' flexible='2 -1'/></node>",
       "0 0 100 40 | 100 0 100 400 | "},
      {"less than they prefer",
       "<row stretch='width'/><node name='A'><element preferred='300 0' least='100 0'/></node>"
       "<node name='B'><element preferred='200 0' least='200 0'/></node>",
       "0 0 100 100 | 100 0 200 100 | "},
      {"a grid", "<grid cell='100 30' spacing='10 5' columns='2' align='top'/>" + Two + "<node name='C'/>",
       "45 0 100 30 | 155 0 100 30 | 45 35 100 30 | "},
      {"a grid of as many columns as fit", "<grid cell='140 30'/>" + Two + "<node name='C'/>",
       "0 0 140 30 | 140 0 140 30 | 0 30 140 30 | "},
      {"groups in groups follow their content",
       "<column/><node name='In'><row spacing='4'/><fit width='yes' height='yes'/>" + Two + "</node><node name='C'/>",
       "0 0 164 80 | 0 80 100 100 | "},
  };
  setContentFolder("tests/engine/scene/content");
  for (const auto& c : cases) {
    onScreen({1080, 1920}, [&] { EXPECT_EQ(children(build(c.inside)), c.expected) << c.what; });
  }
}

TEST(Groups, AreLaidOutAgainAfterAnyChange) {
  onScreen({1080, 1920}, [] {
    Object& group = build("<row align='top-right'/>" + Two);
    Object& a = group.child(0);
    // The steps build on each other. The row is aligned to the right, so its start is the width of
    // the group less that of the children: 300 - 160 = 140, then 300 - 170 = 130 once a child has
    // grown.
    const struct {
      const char* what;
      std::function<void()> happens;
      const char* expected;
    } cases[] = {
        {"made", [] {}, "140 0 100 50 | 240 0 60 80 | "},
        {"a child grows",
         [&] {
           a.rect()->setSizeDelta({110, 50});
         },
         "130 0 110 50 | 240 0 60 80 | "},
        {"the group grows", [&] { group.rect()->setWidth(310); }, "140 0 110 50 | 250 0 60 80 | "},
        {"another order", [&] { a.setSibling(1); }, "140 0 60 80 | 200 0 110 50 | "},
        {"one goes", [&] { destroy(a); }, "250 0 60 80 | "},
        {"one comes", [&] { create("C", &group); }, "150 0 60 80 | 210 0 100 100 | "},
        {"one sleeps", [&] { group.child(0).setActive(false); }, "150 0 60 80 | 210 0 100 100 | "},
        {"its own values",
         [&] {
           // The lower left corner: the awake child, 100 high, now starts 300 below the top, while
           // the sleeping one keeps its old place.
           group.get<Row>()->align = Anchors{{0, 0}, {0, 0}};
         },
         "150 0 60 80 | 0 300 100 100 | "},
        {"switched off",
         [&] {
           // A row that is switched off leaves the child where it is put. The result, 7 - 50 = -43
           // both ways, shows that the child still hangs on the upper left corner of the group,
           // where the row had anchored it.
           group.get<Row>()->setEnabled(false), group.child(1).rect()->setAnchored({7, -7});
         },
         "150 0 60 80 | -43 -43 100 100 | "},
        {"and on", [&] { group.get<Row>()->setEnabled(true); }, "150 0 60 80 | 0 300 100 100 | "},
    };
    for (const auto& c : cases) {
      c.happens();
      gameFrame();
      EXPECT_EQ(children(group), c.expected) << c.what;
    }
    // A frame in which nothing happens must not record a change, or whoever compares against this
    // number would take a resting group for a moving one.
    const uint64_t before = changes.last;
    gameFrame();
    EXPECT_EQ(changes.last, before) << "what stands still is left alone";
  });
}
