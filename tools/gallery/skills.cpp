// The choice of a level-up, with packets as they come: ./play --gallery skills. "skills other" are evolved weapons,
// words that are long, and slots that are all taken.
#include "engine/text/text.h"
#include "game/localisation/language_manager.h"
#include "game/tables/drop.h"
#include "game/tables/weapon.h"
#include "game/ui/framework/ui_assistant.h"
#include "game/ui/widgets/progress_ctrl.h"
#include "tools/gallery/gallery.h"
#include "tools/gallery/menu.h"

namespace game {

namespace {

void showStars(const Object& strip, int level, bool evolved) {
  for (int i = 0; i < 5; ++i) {
    const Object& star = at(strip, "Star" + std::to_string(i));
    at(star, "ImageIcon").setActive(i < level && !evolved);
    at(star, "ImageIconEnhance").setActive(i < level && evolved);
  }
}

void showIcon(const Object& in, const Picture& icon) { in.get<Image>()->setSprite(icon); }

void showCard(const Object& card, int id) {
  const LanguageManager& language = LanguageManager::Instance();
  const WeaponRow* weapon = CsvAssistant::GetWeaponCsv().GetRowByKey(id);
  const SupplyRow* supply = CsvAssistant::GetSupplyCsv().GetRowByKey(id);
  const bool evolved = weapon && weapon->Quality > 1;
  const int level = id % 10;
  at(card, "Weapon").setActive(weapon);
  at(card, "Weapon/Normal").setActive(!evolved);
  at(card, "Weapon/Evolved").setActive(evolved);
  at(card, "Supply").setActive(supply);
  showIcon(at(card, "Icon"), UIAssistant::GetSkillIcon(id));
  write(card, "Name", language.GetLanguageByID(weapon ? weapon->NameId : supply->NameId));
  write(card, "Words/Desc", language.GetLanguageByID(weapon ? weapon->DescId : supply->DescId));
  write(card, "Level/Text", Utils::FormatString("LV.{0}", level));
  at(card, "Level").setActive(level > 1);
  at(card, "New").setActive(level == 1);
  showStars(at(card, "Stars"), level, evolved);
  if (!supply || supply->EvoIcon.empty()) return;
  at(card, "Words/Evolves").setActive(true);
  for (size_t i = 0; i < 2; ++i) {
    const Object& hint = at(card, "Words/Evolves/Hints/Hint" + std::to_string(i));
    const bool there = i < supply->EvoIcon.size();
    const_cast<Object&>(hint).setActive(there);
    if (there) showIcon(at(hint, "Icon"), UIAssistant::GetWeaponIcon(supply->EvoIcon[i]));
  }
}

void showOwned(const Object& row, const std::vector<int>& ids) {
  for (size_t i = 0; i < ids.size(); ++i) {
    const Object& slot = at(row, "Slot" + std::to_string(i));
    const WeaponRow* weapon = CsvAssistant::GetWeaponCsv().GetRowByKey(ids[i]);
    const bool evolved = weapon && weapon->Quality > 1;
    at(slot, "Full").setActive(true);
    at(slot, "Full/Evolved").setActive(evolved);
    at(slot, "Full/Supply").setActive(!weapon);
    showIcon(at(slot, "Full/Icon"), UIAssistant::GetSkillIcon(ids[i]));
    showStars(at(slot, "Full/Level"), ids[i] % 10, evolved);
  }
}

void open(std::string argument) {
  const bool other = argument == "other";
  Object& arena = makeScreen(-40);
  Image& ground = create("Ground", &arena).add<Image>();
  ground.object().rect()->setSizeDelta({1440, 2400});
  Picture soil;
  readValue("Game/Map/Ground_3", soil);
  ground.setSprite(soil);
  ground.mode = Image::Mode::Tiled;

  const Object& panel = at(lay("UI/Panel/InGameSkillLearn", makeScreen(20)), "Root/Middle");
  const int cards[2][3] = {{10341, 10073, 11012}, {10351, 11065, 11125}};
  for (int i = 0; i < 3; ++i) showCard(at(panel, "Cards/Card" + std::to_string(i)), cards[other][i]);
  showOwned(at(panel, "Owned/Weapons"),
            other ? std::vector{10115, 10045, 10074, 10091, 10102, 10163} : std::vector{10014, 10072, 10043});
  showOwned(at(panel, "Owned/Supplies"),
            other ? std::vector{11015, 11022, 11035, 11041, 11083, 11104} : std::vector{11011, 11062});

  const Object& bar = at(lay("UI/Panel/InGameExpBar", makeScreen(40)), "Root");
  for (const char* part : {"Trough", "Gleam"}) at(bar, part).get<ProgressbarCtrl>()->SetCurrentPercent(1);
  write(bar, "Badge/Text", other ? "128" : "15");
}

const bool known = addPage({"skills", "what a level-up offers; 'other' offers something else", open});

}  // namespace
}  // namespace game
