#include "game/services/device/sdk_manager.h"

#include "engine/base/settings.h"
#include "game/data/player_prefs.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/adverts/ads_request_helper.h"
#include "game/features/mail/remote_config_loader.h"
#include "game/framework/app_build_config.h"
#include "game/framework/crash_report.h"
#include "game/framework/debug_mgr.h"
#include "game/framework/glog.h"
#include "game/net/network_global_define.h"
#include "game/net/network_manager.h"
#include "game/services/analytics/tga_manager.h"

namespace game {

namespace {

std::string signedInPlayer() {
  return AppBuildConfig::IsDebugBuild() ? settings().get<std::string>("Debug_GamesAccount") : "";
}

Routine askForConfig() {
  co_await nextFrame();  // the first picture is more urgent
  const Run server = start(NetworkGlobalDefine::ServersUp());
  co_await done(server);
  if (!NetworkManager::IsNetConnect()) co_return;
  RemoteConfigLoader::RequestCloudConfig([](bool arrived) {
    DebugMgr::SetInfo(Utils::FormatString("SdkManager.Init QuorvelCloudConfigManager load result={0}", arrived));
  });
}

}  // namespace

void SdkManager::Init() {
  DebugMgr::SetInfo("SdkManager.Init start");
  CrashReport::Init();
  m_gp_status = Status::None;
  TGAManager::Init();
  EventManager::Dispatcher().PushEventDelay(EventType::ADVERTISEMENT_ID_INIT_CALLBACK, true);
  AdsRequestHelper::Instance().Init();
  engine::start(askForConfig());
}

void SdkManager::Channel_Login() {
  if (m_gp_status != Status::None) return;
  m_gp_status = Status::Started;
  engine::start(SignIn());
}

Routine SdkManager::SignIn() {
  co_await nextFrame();
  if (m_gp_status != Status::Started) co_return;
  const std::string player = signedInPlayer();
  m_gp_status = player.empty() ? Status::Failed : Status::SignedIn;
  if (player.empty()) co_return;
  PlayerPrefsMgr::ChannelLoginId.Set(player);
  GLog::Log("CheckGameCenterConnect == set channelId:{0}",
            "…" + player.substr(player.size() - std::min<size_t>(player.size(), 4)));
}

}  // namespace game
