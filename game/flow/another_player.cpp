// Forgets everything about a player when another one signs in, in the order below. The new data arrive right after it.
//
// If you keep something about a player, reset it here: nothing else reports the change. Settings state themselves
// whether they are forgotten with the account (game/data/player_prefs.h). The test AnotherPlayer in
// tests/game/flow/told_test.cpp gives one player a lot, and compares all panels of the next player with a first start.
#include "engine/base/settings.h"
#include "game/data/battle_data.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
#include "game/data/rules/daily_play.h"
#include "game/data/rules/hang_up.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/guide/guide_manager.h"
#include "game/features/guide/system_unlock_manager.h"
#include "game/features/mail/quorvel_mail_manager.h"
#include "game/features/shop/first_pay.h"
#include "game/features/shop/gift_packs.h"
#include "game/features/shop/level_invest.h"
#include "game/features/shop/limit_gifts.h"
#include "game/features/shop/login_activities.h"
#include "game/features/shop/month_cards.h"
#include "game/features/shop/shop_manager.h"
#include "game/features/shop/spending.h"
#include "game/features/shop/up_boxes.h"
#include "game/features/tasks/achievement_manager.h"
#include "game/features/tasks/carnival_manager.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/services/analytics/tga_manager.h"
#include "game/storage/file_mgr.h"
#include "game/ui/main/main_entry_flow.h"

namespace game {

namespace {

template <class... Managers>
void renew() {
  ((Managers::Instance() = Managers()), ...);
}

void forgetPlayer() {
  // What was about to be shown, and what was counted.
  MainEntryFlow::Forget();
  GameModeData::Forget();
  TGAManager::Forget();
  SdkAnalytics::Forget();

  // The settings. Some managers start from them, so they are reset later.
  PlayerPrefsMgr::ResetForAccountChange();
  QuorvelMailManager::Instance().ClearAll();

  // What the server has reported.
  EquipManager::Instance().ClearWear();
  GuideManager::Instance().ForgetPlayer();
  SystemUnlockManager::Instance().ClearUnlockStates();
  ShopManager::Instance().Reset();
  LevelInvestManager::Instance().Reset();
  LimitGiftManager::Instance().ResetAll();
  renew<HangUpManager, DailyPlayManager, AchievementManager, CarnivalManager, MonthCardManager, MonthGiftPackManager,
        FirstPayManager, TimeLimitEquipBoxManager, PiggyBankManager, UpBoxDataManager, IapRewardManager,
        AccumulateGemsManager>();

  // The records. The file with the player's id goes last: if this is cut short, the next login does it again.
  VekGame::BattleData()->ClearResume(false);
  VekGame::User()->ResetChildren();
  FileMgr::Instance().Reset([] { settings().flush(); });
}

AT_START(neighbours().forgetPlayer = forgetPlayer);

}  // namespace
}  // namespace game
