// All that is forgotten when another player signs in, in this order. His own data come right after it.
//
// Whoever keeps something of a player adds it here: no other place hears of the change. A setting says itself whether
// it goes with the account (game/data/player_prefs.h). A test lets somebody own a lot, and compares what the next
// player reads on all panels with a first start: AnotherPlayer in tests/game/flow/told_test.cpp.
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
  // What was about to be shown to him, and what was counted.
  MainEntryFlow::Forget();
  GameModeData::Forget();
  TGAManager::Forget();
  SdkAnalytics::Forget();

  // His settings. Some managers begin with what they find there, so they come later.
  PlayerPrefsMgr::ResetForAccountChange();
  QuorvelMailManager::Instance().ClearAll();

  // What the server has told of him.
  EquipManager::Instance().ClearWear();
  GuideManager::Instance().ForgetPlayer();
  SystemUnlockManager::Instance().ClearUnlockStates();
  ShopManager::Instance().Reset();
  LevelInvestManager::Instance().Reset();
  LimitGiftManager::Instance().ResetAll();
  renew<HangUpManager, DailyPlayManager, AchievementManager, CarnivalManager, MonthCardManager, MonthGiftPackManager,
        FirstPayManager, TimeLimitEquipBoxManager, PiggyBankManager, UpBoxDataManager, IapRewardManager,
        AccumulateGemsManager>();

  // His records. The file that names him goes last: if this is cut short, the next login does it again.
  VekGame::BattleData()->ClearResume(false);
  VekGame::User()->ResetChildren();
  FileMgr::Instance().Reset([] { settings().flush(); });
}

AT_START(neighbours().forgetPlayer = forgetPlayer);

}  // namespace
}  // namespace game
