// Shows widgets that move: ./play --gallery controls.
#include "engine/text/text.h"
#include "game/data/server_clock.h"
#include "game/localisation/language_manager.h"
#include "game/panels/widgets/common_widgets.h"
#include "game/panels/widgets/drop_down_list_ctrl.h"
#include "game/panels/widgets/progress_ctrl.h"
#include "game/panels/widgets/scroll_int_ctrl.h"
#include "game/panels/widgets/time_count_down_ctrl.h"
#include "game/panels/widgets/ui_line_ctrl.h"
#include "game/spare/layout_items_animation.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "tools/gallery/gallery.h"
#include "tools/gallery/menu.h"

namespace game {

namespace {

// Lays sample widgets on a sheet of 1080 by 1920 and leaves them to run by themselves. open makes
// the sheet and hands it to one function for each group of widgets. These functions share no
// state, and the tabs alone need a list that outlives its function. Only the exact argument "open"
// opens the menu; other text is ignored.
void showTabs(Object& sheet) {
  const char* const keys[] = {"Text_DailyTask", "SkillLearn_Refresh", "UIMainStart_Game"};
  // Static, because the handlers run after showTabs has returned and find the tabs by index. The
  // indices fit only if the list starts empty, so showTabs may run just once.
  static std::vector<ToggleCtrl*> tabs;
  for (size_t i = 0; i < 3; ++i) {
    tabs.push_back(lay("UI/Common/Toggle", sheet, {50 + float(i) * 330, 40, 320, 96}).get<ToggleCtrl>());
    tabs[i]->Init(i == 0, keys[i], keys[i], [i] {
      for (size_t other = 0; other < tabs.size(); ++other) {
        if (other != i) tabs[other]->TriInActive();
      }
    });
  }
}

void showCounts(Object& sheet) {
  Object& bar = lay("UI/Common/BarText", sheet, {50, 190, 470, 54});
  ProgressTextCtrl& count = *bar.get<ProgressTextCtrl>();
  count.SetMax(250);
  count.PlayCount(230, 4);
  Object& clock = lay("UI/Common/CountDown", sheet, {50, 266, 470, 50});
  clock.get<TimeCountDownCtrl>()->ShowTimeCountDown(GameUtils::TimeMgr::FakeServeUTC() + 3725);
}

void showMenu(Object& sheet, bool open) {
  Object& menu = lay("UI/Common/DropDown", sheet, {610, 180, 420, 92});
  write(menu, "Frame/Head/Text", LanguageManager::SupportedLanguages()[0].name);
  std::vector<Ref<ButtonCtrl>> entries;
  // The first language stands in the head and the next four in the list, so at least five must be
  // supported.
  for (size_t i = 1; i < 5; ++i) {
    Object& entry = copy(at(menu, "Frame/Item"), &at(menu, "Frame"));
    entry.setActive(true);
    write(entry, "Text", LanguageManager::SupportedLanguages()[i].name);
    entries.push_back(entry.get<ButtonCtrl>());
  }
  menu.get<DropDownListCtrl>()->Init(entries);
  menu.get<DropDownListCtrl>()->Open(open);
}

void showCard(int index, Image* card) {
  Picture picture;
  // index counts from 0, the pictures from 1 and with two digits: index 4 reads Mission_05.
  readValue(Utils::FormatString("Texture/MissionIcon/Mission_{0:D2}", index + 1), picture);
  card->setSprite(picture);
}

void showCards(Object& sheet) {
  Object& view = create("Cards", &sheet);
  view.rect()->setAnchored({0, 250});
  // At a scale of 1.25 a card 292 high takes 365, which fits into these 420.
  view.rect()->setSizeDelta({1080, 420});
  auto& cards = view.add<ScrollIntCtrl<Image>>();
  view.add<Area>();
  Object& content = create("Content", &view);
  Object& row = create("Row", &content);
  for (Object* one : {&content, &row}) {
    // Anchors and pivot both lie at the left edge, so a change in width extends these objects to
    // the right only.
    one->rect()->setAnchors({0, 0.5f}, {0, 0.5f});
    one->rect()->setPivot({0, 0.5f});
  }
  Object& card = create("Card", &view);
  card.rect()->setSizeDelta({330, 292});
  card.add<Image>().setMaterial("UI/Chapter");
  cards.horizontal = true, cards.vertical = false;
  cards.content = content.rect();
  cards.copyItem = &card;
  cards.mScrollChild = &row;
  cards.SetScale(0.8f, 1.25f);
  cards.OnUpdateOne = Delegate<int, Image*>::to<&showCard>();
  // Comes after the pattern, the content and OnUpdateOne are set, and before GotoInt, which needs
  // cards to go to.
  cards.Init(12);
  cards.GotoInt(4, true);
}

void showItems(Object& sheet) {
  Object& line = lay("UI/Common/UILineOne", sheet, {60, 1400, 960, 60});
  line.get<UILineCtrlOne>()->SetText(textOf("MissionBox_Title"));
  Object& row = create("Row", &sheet);
  row.rect()->setAnchored({0, -330});
  for (int i = 0; i < 5; ++i) {
    Object& place = create("Item", &row);
    place.rect()->setAnchored({float(i - 2) * 190, 0});
    // place holds the position in the row; AnimationRoot lies within it and can move without
    // changing that.
    Object& hopping = create("AnimationRoot", &place);
    Object& cell = lay("UI/Common/Item/RewardItemBig", hopping);
    cell.setScale(vec3(0.8f));
    cell.get<RewardItemCtrl>()->SetData({1 + i, 5 * (i + 1)});
    cell.get<RewardItemCtrl>()->OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
    // Shows the second item's information at once, without a click.
    if (i == 1) CommonPropsInfoManager::Instance().ShowPropsInfo(*cell.rect(), 2);
  }
  // Added last, when all five items are in the row.
  row.add<LayoutItemsAnimation>();
}

void open(std::string argument) {
  Object& screen = makeScreen();
  paintDusk(screen);
  Object& sheet = create("Sheet", &screen);
  sheet.rect()->setSizeDelta({1080, 1920});
  showTabs(sheet);
  showCounts(sheet);
  showCards(sheet);
  showItems(sheet);
  Object& stick = lay("UI/Common/Joystick", sheet);
  // Covers the full width and the lowest 22 percent of the height, about 422 of 1920.
  stick.rect()->setAnchors({0, 0}, {1, 0.22f});
  showMenu(sheet, argument == "open");
}

AT_START(addPage({"controls", "widgets that move; add 'open' to open the menu", open}));

}  // namespace
}  // namespace game
