/*
 * Runs the start as one routine: servers and tables, the player's record, the channel login, then
 * game login and preloading side by side, and at last the full bar, consent and the next screen.
 * Callbacks report through flags in a shared Join, which the routine looks at each frame while the
 * bar creeps. A failed login sets the same flags, so the start goes on without a server. After one
 * complete start, Enter takes a shorter routine that only signs in again.
 */
#include "game/flow/game_logic_start_loading.h"

#include "engine/app/device.h"
#include "engine/app/frame.h"
#include "engine/base/random.h"
#include "game/data/data_center.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/player_prefs.h"
#include "game/data/rules/talents.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/features/battles/battle_record.h"
#include "game/features/mail/quorvel_mail_manager.h"
#include "game/features/mail/remote_config_loader.h"
#include "game/features/shop/login_activities.h"
#include "game/flow/application_lifecycle.h"
#include "game/flow/video_panel.h"
#include "game/framework/debug_mgr.h"
#include "game/framework/glog.h"
#include "game/framework/services.h"
#include "game/net/http/bundles.h"
#include "game/net/network_global_define.h"
#include "game/net/network_manager.h"
#include "game/panels/ui_manager.h"
#include "game/resources/preload_manager.h"
#include "game/resources/ui_resource_creator.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/services/device/sdk_manager.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/update/s3_send_mgr.h"
#include "game/ui/loading/loading_panel.h"

namespace game {

namespace {

constexpr double SignInPatience = 5;  // seconds

ApplicationLifecycleLoadingPanel& screen() { return *ApplicationLifecycleLoadingPanel::Instance; }

}  // namespace

// The loading bar. While a step of unknown length runs, it creeps forward, but never past its ceiling.
struct GameLogicStartLoading::Bar {
  int percent = 15, ceiling = 0;
  double last = 0;

