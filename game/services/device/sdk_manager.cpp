/*
 * Starts crash reports, analytics and adverts in turn, then leaves a routine to fetch the remote
 * configuration once the servers are up. Signing in is separate: ChannelLogin() starts a routine
 * that settles the outcome a frame later, and gpStatus_ carries the state between them, so that a
 * cancellation in that frame still counts.
 */
#include "game/services/device/sdk_manager.h"

#include "engine/base/settings.h"
#include "game/data/player_prefs.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/adverts/ads_request_helper.h"
#include "game/features/mail/remote_config_loader.h"
#include "game/files/player_prefs_encrypt.h"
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
  // An empty name stands for a failed sign-in, which is the outcome in every build that isn't for
  // debugging.
  return AppBuildConfig::IsDebugBuild() ? settings().get<std::string>("Debug_GamesAccount") : "";
}

Routine askForConfig() {
  co_await nextFrame();  // draw the first picture first
  const Run server = start(NetworkGlobalDefine::ServersUp());
  co_await done(server);
  // Without a connection nothing is requested, and the configuration saved by an earlier run stays
  // in use.
  if (!NetworkManager::IsNetConnect()) co_return;
  RemoteConfigLoader::RequestCloudConfig([](bool arrived) {
    DebugMgr::SetInfo(Utils::FormatString("SdkManager.Init QuorvelCloudConfigManager load result={0}", arrived));
  });
}

}  // namespace

void SdkManager::Init() {
  DebugMgr::SetInfo("SdkManager.Init start");
  // Makes a new sign-in possible, as ChannelLogin() acts only in this state.
  gpStatus_ = Status::None;
  EventManager::Dispatcher().PushEventDelay(EventType::ADVERTISEMENT_ID_INIT_CALLBACK, true);
  DebugMgr::SetInfo("SdkManager.Init 1");
  CrashReport::Init();
  DebugMgr::SetInfo("SdkManager.Init 4");
  // Events tracked before this line are dropped, so whatever reports any has to start after it.
  TGAManager::Init();
  DebugMgr::SetInfo("SdkManager.Init 5");
  AdsRequestHelper::Instance().Init();
  DebugMgr::SetInfo("SdkManager.Init 6");
  engine::start(askForConfig());
}

void SdkManager::ChannelLogin() {
  // Lets one attempt through. Further calls do nothing, even after a failure or a cancellation,
  // until Init() resets the state.
  if (gpStatus_ != Status::None) return;
  // Must be set before the routine runs, because SignIn() gives up in any other state.
  gpStatus_ = Status::Started;
  engine::start(SignIn());
}

Routine SdkManager::SignIn() {
  co_await nextFrame();
  // GPLoginCancel() may have been called during the frame; the state then stays cancelled and no
  // id is stored.
  if (gpStatus_ != Status::Started) co_return;
  const std::string player = signedInPlayer();
  gpStatus_ = player.empty() ? Status::Failed : Status::SignedIn;
  // After a failure the name is empty and is ignored there, so the id of an earlier sign-in is
  // kept.
  ChannelLoginSetUserId(player);
}

void SdkManager::ChannelLoginSetUserId(const std::string& userid) {
  if (userid.empty()) return;
  const auto end = [](const std::string& id) { return "…" + id.substr(id.size() - std::min<size_t>(id.size(), 4)); };
  // Logged before the new id is stored, while the old one can still be read. Only the last four
  // characters of each appear.
  GLog::Log("channel_login_set_userid old:{0} new:{1}", end(PlayerPrefsMgr::ChannelLoginId.Get()), end(userid));
  PlayerPrefsMgr::ChannelLoginId.Set(userid);
}

void SdkManager::ChannelLoginSetUserId2(const std::string& value) {
  if (!value.empty()) PlayerPrefsMgr::ChannelLoginId2.Set(value);
}

// ---- number of sign-ins

static constexpr const char* Count = "gamecenter_login_count";
void SdkManager::GameCenterAddLoginCount() { PlayerPrefsEncrypt::SetInt(Count, GameCenterGetLoginCount() + 1); }
int SdkManager::GameCenterGetLoginCount() { return PlayerPrefsEncrypt::GetInt(Count); }
void SdkManager::GameCenterClearLoginCount() { PlayerPrefsEncrypt::SetInt(Count, 0); }

}  // namespace game
