#include "game/flow/game_logic_start_loading.h"

#include "game/data/data_center.h"
#include "game/data/rules/talents.h"
#include "game/equipment/equip_manager.h"
#include "game/flow/application_lifecycle.h"
#include "game/framework/glog.h"
#include "game/net/network_manager.h"
#include "game/services/mail/quorvel_mail_manager.h"
#include "game/tables/csv_assistant.h"

namespace game {

void GameLogicStartLoading::Enter() {
  GlogExtension::LogBlue("[VekFramework]GameLogicStartLoading.Enter");
  ApplicationLifecycle::Instance->start(StartLoadingInit());  // which outlives this state
}

void GameLogicStartLoading::EnterAfter() { GLog::Log("GameLogicLogin.EnterAfter"); }

// Without a server the game goes on with what it knows.
static Routine signIn() {
  if (!NetworkManager::IsNetConnect()) co_return;  // he is signed in when the network comes
  bool answered = false;
  const auto end = [&](const auto&) { answered = true; };
  NetworkManager::Login({.failed = end, .activities = end, .activitiesFailed = end});
  const auto over = [&] { return answered; };
  co_await until(over);
}

// Whatever takes time while the game starts becomes a step here: tables, the player's data, login, preloading.
Routine GameLogicStartLoading::StartLoadingInit() {
  co_await nextFrame();
  CsvAssistant::Step();
  DataCenter::Instance().LoadAll();
  VornethOutside::TalentRules::Init();
  EquipManager::Instance().InitFromLocal();
  QuorvelMailManager::Instance().Init();
  NetworkManager::Init();
  const Run login = start(signIn());
  co_await done(login);
  GlogExtension::LogBlue("StartLoadingInit===========Finish");
  GameLogicManager::Instance().ChangeStrategy(GameLogicState::Outside);
}

}  // namespace game
