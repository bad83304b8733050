// Whoever has lost is told what makes him stronger at once, and a tap leads there: the first of these that he has. When
// there is none, the chapter before pays him more than another defeat.
#include <algorithm>

#include "engine/anim/clips.h"
#include "engine/app/frame.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/game_mode_data.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/resources/resource_manager.h"
#include "game/ui/main/main_entry_flow.h"
#include "game/ui/main/main_page.h"
#include "game/ui/main/red_dots.h"

namespace game {

namespace {

struct Growth {
  std::string_view dot;  // that is lit then (red_dots.cpp) …
  int reasons;           // … for one of these
  int text;
  const char* picture;
  MainPageIndex page;  // the battle's: its gifts
};

constexpr Growth ways[] = {{"Milestones", ~0, 2957, "Milestones", MainPageIndex::eBattle},
                           {"Gear", eCanWear | eBetter, 2950, "Tab_Gear_On", MainPageIndex::eEquip},
                           {"Talents", ~0, 2951, "Tab_Talents_On", MainPageIndex::eTalent},
                           {"Gear", eWearCanLevelUp, 2958, "Tab_Gear_On", MainPageIndex::eEquip}};

bool isOpen(const Growth& way) { return mainTabs[int(way.page)].IsOpen() && (waitingBehind(way.dot) & way.reasons); }

void follow(MainPageIndex page) {
  if (page == MainPageIndex::eBattle) {
    UIManager::Instance().OpenUI(WindowID::MissionBoxPanel);
  } else {
    EventManager::Dispatcher().PushEvent(EventType::UIMain_JumpToIndex, int(page));
  }
}

class GrowthCtrl : public Component {
 public:
  static void describe(Fields<GrowthCtrl>& f) { f.need(FIELDS(GrowthCtrl, Button, Icon, Words, Sign)); }

 private:
  void created() override { Button->object().setActive(false); }

  void frame(float) override {  // what the battle has brought is known when the server has answered
    if (Button->object().activeSelf() || (sinceLook += now().realDt) < 0.5f) return;
    sinceLook = 0;
    const auto way = std::ranges::find_if(ways, isOpen);
    if (way == std::end(ways)) {
      if (++looks > 4) offerEasierChapter();
      return;
    }
    offer(way->picture, LanguageManager::Instance().GetLanguageByID(way->text), [page = way->page] { follow(page); });
  }

  void offerEasierChapter() {
    constexpr int PaysMore = 2960;  // text
    const GameStartData& battle = GameModeData::Start();
    const int easier = battle.missionId - 1;
    if (battle.mode != GameMode::MainMission || easier < 1) return;
    offer("Tab_Battle_On", Utils::FormatString(LanguageManager::Instance().GetLanguageByID(PaysMore), easier),
          [easier] {
            VekGame::User()->MissionInfo.SetSelectedMission(easier);
            EventManager::Dispatcher().PushEvent(EventType::UIMainRefreshMode);
          });
  }

  void offer(const char* picture, const std::string& words, std::function<void()> what) {
    Icon->setSprite(ResourceManager::GetSprite("mainui", picture));
    Words->set(words);
    Button->onClick = Delegate<>::with(this, [what] { MainEntryFlow::ComeHomeFor(what); });
    Button->object().setActive(true);
    Sign->play("CanGet");
  }

  Ref<ButtonCtrl> Button;
  Ref<Image> Icon;
  Ref<Text> Words;
  Ref<Clips> Sign;  // of the icon
  float sinceLook = 0;
  int looks = 0;
};

AT_START(registerComponent<GrowthCtrl>("GrowthCtrl"));

}  // namespace
}  // namespace game
