#include "game/features/battles/battle_stage.h"

#include "game/battle/core/battle.h"
#include "game/battle/core/boss_tracker.h"
#include "game/data/game_data_hub.h"
#include "game/features/battles/game_mode_data.h"
#include "game/panels/battle_ui_helper.h"
#include "game/sound/music.h"
#include "game/tables/mission.h"

namespace game {

void BattleStage::Enter(Battle& battle) {
  BattleScene::Enter(battle);
  const auto play = [&battle](const EventArgs&) {
    Music::Place(battle.mission.BgMusicId);
    if (battle.bosses->GetBossHpInfo()) Music::Boss(true);  // it appeared before the battle was cut short
  };
  battle.listener.Add("InGame_Event_GameStart", Listener::Callback::with({}, play));
}

void BattleStage::Leave() {
  UIManager::Instance().CloseAll();
  GameDataHub::ResetPause();
}

void BattleStage::OpenSkillChoice() { UIManager::Instance().OpenUI(WindowID::InGameSkillLearn); }
void BattleStage::OpenLottery(const LotteryPanelData& present) {
  UIManager::Instance().OpenUI(WindowID::InGameLottery, present);
}

// If the panel can't open, leave the battle: there would be no other way out.
void BattleStage::OpenGameOver(const GameOverData&) {
  if (!UIManager::Instance().OpenUI(WindowID::InGameGameOver, GameModeData::Over())) GameModeData::LeaveBattle();
}

}  // namespace game
