/*
 * Checks how a column of icons sorts, stacks and measures what it holds. A small icon type, whose
 * visibility and height are set in the layout, is registered as a component; one test lays four of
 * them, refreshes the column and compares places and sizes.
 */
#include "game/ui/main/icon_column.h"

#include "game/data/kept_offers.h"
#include "tests/game/panels/widgets/finger.h"

using namespace game;

namespace {

struct Icon : MainUIButtonBase {
  void Init() override {}
  void DeInit() override {}
  bool IsShow() override { return shown; }
  float GetRectHeight() override { return height; }
  bool shown = true;
  float height = 124;
  // Takes in the base's fields too, so that the layout can also set ShowPriority.
  static void describe(Fields<Icon>& f) { f.also<MainUIButtonBase>().value(FIELDS(Icon, shown, height)); }
};
AT_START(registerComponent<Icon>("Icon"));

}  // namespace

TEST(IconColumns, StackWhatIsShownByItsPriority) {
  withFinger([](Object& canvas, Finger&) {
    // The icons are written out of order, so only sorting can put First on top. With two rows, the
    // third visible one has to start a new column.
    auto& column =
        *lay(R"(<node name="Column" size="600 900"><MainUIButtonCtrl RowCount="2" ColumnCount="4" ItemSize="116 116" Spacing="10 0"/>
                             <node name="Late" at="top" bind="m_buttons"><Icon ShowPriority="9"/></node>
                             <node name="Hidden" at="top" bind="m_buttons"><Icon ShowPriority="1" shown="no"/></node>
                             <node name="Tall" at="top" bind="m_buttons"><Icon ShowPriority="2" height="155"/></node>
                             <node name="First" at="top" bind="m_buttons"><Icon/></node></node>)",
             canvas)
             .get<MainUIButtonCtrl>();
    column.Refresh();
    const auto at = [&](const char* name) { return column.object().find(name)->rect()->anchored(); };
    EXPECT_EQ(at("First"), vec2(10, 0));
    // Below First by its height of 124, not by the item size of 116.
    EXPECT_EQ(at("Tall"), vec2(10, -124));
    // One item and one gap further left: 10 - (116 + 10) = -116.
    EXPECT_EQ(at("Late"), vec2(-116, 0)) << "a second column, further left";
    EXPECT_FALSE(column.object().find("Hidden")->active());
    EXPECT_EQ(column.GetShowCount(), 3);
    // Four columns and the three gaps between them, 494 in all.
    EXPECT_FLOAT_EQ(column.GetSizeX(DropDownType::eMultiple, 3), 4 * 116 + 3 * 10);
    // The heights of the two icons in the first column, 279; a single one below counts with the
    // item size instead.
    EXPECT_FLOAT_EQ(column.GetSizeY(DropDownType::eMultiple), 124 + 155);
    EXPECT_FLOAT_EQ(column.GetSizeY(DropDownType::eSingle), 116);
  });
}
