// One sentence about what would help the player most now; a tap leads there. Shown on the home page and after a defeat.
//
// After a defeat, gifts come first. If nothing would make the hero stronger, the previous chapter is suggested, and the
// home page doesn't suggest the lost chapter again until the player has fought elsewhere or the hero is stronger. If
// the hero has a large practice bonus, another try is suggested instead. When all chapters are cleared, the trials are
// left to win.
#include "game/data/equipment/growth.h"

#include <algorithm>

#include "engine/anim/clips.h"
#include "engine/app/frame.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/rules/player_rules.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/battles/practice.h"
#include "game/features/guide/guide_manager.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/resources/resource_manager.h"
#include "game/ui/main/main_entry_flow.h"
#include "game/ui/main/main_page.h"
#include "game/ui/main/red_dots.h"

namespace game {

namespace {

struct Advice {
  const char* picture;
  std::string words;
  std::function<void()> follow;
};

void goTo(MainPageIndex page) { EventManager::Dispatcher().PushEvent(EventType::UIMain_JumpToIndex, int(page)); }
bool isOpen(MainPageIndex page) { return mainTabs[int(page)].IsOpen(); }

std::optional<Advice> adviceTo(const Growth& growth) {
  constexpr auto Gear = MainPageIndex::eEquip, Talents = MainPageIndex::eTalent;
  if (!isOpen(growth.way == Growth::Talent ? Talents : Gear)) return std::nullopt;
  switch (growth.way) {
    case Growth::Wear:
      return Advice{"Tab_Gear_On", say("Advice_Wear"), [id = growth.piece] {
                      goTo(Gear);
                      const EquipItemData* piece = EquipManager::Instance().TryGetEquip(id);
                      if (piece) UIManager::Instance().OpenUI(WindowID::EquipInfoUIPanel, *piece);
                    }};
    case Growth::Upgrade:
      return Advice{"Tab_Gear_On", say("Advice_Upgrade"), [] { goTo(Gear); }};
    case Growth::Merge:
      return Advice{"Tab_Gear_On", say("Advice_Merge"), [] {
                      goTo(Gear);
                      UIManager::Instance().OpenUI(WindowID::EquipCombineUIPanel);
                    }};
    case Growth::Talent:
      return Advice{"Tab_Talents_On", say("Advice_Learn"), [] { goTo(Talents); }};
  }
  return std::nullopt;
}

std::optional<Advice> bestGrowth(double least) {
  for (const Growth& growth : WaysToGrow()) {
    if (growth.gain < least) break;
    if (auto advice = adviceTo(growth)) return advice;
  }
  return std::nullopt;
}

Advice adviceToPlay(int chapter, const std::string& words) {
  return {"Tab_Battle_On", words, [chapter] {
            VekGame::User()->MissionInfo.SetSelectedMission(chapter);
            EventManager::Dispatcher().PushEvent(EventType::UIMainRefreshMode);
          }};
}

constexpr double Felt = 0.03;  // growth below this isn't mentioned
double strengthWhenBeaten = 0;

bool hasPractised(int chapter) {
  constexpr int Much = 25;  // after four defeats
  return chapter == VekGame::User()->MissionInfo.GetCurChapter() && practiceIn(chapter) >= Much;
}

int tooHardChapter() {  // the chapter that has just defeated the hero and would do so again; 0: none
  const GameStartData& battle = GameModeData::Start();
  const GameOverData& over = GameModeData::Over();
  const bool isBeaten = battle.mode == GameMode::MainMission && !over.finished && !over.immediatelyExit;
  const bool hasGrown = HeroStrength() >= (1 + Felt) * strengthWhenBeaten;
  return isBeaten && !hasGrown && !hasPractised(battle.missionId) ? battle.missionId : 0;
}

std::optional<Advice> chapterBefore(int chapter) {
  if (chapter <= 1) return std::nullopt;
  return adviceToPlay(chapter - 1, say("Advice_Earlier", chapter - 1));
}

class GrowthCtrl : public Component {
 public:
  static void describe(Fields<GrowthCtrl>& f) {
    f.need(FIELDS(GrowthCtrl, Button, Icon, Words, Sign))
        .maybe(FIELDS(GrowthCtrl, Start))
        .value(FIELDS(GrowthCtrl, IsHome));
  }

