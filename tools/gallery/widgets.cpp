// Shows all common widgets in their states on one sheet: ./play --gallery widgets.
#include "engine/anim/clips.h"
#include "engine/text/text.h"
#include "game/framework/format.h"
#include "game/panels/gold_text_ctrl.h"
#include "game/panels/widgets/progress_ctrl.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "tools/gallery/gallery.h"
#include "tools/gallery/menu.h"

namespace game {

namespace {

// Draws the common widgets on one sheet of 1080 by 1920, a section for each kind. open makes the
// sheet and calls the show functions from top to bottom; each writes its heading, lays real
// layouts at fixed places and forces the states it wants to show. Places count from the sheet's
// upper left corner, so a section that grows must push down those below it by hand.
void heading(Object& sheet, float y, std::string_view text) { note(sheet, {40, y, 600, 60}, 46, text, "#FFE27A"); }
void caption(Object& sheet, vec2 middle, std::string_view text, const char* colour = "#AEB7E6") {
  // The box of 280 by 40 is centred on the given point, so callers pass the middle of the widget
  // above.
  Text& made = *note(sheet, {middle.x - 140, middle.y - 20, 280, 40}, 26, text, colour, "center").get<Text>();
  made.body = true;
}

void showButtons(Object& sheet) {
  heading(sheet, 20, "Buttons");
  const std::pair<const char*, const char*> rows[] = {{"Yellow", "UIMainStart_Game"},
                                                      {"Green", "Btn_Task_Take"},
                                                      {"Blue", "SkillLearn_Refresh"},
                                                      {"Night", "Tips_Cancel"}};
  const char* const states[] = {"Normal", "Pressed", "Disabled", "Locked"};
  // Columns are states and rows are colours. The button in column 2, row 1, both counted from 0,
  // stands at x = 550, y = 242.
  for (int i = 0; i < 4; ++i) {
    const float x = 56 + float(i) * 247;
    caption(sheet, {x + 114, 104}, states[i]);
    for (int row = 0; row < 4; ++row) {
      Object& one = lay("UI/Common/Button/Small", sheet, {x, 130 + float(row) * 112, 228, 100});
      one.get<Image>()->setSprite("uicommon", Utils::FormatString("UICommon_Button_{0}_Small", rows[row].first));
      Text& label = *at(one, "Text").get<Text>();
      label.setKey(rows[row].second);
      if (row == 3) label.colour = *parseColour("#FFF6E0");
      // Disabled and Locked are both switched off below; the lock is what tells them apart.
      at(one, "Lock").setActive(i == 3);
      ButtonCtrl& button = *one.get<ButtonCtrl>();
      Pointer finger;
      // No release follows, so the button stays pressed for as long as the page is open.
      if (i == 1) button.down(finger);
      if (i > 1) button.SetEnable(false);
    }
  }
}

void frame(Object& sheet, vec4 place, const char* sprite, const char* text, const char* colour, float shadow) {
  paint(sheet, place, "uicommon", sprite);
  // The sprite has its shadow at the bottom. Taking it off the height centres the words on the
  // visible part: 236 - 14 = 222. The place is a copy, so the caller's stays as it was.
  place.w -= shadow;
  note(sheet, place, 38, text, colour, "center");
}

void showFrames(Object& sheet) {
  heading(sheet, 594, "Frames");
  frame(sheet, {44, 664, 312, 236}, "Panel_Paper_Small", "Paper card", "#1B1836", 14);
  frame(sheet, {384, 664, 312, 236}, "Panel_Night_Small", "Night panel", "#FFF6E0", 14);
  const Object& title = lay("UI/Common/Title", sheet, {730, 676, 300, 92});
  at(title, "Text").get<Text>()->fitMost = 44;
  write(title, "Text", "Title cloth");
  frame(sheet, {728, 802, 304, 70}, "Pill_Edge", "Counter pill", "#FFF6E0", 0);
}

void showBands(Object& sheet) {
  heading(sheet, 912, "Quality bands");
  const struct {
    int id;
    const char *name, *colour, *grades;
  } bands[] = {{3060601, "Plain", "#D5DAE6", "1"},       {3040702, "Green", "#8BE58F", "2"},
               {3020403, "Blue", "#7CC4FF", "3"},        {3050606, "Purple", "#C9A2FF", "4 – 6"},
               {3010610, "Orange", "#FFC061", "7 – 10"}, {3010115, "Red", "#FF9A9F", "11 – 15"}};
  float x = 45;
  for (const auto& band : bands) {
    // lay puts the pivot in the middle, so scaling keeps the centre: 200 wide at x - 25 becomes
    // 150 wide from x to x + 150. The name and the grades below share its centre, x + 75.
    Object& cell = lay("UI/Common/Item/RewardItemBig", sheet, {x - 25, 959, 200, 204});
    cell.setScale(vec3(0.75f));
    cell.get<RewardItemCtrl>()->SetData({band.id, 1});
    cell.get<RewardItemCtrl>()->SetCountString("Lv.9");
    note(sheet, {x - 5, 1144, 160, 48}, 34, band.name, band.colour, "center");
    caption(sheet, {x + 75, 1206}, band.grades);
    // Six cells in steps of 172 reach from 45 to 905 + 150 = 1055, just inside the sheet.
    x += 172;
  }
}

void showBars(Object& sheet) {
  heading(sheet, 1244, "Bars");
  const struct {
    float share;
    const char *sprite, *text;
  } bars[] = {{0.62f, "Bar_Dew", "Experience"},
              {0.8f, "Bar_Leaf", "Health from 60 %"},
              {0.35f, "Bar_Lamp", "at 35 %"},
              {0.15f, "Bar_Danger", "to 15 %"}};
  float x = 53;
  for (const auto& bar : bars) {
    Object& made = lay("UI/Common/Bar", sheet, {x, 1319, 218, 40});
    // The sprite comes from the table and not from the share, so a new bar needs both to match its
    // caption.
    at(made, "Slider/Fill").get<Image>()->setSprite("uicommon", bar.sprite);
    made.get<TipsProgressCtrl>()->SetValue(bar.share);
    // Half of the bar's width of 218 is 109, which puts the caption under its middle.
    caption(sheet, {x + 109, 1383}, bar.text);
    x += 254;
  }
}

void showMarkers(Object& sheet) {
  heading(sheet, 1416, "Markers and prices");
  const std::tuple<RedNodeType, int, const char*> markers[] = {
      {RedNodeType::eWarning, 1, "Do it"}, {RedNodeType::eRedCount, 3, "Count"}, {RedNodeType::eGreenUp, 1, "Better"}};
  float x = 92;
  for (const auto& [type, count, text] : markers) {
    // Here x is the middle of the marker, not its left edge as for the bars, so half of 56 is
    // taken off.
    Object& red = lay("UI/Common/RedNode", sheet, {x - 28, 1494, 56, 56});
    red.setScale(vec3(1.2f));
    mark(red, "", type, count);
    caption(sheet, {x, 1579}, text);
    x += 112;
  }
  for (const bool enough : {true, false}) {
    // The pills are 200 wide, so their middles are 478 and 704, where the captions go. Scaling
    // leaves these middles in place.
    Object& price = lay("UI/Common/PricePill", sheet, {enough ? 378.f : 604.f, 1495, 200, 54});
    price.setScale(vec3(1.15f));
    auto& gold = *price.below<GoldTextCtrl>();
    gold.SetValue(std::string_view(enough ? "2,400" : "9,000"));
    gold.SetTextRed(!enough);
    caption(sheet, {enough ? 478.f : 704.f, 1579}, enough ? "Enough" : "Too little");
  }
  Object& stars = lay("UI/InGameUI/StarLevel", sheet, {828, 1496, 224, 52});
  // Stars count from 0, so switching off 3 and 4 leaves three lit.
  for (int i = 3; i < 5; ++i) at(stars, "Star" + std::to_string(i) + "/ImageIcon").setActive(false);
  caption(sheet, {940, 1579}, "Level 3 of 5");
}

void open(std::string) {
  Object& screen = makeScreen();
  paintDusk(screen);
  Object& sheet = create("Sheet", &screen);
  sheet.rect()->setSizeDelta({1080, 1920});
  showButtons(sheet);
  showFrames(sheet);
  showBands(sheet);
  showBars(sheet);
  showMarkers(sheet);
  heading(sheet, 1614, "Wave warning");
  // Hangs on the screen and not on the sheet, so its position doesn't count from the sheet's
  // corner like the others. If the sections move, it has to be moved separately, along with its
  // heading.
  Object& warning = lay("UI/InGameUI/WaveWarning", screen);
  warning.rect()->setAnchored({0, -815});
  warning.get<Clips>()->play("Warning", {}, 1);
  warning.get<Clips>()->speed = 0;  // otherwise it would leave
}

AT_START(addPage({"widgets", "buttons, frames, cells, bars and markers in all their states", open}));

}  // namespace
}  // namespace game
