// A list of a thousand rows that only creates a dozen: ./play --gallery list.
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "game/framework/format.h"
#include "game/panels/widgets/infinity_scroll_group.h"
#include "game/panels/widgets/progress_ctrl.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "tools/gallery/gallery.h"
#include "tools/gallery/menu.h"

namespace game {

namespace {

// Shows a thousand tasks in a scroll list that owns just enough rows to cover the screen. open
// lays the list, registers fill as the callback for updates and gives Init one row from makeRow as
// the pattern. fill then writes the data of an index into whichever row it is given, finding the
// parts by the names that makeRow and the layouts gave them.
constexpr int Rows = 1000;
constexpr vec2 Row(960, 190);

Object& makeRow(Object& parent) {
  Object& row = create("Row", &parent);
  row.rect()->setSizeDelta(Row);
  paint(row, {0, 0, Row.x, Row.y}, "uicommon", "Panel_Paper_Small");
  lay("UI/Common/Item/RewardItemBig", row, {2, -9, 200, 204}).setScale(vec3(0.72f));
  // Renamed from Note, because fill writes to the path Name.
  note(row, {196, 32, 460, 50}, 40, "", "#1B1836").name = "Name";
  lay("UI/Common/BarText", row, {194, 92, 460, 54});
  lay("UI/Common/Button/Small", row, {696, 42, 228, 100});
  return row;
}

// A row may have shown another index before, so whatever depends on the index is set again,
// including the button's sprite in both cases.
void fill(int index, Object& row) {
  write(row, "Name", Utils::FormatString("{0} {1}", textOf("Text_DailyTask"), index + 1));
  row.below<RewardItemCtrl>()->SetData({1 + index % 4, (index + 1) * 37});
  ProgressTextCtrl& bar = *row.below<ProgressTextCtrl>();
  // Targets run from 10 to 14 and progress from 0 to 15, so both buttons occur: index 9 has 9 of
  // 14, index 12 has 12 of 12 and is done.
  bar.SetMax(10 + index % 5);
  bar.SetCurrent(index % 16);
  const bool done = bar.current() >= bar.max();
  write(row, "Button/Text", textOf(done ? "Btn_Task_Take" : "Btn_Task_Go"));
  at(row, "Button")
      .get<Image>()
      ->setSprite("uicommon", done ? "UICommon_Button_Green_Small" : "UICommon_Button_Blue_Small");
}

void open(std::string argument) {
  Object& screen = makeScreen();
  paintDusk(screen);
  Object& list = lay("UI/Common/ScrollList", screen);
  list.rect()->setWidth(Row.x);
  list.rect()->setHeight(canvasSize().y - 120);
  auto& grid = *list.below<InfinityScrollGroup>();
  grid.SetCell(Row, {0, 14});
  grid.RegUpdateCallback(Delegate<int, Object&>::to<&fill>());
  // A canvas 1920 high gives 10 + 2 = 12 rows.
  grid.Init(int(canvasSize().y / Row.y) + 2, Rows, &makeRow(screen));
  if (!argument.empty()) grid.ScrollToItem(std::stoi(argument));
}

AT_START(addPage({"list", "a list of a thousand rows; add a number to scroll to that row", open}));

}  // namespace
}  // namespace game
