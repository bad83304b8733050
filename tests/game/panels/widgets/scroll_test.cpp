// Scroll views that come to rest on pages and cards.
#include "game/panels/widgets/scroll_child_ext.h"
#include "game/panels/widgets/scroll_int_ctrl.h"
#include "game/panels/widgets/scroll_page_move_ctrl.h"
#include "tests/game/panels/widgets/finger.h"

using namespace game;

namespace {

struct Card : Component {
  // Starts at -1, which is no index, so a card that OnUpdateOne has not filled matches no
  // position.
  int shows = -1;
};
// The markup below uses both names as elements, so they must be registered before a test lays it
// out. "Cards" stands for the template filled in with Card.
AT_START(registerComponent<Card>("Card") && registerComponent<ScrollIntCtrl<Card>>("Cards"));

}  // namespace

TEST(Pages, TurnByAQuarterOfTheirWidth) {
  withFinger([](Object& canvas, Finger& finger) {
    auto& pager = *lay(R"(<node name="View" size="600 400">
                            <ScrollPageMoveCtrl way="horizontal" content="Content" ContentCellSize="600 400"/><area/>
                            <node name="Content" at="left" size="1800 400"/></node>)",
                       canvas)
                       .get<ScrollPageMoveCtrl>();
    pager.SetPageCount(3);
    pager.ShowPage(0);
    // Each step starts from the page where the one before it ended, so their order matters. A page
    // is 600 wide and a quarter of it is 150: a drag of 130 falls back, one of 200 turns the page,
    // and one of 500 still turns only one.
    const struct {
      const char* what;
      float drag;
      int page;
    } steps[] = {{"too little", -130, 0}, {"enough", -200, 1},        {"back", 200, 0},
                 {"far", -500, 1},        {"and once more", -200, 2}, {"there is none behind the last", -300, 2}};
    for (const auto& step : steps) {
      finger.drag({540, 960}, {step.drag, 0});
      pass(40);
      EXPECT_EQ(pager.CurrentPageIndex(), step.page) << step.what;
      // The content moves left as the page number grows, so page 2 rests at -1200.
      EXPECT_NEAR(pager.content->anchored().x, -600 * step.page, 0.1f) << step.what;
    }
    // The pager stands on page 2, the last of three, so the argument alone decides: true is
    // refused, false is accepted.
    EXPECT_FALSE(pager.TryChangePageToNext(true));
    EXPECT_TRUE(pager.TryChangePageToNext(false));
  });
}

TEST(Cards, RestInTheMiddleAsTheLargest) {
  withFinger([](Object& canvas, Finger& finger) {
    auto& cards = *lay(R"(<node name="View" size="1080 400"><Cards way="horizontal" content="Content" copyItem="Card"
                            mScrollChild="Content/Row"/><area/>
                            <node name="Content" at="left" size="1080 400"><node name="Row" at="left" size="100 400"/></node>
                            <node name="Card" size="300 300"><Card/></node></node>)",
                       canvas)
                       .get<ScrollIntCtrl<Card>>();
    // Gathers one entry for each stop. A question mark follows the index if no card came with it
    // or the card was filled for another index.
    std::string rested;
    // Both callbacks are set before Init because the stop at 0, ahead of the move to 20, is
    // expected in the record too.
    cards.OnUpdateOne = Delegate<int, Card*>::with({}, [](int index, Card* card) { card->shows = index; });
    cards.OnScrollEnd = Delegate<int, Card*>::with({}, [&](int index, Card* card) {
      rested += std::to_string(index) + (card && card->shows == index ? " " : "? ");
    });
    cards.Init(50);
    cards.GotoInt(20, true);
    pass(40);
    EXPECT_EQ(rested, "0 20 ");
    EXPECT_LE(cards.object().allBelow<Card>(false).size(), 8u) << "only those near the middle are there";
    // The middle is at 540 and a card is 300 wide, so 840 hits the right-hand neighbour of card
    // 20.
    finger.tap({840, 960});
    pass(40);
    EXPECT_EQ(rested, "0 20 21 ") << "the one beside it has been tapped";
    for (const float notches : {-1.f, 1.f}) {
      feedPointer({PointerEvent::Kind::Wheel, 0, {540, 960}, notches});
      pass(40);
    }
    EXPECT_EQ(rested, "0 20 21 22 21 ") << "the wheel goes to the next and back";
    finger.drag({540, 960}, {-200, 0});
    pass(120);
    // The drag may carry on past its 200 units, so the test asks where it came to rest instead of
    // naming a card.
    const int now = cards.CurrentIndex();
    EXPECT_GT(now, 20);
    const Card* middle = nullptr;
    for (const Card* card : cards.object().allBelow<Card>(false)) {
      if (card->shows == now) middle = card;
      EXPECT_FLOAT_EQ(card->object().scale().x, card->shows == now ? 1.5f : 1) << card->shows;
    }
    ASSERT_TRUE(middle);
    EXPECT_NEAR(middle->object().worldPosition().x, 540, 1);
  });
}

TEST(ScrollViews, HandOnDragsThatGoTheOtherWay) {
  withFinger([](Object& canvas, Finger& finger) {
    Object& outer = lay(R"(<node name="Outer" size="800 800"><scroll way="horizontal" content="Pages"/>
                             <node name="Pages" at="left" size="2400 800">
                               <node name="Inner" at="left" size="800 800"><ScrollChildExt content="Rows"/><area/>
                                 <node name="Rows" at="top" size="800 3000"/></node></node></node>)",
                        canvas);
    const Object &pages = *outer.find("Pages"), &rows = *outer.find("Pages/Inner/Rows");
    // Compares positions while the finger is still down, so movement after the lift doesn't count.
    // The wait after the lift lets both views settle before the next stroke. If both moved, the
    // result would be "pages rows".
    const auto moved = [&](vec2 way) {
      const vec2 before(pages.rect()->anchored().x, rows.rect()->anchored().y);
      finger.press({540, 960});
      finger.move(way);
      const vec2 after(pages.rect()->anchored().x, rows.rect()->anchored().y);
      finger.lift();
      pass(90);
      return std::string(after.x != before.x ? "pages " : "") + (after.y != before.y ? "rows" : "");
    };
    // Each stroke strays by 20 along the other axis, and the view that scrolls that way must not
    // move at all.
    EXPECT_EQ(moved({20, 300}), "rows");
    EXPECT_EQ(moved({-300, 20}), "pages ");
  });
}