  void setCeiling(int from, int below) {
    static Random chance(1);  // a generator of its own, since the length of a start must not change battles
    ceiling = chance.pick(from, below);
    // Restarts the clock, so that time spent between two phases doesn't count as one big step.
    last = now().realTime;
  }
  void creep() {
    constexpr double Speed = 10;  // points a second
    const double time = now().realTime;
    // A call adds at least 1 point: a frame of 0.016 s gives int(0.16) = 0, raised to 1, while
    // 0.25 s gives 2. At 49 with a ceiling of 50, those 2 points stop at 50. Taking the larger of
    // ceiling and percent keeps the bar from going back if a new ceiling is below it.
    percent = std::clamp(percent + std::max(int((time - last) * Speed), 1), 0, std::max(ceiling, percent));
    last = time;
    screen().SetLoadingPercent(percent);
  }
};

// The callbacks hold it by shared_ptr, so an answer that comes after the routine has moved on
// still writes to living memory.
struct GameLogicStartLoading::Join {            // tasks that finish by themselves
  bool finish = false, activityFinish = false;  // finish: login and stored requests; activityFinish: current activities
  bool preloadManagerFinish = false;
};

// Shows developers where a start got stuck. Numbers are skipped where one call does two steps.
static void note(int step) {
  DebugMgr::SetInfo(Utils::FormatString("GameLogicStartLoading.StartLoadingInit {0}", step));
}

void GameLogicStartLoading::Enter() {
  DebugMgr::SetInfo("GameLogicStartLoading.Enter start");
  GlogExtension::LogBlue("[VekFramework]GameLogicStartLoading.Enter");
  ApplicationLifecycle::Instance->start(hasLoadedOnce_ ? StartLoadingReLogin() : StartLoadingInit());  // outlives this
}

void GameLogicStartLoading::OnBackKey() { UIManager::Instance().Back(); }

// Without a server, the game continues with the stored data. The player is signed in once there is a connection.
void GameLogicStartLoading::SignIn(const std::shared_ptr<Join>& join) {
  // Sets both flags, as the waiting loops need both. Without a connection Login isn't called, so
  // nothing else would set them.
  const auto goOnAlone = [join] {
    VekGame::User()->MissionInfo.ClearDropSnapshot();
    join->finish = join->activityFinish = true;
  };
  if (!NetworkManager::IsNetConnect()) {
    SdkAnalytics::Track_Log_in(-1);
    return goOnAlone();
  }
  // Login and activities answer separately. The failure callbacks set flags too, because one left
  // false would hold the start for good.
  NetworkManager::Login({.loggedIn =
                             [join](const auto&) {
                               SdkAnalytics::Track_Log_in(70);
                               join->finish = true;
                             },
                         .failed =
                             [=](int code) {
                               SdkAnalytics::Track_Log_in(-1, code);
                               goOnAlone();
                             },
                         .activities = [join](const auto&) { join->activityFinish = true; },
                         .activitiesFailed =
                             [join](int) {
                               GLog::LogError("StartLoading Login Activity Get Activity Failed");
                               join->activityFinish = true;
                             }});
}

static Routine fillUp(int percent) {
  constexpr float Pause = 0.03f;
  if (!screen().ShowsBar()) co_return screen().SetLoadingPercent(100);  // nobody sees how it fills up
  // From 80 it shows 85, 90, 95 and 100; from 83 it shows 88, 93, 98 and then 100. The last value
  // below 96 is 95, so adding 5 never passes 100.
  while (percent < 96) {
    screen().SetLoadingPercent(percent += 5);
    co_await realSeconds(Pause);
  }
  screen().SetLoadingPercent(100);
  co_await realSeconds(Pause);
}

static Routine askForConsent() {
  const auto isAgreed = [] { return PlayerPrefsMgr::IfShowGdpr.Get(); };
  if (!RemoteConfigLoader::Config().IfShowGDPR || isAgreed()) co_return;
  UIResourceCreator::Instantiate("UI/Loading/Consent", &screen().object());
  // There is no time limit: the start waits here until the player agrees.
  co_await until(isAgreed);
}

// New players see the story first.
static void goOn() {
  // If the panel can't be opened, the main screen follows at once.
  if (!VideoPanel::HasBeenSeen() && UIManager::Instance().OpenUI(WindowID::VideoPanel)) return;
  GameLogicManager::Instance().ChangeStrategy(GameLogicState::Outside);
}

// Reads the tables and the player's record, and sets up what depends on both.
static void readPlayer() {
  CsvAssistant::Step();
  DataCenter::Instance().LoadAll();
  // The id comes out of the player's record, so LoadAll must have run.
  recallDeviceId(VekGame::User()->AccountInfo.DeviceID);
  VornethOutside::TalentRules::Init();
  EquipManager::Instance().InitFromLocal();
  TimeLimitEquipBoxManager::Instance().ResetActivities();
  // Called last, so that whoever is told finds the tables, the record, talents and equipment
  // ready.
  services().dataRead();
}

Routine GameLogicStartLoading::StartLoadingInit() {
  note(1);
  screen().SetLoadingPercent(5);
  note(3);
  co_await nextFrame();
  note(4);
  SdkAnalytics::Track_Log_in(1);
  note(5);
  co_await nextFrame();

  note(6);
  SdkAnalytics::Track_Log_in(10);
  note(9);
  screen().SetLoadContent(StartLoadingStep::eDownloadResources);
  note(10);
  const Run server = start(NetworkGlobalDefine::ServersUp());
  // Must end before HTTPPATH is asked for the tables' address; the run for the tables in turn must
  // end before readPlayer reads them.
  co_await done(server);
  const Run tables = S3SendMgr::Send(NetworkGlobalDefine::HTTPPATH());
  co_await done(tables);
  Bundles::Download(NetworkGlobalDefine::CDN_URL());  // in the background

  screen().SetLoadContent(StartLoadingStep::eInit);
  readPlayer();
  SdkAnalytics::Track_Log_in(20);
  QuorvelMailManager::Instance().Init();
  NetworkManager::Init();
  ReportLastBattle();
  SdkAnalytics::Track_Log_in(30);
  screen().SetLoadingPercent(10);
  SdkAnalytics::Track_Log_in(40);
  co_await nextFrame();
  SdkAnalytics::Track_Log_in(50);

  screen().SetLoadContent(StartLoadingStep::eLogin);
  Bar bar;
  // The ceilings share out the bar: sign-in stops somewhere from 50 to 65, the next phase from 80
  // to 91, and fillUp does the rest.
  bar.setCeiling(50, 65);
  SdkManager::Instance().ChannelLogin();
  for (const double since = now().realTime; !SdkManager::Instance().IsLoginDone(); co_await nextFrame()) {
    // After 5 s this is called in every frame until IsLoginDone is true; the time limit alone
    // doesn't end the loop.
    if (now().realTime - since > SignInPatience) SdkManager::Instance().GPLoginCancel();
    bar.creep();
  }
  SdkAnalytics::Track_Log_in(60);
  const auto join = std::make_shared<Join>();
  SignIn(join);

  screen().SetLoadContent(StartLoadingStep::eEnterGame);
  bar.setCeiling(80, 91);
  PreloadManager::Percent = Delegate<float>::with(
      {}, [](float done) { GlogExtension::LogGreen(Utils::FormatString("Preload Percent:{0}", done)); });
  // Set before StartLoad, so a preload that finishes at once is still noticed.
  PreloadManager::LoadFinishEvent = Delegate<>::with({}, [join] { join->preloadManagerFinish = true; });
  PreloadManager::StartLoad();
  SdkAnalytics::Track_Log_in(80);
  for (; !join->finish || !join->activityFinish || !join->preloadManagerFinish; co_await nextFrame()) bar.creep();

  const Run filling = start(fillUp(bar.percent));
  co_await done(filling);
  const Run consent = start(askForConsent());
  co_await done(consent);
  SdkAnalytics::Track_Log_in(90);
  GlogExtension::LogBlue("StartLoadingInit===========Finish");
  SdkAnalytics::Track_Log_in(100);
  hasLoadedOnce_ = true;
  goOn();
}

Routine GameLogicStartLoading::StartLoadingReLogin() {
  note(1);
  screen().SetLoadContent(StartLoadingStep::eLogin);
  screen().SetLoadingPercent(10);
  co_await nextFrame();
  const auto join = std::make_shared<Join>();
  SignIn(join);
  screen().SetLoadContent(StartLoadingStep::eEnterGame);
  Bar bar;
  bar.setCeiling(80, 91);
  // preloadManagerFinish is left out: nothing is preloaded here, so it would stay false.
  for (; !join->finish || !join->activityFinish; co_await nextFrame()) bar.creep();
  const Run filling = start(fillUp(bar.percent));
  co_await done(filling);
  goOn();
}

}  // namespace game
