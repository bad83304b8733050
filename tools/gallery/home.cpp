// The home page with the data of a player: ./play --gallery home. "home other" is somebody who has come further.
#include "tools/gallery/home.h"

#include "engine/anim/skeleton.h"
#include "game/localisation/language_manager.h"
#include "game/ui/framework/currency_type.h"
#include "game/ui/framework/price_ctrl.h"
#include "game/ui/framework/ui_neighbours.h"
#include "game/ui/widgets/currency_level_ctrl.h"
#include "tools/gallery/gallery.h"

namespace game {

namespace {

// Puts the main screen together from layout files and fills it with one of two fixed players.
// showHome nests the battle page in the main panel and the mission mode in that page, then hands
// the player to showChapter and showCurrency, and sets tabs and badges last. The currency bar gets
// a screen of its own and registers with uiNeighbours, so that a currency's icon can be found by
// item number. The paths must match the layouts, as lay, at, write and mark throw otherwise.
struct Player {
  int level;
  float exp;
  int power, mostPower;
  const char *time, *gold, *diamonds;
  int chapter, bestSeconds;
  bool cleared;
};
const Player novice{12, 0.45f, 24, 30, "04:12", "18.4K", "1,240", 3, 462, false};
const Player veteran{100, 0.99f, 3, 130, "29:59", "9999K", "123,456", 12, 3599, true};

void showCurrency(const Player& player) {
  const Object& bar = at(lay("UI/Panel/Currency", makeScreen(-20)), "Bar");
  at(bar, "Level").get<CurrencyLevelCtrl>()->SetLevel(player.level, player.exp);
  auto& power = *at(bar, "Power/Count").get<ProgressTextCtrl>();
  power.setMax(player.mostPower);
  power.setCurrent(player.power);
  write(bar, "Power/Time", player.time);
  write(bar, "Gold/Text", player.gold);
  write(bar, "Diamond/Text", player.diamonds);
  // This handler stays behind when the function returns. Since bar is itself a reference, the
  // capture refers to the node in the scene and not to a local, so that node has to outlive the
  // handler's use. Item numbers other than Diamond and Gold lead to the Power icon.
  uiNeighbours().counterOf = [&bar](int item) {
    const auto type = CurrencyType(item);
    return at(bar, type == CurrencyType::Diamond ? "Diamond/Icon"
                   : type == CurrencyType::Gold  ? "Gold/Icon"
                                                 : "Power/Icon")
        .worldPosition();
  };
}

void showChapter(const Player& player, Object& page) {
  const LanguageManager& language = LanguageManager::Instance();
  // D3 pads with zeros: chapter 3 looks up ChapterName_003, while the title below shows a plain 3.
  const std::string name = textOf(Utils::FormatString("ChapterName_{0:D3}", player.chapter));
  write(page, "Top/Title/Text", Utils::FormatString("{0}.{1}", player.chapter, name));
  write(page, "Top/Best/Text",
        player.cleared ? textOf("Mission_Clear")
                       : language.GetLanguageByTID("Mission_CurrentData", language.FormatSeconds(player.bestSeconds)));
  // The division needs its .f, because 174 / 255 in whole numbers is 0.
  if (player.cleared) at(page, "Top/Best/Text").get<Text>()->colour = Colour{174 / 255.f, 1, 0};
  Picture picture;
  readValue(Utils::FormatString("Texture/MissionIcon/Mission_{0:D2}", player.chapter), picture);
  at(page, "Top/Chapter/Picture").get<Image>()->setSprite(picture);
  // The flag says whether the power covers 5: the novice's 24 does, the veteran's 3 doesn't, so
  // the two players show both cases.
  at(page, "Start/Price").get<PriceCtrl>()->ShowPrice(4, 5, player.power >= 5);
  Object& hand = at(page, "Hero/Wick/Holder_0");
  create("Popper", &hand).add<SpriteRenderer>().setSprite("Game/Held", "W01_Large");
}

void open(std::string argument) { showHome(argument == "other"); }

const bool known = addPage({"home", "the main screen; 'other' shows it to somebody else", open});

}  // namespace

void showHome(bool other) {
  const Player& player = other ? veteran : novice;
  Object& main = lay("UI/Panel/MainUIPanel", makeScreen(-40));
  Object& home = lay("UI/MainUI/PageBattle", at(main, "Pages"));
  showChapter(player, lay("UI/MainUI/GameModeMainMission", at(home, "Mode")));
  showCurrency(player);

  const std::string tab = "child/child/Button/fg/";
  const Object& tabs = at(main, "DownRoot/Down");
  mark(at(tabs, "Button_0"), tab + "Red", RedNodeType::eWarning);
  mark(at(tabs, "Button_1"), tab + "Red", RedNodeType::eGreenUp);
  mark(at(tabs, "Button_4"), tab + "Red", RedNodeType::eGreenUp);
  // Exactly one of the two nodes is active: Lock for the novice, Unlock for the veteran.
  at(tabs, "Button_3/" + tab + "Lock").setActive(!other);
  at(tabs, "Button_3/" + tab + "Unlock").setActive(other);
  mark(home, "Left/View/Content/FirstPay/Icon/Red", RedNodeType::eWarning);
  mark(home, "Right/View/Content/Task/Icon/Red", RedNodeType::eWarning);
  mark(home, "Earnings/Icon/Red", RedNodeType::eWarning);
  mark(home, "Milestones/Button/Red", RedNodeType::eRedCount, other ? 128 : 3);
}

}  // namespace game
