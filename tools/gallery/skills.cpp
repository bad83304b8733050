// The choice of a level-up, with packets as they come: ./play --gallery skills. "skills other" are evolved weapons,
// words that are long, and slots that are all taken.
#include "engine/text/text.h"
#include "game/battle/core/battle.h"
#include "game/ui/battle/skill_item.h"
#include "game/ui/battle/skill_learn_item_ctrl.h"
#include "game/ui/widgets/progress_ctrl.h"
#include "tools/gallery/gallery.h"
#include "tools/gallery/menu.h"

namespace game {

namespace {

// Shows the choice of a level-up without a running fight. It lays a tiled ground, teaches a local
// Battle the skills of the chosen case, and lets the cards and the slots of the panel read them;
// the experience bar goes on a screen of its own. The skills have to be learned before the widgets
// are shown, as these take their data from battle.skills.
void open(std::string argument) {
  const bool other = argument == "other";
  // The bool other picks the row in both tables: false is 0, true is 1.
  const int cards[2][3] = {{10341, 10073, 11012}, {10351, 11065, 11125}};
  const std::vector<int> learned[2] = {
      {10014, 10072, 10043, 11011, 11062},
      {10115, 10045, 10074, 10091, 10102, 10163, 11015, 11022, 11035, 11041, 11083, 11104}};

  Object& arena = makeScreen(-40);
  Image& ground = create("Ground", &arena).add<Image>();
  ground.object().rect()->setSizeDelta({1440, 2400});
  Picture soil;
  readValue("Game/Map/Ground_3", soil);
  ground.setSprite(soil);
  ground.mode = Image::Mode::Tiled;

  // Battle takes a view, so it gets one that nobody looks at. It is declared first and therefore
  // destroyed last. Both end with this function, so the widgets have to take what they need while
  // it runs.
  BattleView unseen;
  Battle battle({}, unseen);
  for (const int id : learned[other]) battle.skills->LearnSkill(id);
  const Object& panel = at(lay("UI/Panel/InGameSkillLearn", makeScreen(20)), "Root/Middle");
  for (int i = 0; i < 3; ++i) {
    at(panel, "Cards/Card" + std::to_string(i)).get<SkillLearnItemCtrl>()->Show(*battle.skills, cards[other][i]);
  }
  at(panel, "Owned/Weapons").get<SkillGroup>()->ShowPlayerWeaponSkills(*battle.skills);
  at(panel, "Owned/Supplies").get<SkillGroup>()->ShowPlayerSupplies(*battle.skills);

  const Object& bar = at(lay("UI/Panel/InGameExpBar", makeScreen(40)), "Root");
  for (const char* part : {"Trough", "Gleam"}) at(bar, part).get<ProgressbarCtrl>()->SetCurrentPercent(1);
  write(bar, "Badge/Text", other ? "128" : "15");
}

const bool known = addPage({"skills", "what a level-up offers; 'other' offers something else", open});

}  // namespace
}  // namespace game
