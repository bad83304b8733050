/*
 * Signs the player in, keeps that sign-in up to date and hands messages to HttpNetManager. Init
 * starts two loops that run side by side: one notices when the network returns, the other signs in
 * again or sends stored requests at intervals. Both loops and the public functions share session,
 * which onLoginAnswer updates after a login succeeds or fails. Functions that need a signed-in
 * player start a Login first and go on in its callback.
 */
#include "game/net/network_manager.h"

#include "engine/app/routine.h"
#include "engine/net/request.h"
#include "game/battle/core/battle_manager.h"
#include "game/data/answers/answers.h"
#include "game/data/ask.h"
#include "game/data/player_prefs.h"
#include "game/data/rules/daily_play.h"
#include "game/data/rules/hang_up.h"
#include "game/data/server_clock.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/framework/glog.h"
#include "game/net/account.h"
#include "game/net/audience.h"
#include "game/net/http_net_manager.h"
#include "game/net/network_global_define.h"
#include "game/net/requests.h"
#include "game/protocol/activity.pb.h"
#include "game/protocol/requests.h"
#include "game/protocol/user.pb.h"
#include "game/protocol/values.h"

namespace game::NetworkManager {

using namespace Proto::Activity;
using namespace Proto::Common;
using namespace Proto::User;

namespace {

struct Session {
  // A failed login later on leaves this and the token as they are; Init clears them.
  bool isLogin = false;
  std::string accessToken;  // never stored
  bool isSyncing = false;   // stored requests were sent since the network came back
  int logins = 0;           // logins under way
  int failedLogins = 0;     // since the last success
  bool isBehind = false;    // the server may have changes that the game doesn't know
  int64_t day = 0;          // of the last login, on the server's clock
} session;
Run watching, catchingUp;

// Only sets the flag; catchUp acts on it after its current pause, once no battle is on and the
// network is there.
AT_START(neighbours().signInSoon = [] { session.isBehind = true; });

// Counts days of 86400 seconds: second 86399 is still day 0, second 86400 is day 1.
int64_t today() { return GameUtils::TimeMgr::FakeServeUTC() / 86400; }
bool isInBattle() { return BattleManager::State() != BattleState::Outside; }

void askForActivities(const LoginHears& hears) {
  const auto came = [=](const ActivityGetListResponse& answer) {
    // An absent part would read as a message full of defaults, which must not replace the player's
    // data.
    if (answer.has_hangupdto()) HangUpManager::Instance().UpdateHangUpData(answer.hangupdto(), false);
    audience().activities(answer);
    if (hears.activities) hears.activities(answer);
  };
  RequestGetActivityListWhenLogin(came, hears.activitiesFailed);
}

void onLoginAnswer(const Message& answer, const LoginHears& hears) {
  // Goes down after a failure too; while the count is above zero, catchUp neither signs in nor
  // sends anything.
  --session.logins;
  audience().loginEnds();
  const auto* login = dynamic_cast<const UserLoginResponse*>(&answer);
  if (!login || login->code() != Success || login->userid() == 0) {
    ++session.failedLogins;
    if (hears.failed) hears.failed(code(answer));
    return;
  }
  session.isLogin = true;
  session.isBehind = false;
  session.failedLogins = 0;
  // Set before the requests below, since GetCommonParams reads the token from here.
  session.accessToken = login->accesstoken();
  const bool otherAccount = ApplyLogin(*login, GameUtils::Common::GetDeviceID());
  session.day = today();
  DailyPlayManager::Instance().UpdateDailyPlays(login->dailyplays());

  askForActivities(hears);
  if (hears.loggedIn) hears.loggedIn(*login);
  HttpNetManager::Instance().TrySyncAllCache();
  audience().loggedIn(*login, otherAccount);
}

Routine watchNetwork() {
  bool connected = IsNetConnect();
  while (true) {
    co_await realSeconds(0.5f);
    // A loss that begins and ends within one pause goes unnoticed. Only the step from no network
    // to network sends stored requests.
    if (connected == IsNetConnect()) continue;
    connected = !connected;
    if (!connected) continue;
    session.isSyncing = false;
    TrySyncCache([](bool begun) { GLog::Log("Sync cache == Success ? {0}", begun); });
  }
}

// The answer to a login contains all totals. If stored requests were sent at the same time, an answer with older totals
// could arrive after theirs. So the login waits for them.
Routine loginAlone() {
  const auto free = [] { return !HttpNetManager::Instance().IsSyncing(); };
  co_await until(free);
  Login();
}

// Signs in again if answers may have been lost, or a new day has begun, which brings new gifts, runs and adverts.
// Otherwise sends stored requests. Without this, the game might not contact the server for a long time.
Routine catchUp() {
  while (true) {
    // The pause doubles with each failure and stops growing at the third: 10, 20, 40, then 80
    // seconds. After five failures it is still 10 << 3 = 80.
    co_await realSeconds(float(10 << std::min(session.failedLogins, 3)));
    if (session.logins > 0 || !IsNetConnect() || isInBattle()) continue;
    // Before the first login, day is 0, which would look like a new day; hence the check of
    // isLogin.
    const bool isNewDay = session.isLogin && session.day != today();
    if (session.isBehind || session.failedLogins > 0 || isNewDay) {
      TryLogin();
    } else if (session.isLogin) {
      HttpNetManager::Instance().TrySyncAllCache();
    }
  }
}

Routine beginSync(std::function<void(bool)> callback) {
  if (session.logins == 0) HttpNetManager::Instance().TrySyncAllCache();  // otherwise the login does it
  co_await nextFrame();
  callback(true);
}

}  // namespace

void Init() {
  session = {};
  watching.stop();
  catchingUp.stop();
  watching = engine::start(watchNetwork());
  catchingUp = engine::start(catchUp());
}

bool IsNetConnect() { return reachable(NetworkGlobalDefine::HTTP_SERVER_URL()); }
const char* GetNetType() { return IsNetConnect() ? "Wifi" : "no net"; }
bool IsLogin() { return session.isLogin; }

CommonParams GetCommonParams() {
  CommonParams who;
  who.set_accountid(PlayerPrefsMgr::ChannelLoginId.Get());
  who.set_version(NetworkGlobalDefine::HTTP_PROTO_VERSION);
  who.set_deviceid(GameUtils::Common::GetDeviceID());
  who.set_accesstoken(session.accessToken);
  // One above the stored number: 41 gives 42. Nothing is counted up here, so calls before the
  // stored number changes give the same one.
  who.set_transid(VekGame::User()->AccountInfo.TransId + 1);
  return who;
}

void Login(LoginHears hears, bool showMask) {
  GLog::Log("[Login] -----------Start-----------");
  ++session.logins;
  const auto answered = [hears = std::move(hears)](const Message& answer) { onLoginAnswer(answer, hears); };
  HttpNetManager::Instance().SendMessage(std::make_shared<UserLoginRequest>(loginRequest()), answered, showMask, false);
}

void TryLogin() {
  if (isInBattle()) return GLog::Log("TryLogin Failed:IsInGame");
  GLog::Log("[Login] NetWorkManager.TryLogin");
  engine::start(loginAlone());
}

void CatchUp() {
  // Set first, because TryLogin gives up in a battle; the flag then makes catchUp sign in
  // afterwards.
  session.isBehind = true;
  TryLogin();
}

void TrySendMessage(std::shared_ptr<Message> message, std::function<void(const Message*)> callback, bool isShowMask,
                    bool isCache) {
  const auto send = [=] {
    const auto answered = [=](const Message& answer) { callback(&answer); };
    HttpNetManager::Instance().SendMessage(message, answered, isShowMask, isCache);
  };
  // A request that is to be stored doesn't wait for a login, not even in a battle.
  if (session.isLogin || isCache) return send();
  if (isInBattle()) return callback(nullptr);
  Login({.loggedIn = [=](const auto&) { send(); }}, isShowMask);
}

void TrySyncCache(std::function<void(bool)> callback) {
  if (session.isSyncing || !IsNetConnect()) return callback(false);
  // Stays set after a success, so further calls get false until watchNetwork sees the network
  // return.
  session.isSyncing = true;
  const auto begin = [=] { engine::start(beginSync(callback)); };
  if (session.isLogin) return begin();
  const auto failed = [=](int) {
    // Without this, one failed login would block further calls until the network went away and
    // came back.
    session.isSyncing = false;
    callback(false);
  };
  Login({.loggedIn = [=](const auto&) { begin(); }, .failed = failed});
}

void DeleteAccount(std::function<void()> onDeleted, Failed onError) {
  UserCancelAccountRequest request;
  request.set_token(session.accessToken);
  const auto deleted = [=](const auto&) {
    neighbours().forgetPlayer();  // now, since the next login may take a while
    onDeleted();
  };
  ask(request, true, Done<UserCancelAccountResponse>(deleted), onError);
}

void ApplyChanges(const CommonData& changes, int request) {
  // The data comes first, so that the audience finds the new state when it hears of the change.
  GameUtils::HandleResponse::HandleResponse_CommonDataInternal(changes);
  if (changes.isopensuperequip()) RequestGetSuperEquipGetInfo();  // the event has just begun
  audience().changed(changes, request);
}

uint32_t GetBattleType(GameMode mode) {
  if (mode == GameMode::None) throw std::logic_error("no battle has begun");
  return uint32_t(mode);
}

}  // namespace game::NetworkManager
