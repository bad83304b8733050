#include "game/ui/battle/in_game_boss_hp_ctrl.h"

#include "game/battle/core/boss_tracker.h"
#include "game/localisation/language_manager.h"
#include "game/resources/sprite_manager.h"
#include "game/tables/entity.h"
#include "game/ui/battle/running_battle.h"
#include "game/ui/framework/battle_ui_helper.h"

namespace game {

static const bool known = registerComponent<InGameBossHpCtrl>("InGameBossHpCtrl");

void InGameBossHpCtrl::describe(Fields<InGameBossHpCtrl>& f) {
  f.also<UIBase>().need(FIELDS(InGameBossHpCtrl, HPSlider, BossNameText, BossIcon));
}

void InGameBossHpCtrl::Listen(bool on) {
  if (!BattleUIHelper::BattleListener) return;
  const auto change = on ? &Listener::Add : &Listener::Remove;
  Listener& panels = *BattleUIHelper::BattleListener;
  (panels.*change)("UI_Event_SkillLearnPanel_ShowFinish",
                   Listener::Callback::to<&InGameBossHpCtrl::OnChoiceShown>(this));
  (panels.*change)("UI_Event_SkillLearnPanel_HIDE", Listener::Callback::to<&InGameBossHpCtrl::OnChoiceHidden>(this));
}

void InGameBossHpCtrl::OnShow() {
  object().setActive(false);
  hidden_ = false;
  Listen(true);
}

void InGameBossHpCtrl::OnUpdate() {
  const auto boss = runningBattle().bosses->GetBossHpInfo();
  object().setActive(boss && !hidden_);
  if (!boss || hidden_) return;
  HPSlider->SetMaxValue(boss->totalMaxHp);
  HPSlider->SetCurrentValue(boss->remainingHp);
  if (std::exchange(boss_, boss->row) == boss->row) return;
  BossNameText->set(LanguageManager::Instance().GetLanguageByID(boss->row->NameId));
  BossIcon->setSprite(SpriteManager::GetSprite("monstericon", "", boss->row->ID));
}

}  // namespace game
