// Lists with fewer cells than records. Each view shows 600 x 500 of them, in cells of 300 x 100.
#include "game/panels/widgets/infinity_scroll_group.h"
#include "game/panels/widgets/loop_scroll_view.h"
#include "game/spare/infinity_base.h"
#include "tests/game/panels/widgets/finger.h"

using namespace game;

namespace {

// Two to a line make 500 lines, the last one half filled. At 100 each the content is 50000 high.
constexpr int Records = 999;

struct RecordCell : ItemRender {
  void UpdateData(const std::any& data) override { shows = std::any_cast<int>(data), ++told; }
  int shows = -1;
  // Counts the updates of all cells in all tests, so a test compares two readings of it.
  static inline int told = 0;
};
AT_START(registerComponent<RecordCell>("RecordRow") && registerComponent<InfinityBase<RecordCell>>("RecordRows"));

// view and content hold the components of the two nodes. cell holds further attributes of the one
// cell in the layout, since the kinds of list bind it under different names.
std::string listOf(const std::string& view, const std::string& content, const std::string& cell) {
  return R"(<node name="View" size="600 500"><scroll content="Content"/><area/>)" + view +
         R"(<node name="Content" at="top-left" size="600 500">)" + content + R"(<node name="Cell" size="300 100" )" +
         cell + "><RecordRow/></node></node></node>";
}

void fill(int index, RecordCell* row) { row->UpdateData(index); }

Scroll& makeGroup(Object& canvas) {
  const char* parts = R"(<InfinityScrollGroup cellSize="300 100" constraintCount="2"/><InfinityScrollContent/>)";
  Object& view = lay(listOf("", parts, R"(bind="copyItemChild")"), canvas);
  auto& group = *view.below<InfinityScrollGroup>();
  group.RegUpdateCallback(Delegate<int, RecordCell*>::to<&fill>());
  group.Init(12, Records);
  return *view.get<Scroll>();
}

Scroll& makeLoop(Object& canvas) {
  Object& view = lay(listOf("<LoopScrollView/>", "", R"(bind="CopyItem")"), canvas);
  std::vector<std::any> records;
  for (int i = 0; i < Records; ++i) records.emplace_back(i);
  view.get<LoopScrollView>()->Init(records);
  return *view.get<Scroll>();
}

// What can be seen, line by line: "0 1 2 3 …".
std::string seen(const Scroll& scroll) {
  const vec3 corner = scroll.object().rect()->corners()[1];
  // Sorted by line and then by column, so the text doesn't depend on the order of the cells, which
  // are used again for other records.
  std::map<std::pair<long, long>, int> places;
  for (const RecordCell* row : scroll.content->object().allBelow<RecordCell>(false)) {
    const vec3 at = row->object().rect()->corners()[1] - corner;
    // Leaves out cells that merely touch the view. A top edge 99 above the view leaves 1 of the
    // cell's 100 inside, and one 499 below the view's top is 1 above its lower edge.
    if (at.y < 99 && at.y > -499) places[{std::lround(-at.y), std::lround(at.x)}] = row->shows;
  }
  std::string text;
  for (const auto& [place, record] : places) text += std::to_string(record) + " ";
  return text;
}

}  // namespace

TEST(Lists, ShowTheRightRecordsWhereverTheyStand) {
  for (const auto make : {&makeGroup, &makeLoop}) {
    withFinger([&](Object& canvas, Finger& finger) {
      Scroll& scroll = make(canvas);
      pass(2);
      EXPECT_EQ(seen(scroll), "0 1 2 3 4 5 6 7 8 9 ");
      EXPECT_NEAR(scroll.content->area().w, 50000, 1);
      const int before = RecordCell::told;
      finger.drag({540, 800}, {0, 260});  // 10 of them before it counts as a drag
      // Without this the list could glide on after the finger has left.
      scroll.velocity = {0, 0};
      pass(2);
      EXPECT_EQ(seen(scroll), "4 5 6 7 8 9 10 11 12 13 14 15 ");
      EXPECT_LE(RecordCell::told - before, 6) << "those that can be seen before and after keep their cells";
      for (const float way : {30000.f, 49500.f, 12000.f}) {
        scroll.content->setAnchoredY(way);
        pass(2);
        // A line of 100 holds two records, so 50 of way make one: 30000 begins at 600. At 49500
        // the first is 990, and the text ends after nine with 998.
        const int first = int(way) / 50;
        std::string expected;
        for (int i = first; i < std::min(first + 10, Records); ++i) expected += std::to_string(i) + " ";
        EXPECT_EQ(seen(scroll), expected);
      }
      // 14 cells are seven lines, where the view needs five, or six when it stands between two
      // lines.
      EXPECT_LE(scroll.content->object().allBelow<RecordCell>(false).size(), 14u);
    });
  }
}

TEST(Lists, ComeTogetherWithTheirCells) {
  withFinger([](Object& canvas, Finger&) {
    const char* parts = R"(<InfinityScrollGroup cellSize="300 100" constraintCount="2"/>)";
    const std::string view = R"(<RecordRows initDisplayCount="12" infinity="Content"/>)";
    Object& list = lay(listOf(view, parts, R"(bind="copyItem")"), canvas);
    auto& records = *list.get<InfinityBase<RecordCell>>();
    records.updatecallback =
        Delegate<int, RecordCell*>::with({}, [](int index, RecordCell* row) { row->UpdateData(index); });
    records.Init(3);
    pass(2);
    EXPECT_EQ(seen(*list.get<Scroll>()), "0 1 2 ");
  });
}

TEST(Lists, GoToARecordAndFollowTheirLength) {
  withFinger([](Object& canvas, Finger&) {
    const Scroll& scroll = makeGroup(canvas);
    auto& group = *scroll.object().below<InfinityScrollGroup>();
    group.ScrollToItem(501);
    pass(2);
    EXPECT_EQ(seen(scroll).substr(0, 8), "500 501 ");
    EXPECT_EQ(group.PositionToRealIndex({310, -25020}), 501);
    group.SetItemCount(3);
    pass(30);
    EXPECT_EQ(seen(scroll), "0 1 2 ");
  });
}

TEST(Lists, StayWhereTheyAreWhenTheirRecordsChange) {
  withFinger([](Object& canvas, Finger&) {
    const Scroll& scroll = makeLoop(canvas);
    const auto change = [&](int count) {
      std::vector<std::any> records;
      for (int i = 0; i < count; ++i) records.emplace_back(i);
      scroll.object().get<LoopScrollView>()->Renew(records, {});
      pass(2);
      return seen(scroll);
    };
    scroll.content->setAnchoredY(30000);
    EXPECT_EQ(change(Records - 1), "600 601 602 603 604 605 606 607 608 609 ");
    // 603 records need 302 lines, or 30200. With a view of 500 the list can stand at 29700 at
    // most, which begins with 594.
    EXPECT_EQ(change(603), "594 595 596 597 598 599 600 601 602 ") << "it has become shorter";
    EXPECT_EQ(change(3), "0 1 2 ");
    EXPECT_EQ(change(Records), "0 1 2 3 4 5 6 7 8 9 ");
  });
}