 private:
  void created() override { Button->object().setActive(false); }
  void enabled() override {
    sinceLook_ = Pause;
    if (!IsHome) strengthWhenBeaten = HeroStrength();
  }

  void frame(float) override {
    if (IsHome && (isCovered() || GuideManager::Instance().IsGuideShowing())) {  // the tutorial often says the same
      Button->object().setActive(false);
      sinceLook_ = Pause;
      return;
    }
    if ((sinceLook_ += now().realDt) < Pause) return;
    sinceLook_ = 0;
    if (IsHome) {
      show(adviceAtHome());
    } else if (!Button->object().activeSelf()) {
      show(adviceAfterDefeat());
    }
  }

  static bool isCovered() {
    const std::vector<WindowID>& open = UIManager::Instance().OpenWindowIds();
    return !open.empty() && open.back() != WindowID::MainUIPanel;
  }

  std::optional<Advice> adviceAtHome() {
    MissionInfoData& progress = VekGame::User()->MissionInfo;
    const int chosen = progress.GetSelectedMission(), newest = progress.GetPlayableChapter();
    const int tooHard = tooHardChapter();
    if (newest > progress.CelebratedChapter) return std::nullopt;  // it will be announced in a moment
    if (chosen < newest && !tooHard) return adviceToPlay(newest, say("Advice_Newest", newest));
    if (auto advice = bestGrowth(Felt)) return advice;
    if (chosen == tooHard) return chapterBefore(chosen);
    if (progress.HasClearedAll() && isOpen(MainPageIndex::eChallenge) && VornethOutside::Challenge::IsOneLeft()) {
      return Advice{"Tab_Trials_On", say("PopMaterialNeededPanelCtrl_Jump_6"), [] { goTo(MainPageIndex::eChallenge); }};
    }
    if (!hasPractised(chosen)) return std::nullopt;
    return Advice{"Tab_Battle_On", say("Advice_Again", chosen), [this] { Start->onClick(); }};
  }

  std::optional<Advice> adviceAfterDefeat() {  // rewards of the battle are only known when the server has answered
    constexpr int Patience = 4;
    if (waitingBehind("Milestones")) {
      return Advice{"Milestones", say("Advice_Gifts"), [] { UIManager::Instance().OpenUI(WindowID::MissionBoxPanel); }};
    }
    if (auto advice = bestGrowth(0)) return advice;
    const GameStartData& battle = GameModeData::Start();
    if (++looks_ <= Patience || battle.mode != GameMode::MainMission) return std::nullopt;
    if (!hasPractised(battle.missionId)) return chapterBefore(battle.missionId);
    return adviceToPlay(battle.missionId, say("Advice_Again", battle.missionId));
  }

  void show(const std::optional<Advice>& advice) {
    const bool isNew = advice && !Button->object().activeSelf();
    Button->object().setActive(advice.has_value());
    if (!advice) return;
    Icon->setSprite(ResourceManager::GetSprite("mainui", advice->picture));
    Words->set(advice->words);
    Button->onClick = Delegate<>::with(
        this, [this, follow = advice->follow] { IsHome ? follow() : MainEntryFlow::ComeHomeFor(follow); });
    if (isNew) Sign->play("CanGet");
  }

  static constexpr float Pause = 0.5f;
  bool IsHome = false;
  Ref<ButtonCtrl> Button, Start;  // Start: the battle's start button, on the home page
  Ref<Image> Icon;
  Ref<Text> Words;
  Ref<Clips> Sign;  // marks the icon
  float sinceLook_ = 0;
  int looks_ = 0;
};

AT_START(registerComponent<GrowthCtrl>("GrowthCtrl"));

}  // namespace
}  // namespace game
