// The boss's health and name, visible while there is a boss. It makes way for a choice of skills.
#include "game/battle/core/boss_tracker.h"
#include "game/localisation/language_manager.h"
#include "game/panels/battle_ui_helper.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/progress_ctrl.h"
#include "game/resources/sprite_manager.h"
#include "game/tables/entity.h"
#include "game/ui/battle/running_battle.h"

namespace game {

namespace {

class InGameBossHpCtrl : public UIBase {
 public:
  static void describe(Fields<InGameBossHpCtrl>& f) {
    f.also<UIBase>().need(FIELDS(InGameBossHpCtrl, HPSlider, BossNameText, BossIcon));
  }
  // Starts out inactive. OnUpdate is the only place that activates the object, so it has to keep
  // running while the object is inactive.
  void OnShow() override {
    object().setActive(false);
    // The events are only heard while this is open, so a HIDE could have been missed and the flag
    // may be left over from the last time.
    isChoosing_ = false;
    Listener& panels = BattleUIHelper::BattleListener;
    hearWhileOpen(panels, "UI_Event_SkillLearnPanel_ShowFinish", [this](auto&) { isChoosing_ = true; });
    hearWhileOpen(panels, "UI_Event_SkillLearnPanel_HIDE", [this](auto&) { isChoosing_ = false; });
  }
  // Forgetting the row makes the next visible update count as a new boss, which fetches the name
  // again in the new language.
  void OnLanguageChange() override { boss_ = nullptr; }
  void OnUpdate() override {
    const auto boss = runningBattle().bosses->GetBossHpInfo();
    const bool shows = boss && !isChoosing_;
    object().setActive(shows);
    if (!shows) return;
    HPSlider->SetMaxValue(boss->totalMaxHp);
    HPSlider->SetCurrentValue(boss->remainingHp);
    // Stores the new row and compares the old one. For rows A, A, B the name and portrait are set
    // on the first and third update only, while the health above is set on each one.
    if (std::exchange(boss_, boss->row) == boss->row) return;
    BossNameText->set(say(boss->row->NameId));
    BossIcon->setSprite(SpriteManager::GetSprite("monstericon", "", boss->row->ID));
  }

 private:
  Ref<ProgressbarCtrl> HPSlider;
  Ref<Text> BossNameText;
  Ref<Image> BossIcon;
  const EntityRow* boss_ = nullptr;  // whose name and portrait are shown
  bool isChoosing_ = false;          // the cards are there
};

AT_START(registerComponent<InGameBossHpCtrl>("InGameBossHpCtrl"));

}  // namespace
}  // namespace game
