/*
 * Takes one advert after another through requesting, loaded, showing and, if need be, failed.
 * Ask() starts a request, On() turns the network's events into changes of status, and End() closes
 * a show, requests the next advert and runs the player's callback. Step() ends shows whose reward
 * didn't come; Check() handles whatever takes too long, and retries. Both must be called
 * regularly, or a slot can get stuck. The times they compare count from since_, which is set when
 * a request, a loaded advert or a show begins.
 */
#include "game/features/adverts/ad_slot.h"

#include "engine/app/frame.h"
#include "game/data/player_prefs.h"
#include "game/engine.h"
#include "game/framework/crash_report.h"
#include "game/framework/format.h"

namespace game {

namespace {

constexpr double LongestRequest = 600, LongestShow = 300, ExpiresAfter = 600;
constexpr double RewardMayBeLate = 0.5;  // seconds after the close

void call(const std::function<void()>& one) {
  if (one) one();
}

}  // namespace

// Starts afresh: the waits between retries are short again, and the limit counts from 0.
void AdSlot::Request() {
  retries_ = 0;
  Ask();
}

// Events that an earlier advert still sends are ignored.
void AdSlot::Ask() {
  // Tries add up while an advert fails or times out. They start again at 1 once one has loaded, so
  // the log tells how many tries and seconds each advert took.
  const bool isAnother = tries_ == 0 || status_ == Status::Loaded || status_ == Status::Showing;
  status_ = Status::Requesting;
  since_ = now().realTime;
  if (isAnother) tries_ = 0, firstTry_ = since_;
  ++tries_;
  if (PlayerPrefsMgr::IfShowGdpr.Get()) request_.extras["npa"] = "1";
  // The event is posted, so On() doesn't run on the network's thread. The number is raised before
  // the network is called: if advert 7 times out and 8 is requested, a late event of 7 no longer
  // matches. The weak pointer lets the slot go while a request is under way.
  ad_ = network_(request_, [slot = weak_from_this(), number = ++number_](AdEvent event) {
    post([=] {
      const auto here = slot.lock();
      if (here && here->number_ == number) here->On(event);
    });
  });
  Log(RemoteLogLevel::ALL, "request");
  onStep(AdStep::Request, Network());
}

void AdSlot::Show(AdShow show) {
  // Logged before the status and since_ change, so the duration is how long the advert lay ready.
  Log(RemoteLogLevel::IMPRESSION_ONLY, "show");
  LogCrashKeys("SHOW");
  status_ = Status::Showing;
  since_ = now().realTime;
  show_ = std::move(show);
  isWatched_ = false;
  ad_->Show();
}

void AdSlot::On(AdEvent event) {
  if (event == AdEvent::Clicked) return onStep(AdStep::Click, Network());
  const std::string error = event == AdEvent::Failed && ad_ ? ad_->Error() : "";
  if (status_ != Status::Showing) {
    if (event != AdEvent::Loaded && event != AdEvent::Failed) return;
    const bool came = event == AdEvent::Loaded;
    Log(came ? RemoteLogLevel::IMPRESSION_AND_FILL : RemoteLogLevel::ALL, came ? "load" : "loadFail", error);
    status_ = came ? Status::Loaded : Status::Failed;
    // A failure keeps the time of the request, and the wait for the next try counts from there:
    // requested at 100 s, failed at 103 s, with a wait of 6 s, it is tried again at 106 s.
    if (came) since_ = now().realTime;
    return came ? onStep(AdStep::Load, Network()) : Fail(error);
  }
  // In the order of AdEvent, whose value is the index. Clicked needs no entry, as it has returned
  // above. Failed has the step Close so that onStep is skipped below; Fail() and End() report it.
  constexpr struct {
    const char *log, *crash;
    AdStep step;
  } Steps[] = {{"load", "LOAD", AdStep::Load},
               {"playFail", "PLAYFAIL", AdStep::Close},
               {"open", "OPEN", AdStep::Open},
               {"reward", "REWARD", AdStep::Reward},
               {"close", "CLOSE", AdStep::Close}};
  const auto& [log, crash, step] = Steps[int(event)];
  Log(RemoteLogLevel::IMPRESSION_ONLY, log, error);
  LogCrashKeys(crash);
  if (step != AdStep::Close) onStep(step, Network());  // End() reports that, after a reward that comes late
  switch (event) {
    case AdEvent::Loaded:
    case AdEvent::Clicked:
      return;
    case AdEvent::Failed:
      Fail(error);
      return End();
    case AdEvent::Opened:
      // Taken out before it runs, so a second Opened does nothing.
      return call(std::exchange(show_.onShow, {}));
    case AdEvent::Rewarded:
      isWatched_ = true;
      if (closesAt_ > 0) End();
      return;
    case AdEvent::Closed:
      if (isWatched_) return End();
      // Only the first Closed starts the wait. For Closed, Rewarded, Closed, Rewarded, the second
      // event calls End(); that requests a new advert, so the last two carry an old number and are
      // dropped.
      if (closesAt_ == 0) closesAt_ = now().realTime + RewardMayBeLate;
  }
}

// The order matters: Close is reported while shownBy is still set, so that it reaches only the
// adapter that showed the advert. The callback comes last, when the slot is already requesting
// again and show_ is empty.
void AdSlot::End() {
  onStep(AdStep::Close, Network());
  shownBy = nullptr;
  const AdShow ended = std::exchange(show_, {});
  closesAt_ = 0;
  Request();
  call(isWatched_ ? ended.onWatched : ended.onMissed);
}

void AdSlot::Step() {
  if (closesAt_ > 0 && now().realTime >= closesAt_) End();
}

void AdSlot::Check(const AdsItemConfigData& config, bool atOnce) {
  const double passed = now().realTime - since_;
  switch (status_) {
    case Status::Requesting:
      if (passed < LongestRequest) return;
      Fail("ADS Requesting Timeout");
      return Request();
    case Status::Loaded:
      // Age alone isn't enough: an advert that still counts as loaded is kept.
      if (passed < ExpiresAfter || ad_->IsLoaded()) return;
      Fail("ADS Expired");
      return Request();
    case Status::Showing:
      if (passed < LongestShow) return;
      Fail("ADS Showing too long");
      return End();
    case Status::Failed:
      break;
  }
  // Skips both the wait and the limit, and resets the retries. Only a failed slot gets this far.
  if (atOnce) return Request();
  if (config.request_limit != -1 && retries_ >= config.request_limit) return;
  // With the defaults the waits are 6, 7, 9, 13, 21, 37 and then 60 s: 5 + 2^retries, at most 60.
  // Without progressive_interval it is the minimum alone, and the maximum isn't applied.
  const double longer = config.progressive_interval ? std::exp2(retries_ % 32) : 0;
  double wait = std::max(config.request_interval_min, 0) + longer;
  if (config.progressive_interval) wait = std::min(wait, double(std::max(config.request_interval_max, 0)));
  if (passed < wait) return;
  ++retries_;
  Ask();
}

void AdSlot::Log(RemoteLogLevel least, const char* step, const std::string& error) const {
  // While an advert is there, the time since it loaded or began to show; otherwise the time since
  // the first try, with all retries.
  const bool isHere = status_ == Status::Loaded || status_ == Status::Showing;
  const double duration = now().realTime - (isHere ? since_ : firstTry_);
  TellRemoteLog(least, {request_.unit, step, tries_, duration, Name(), Network(), error});
}

// Adverts run foreign code, so a crash may be theirs: the report names the last one.
void AdSlot::LogCrashKeys(std::string_view action) const {
  if (request_.isInterstitial) return;
  CrashReport::SetKey("ads_action", action);
  const std::pair<std::string, std::string> about[] = {{"ads_id", Name()}, {"ads_network", Network()}};
  for (const auto& [key, value] : about) {
    CrashReport::SetKey(key, value);
    // Keeps the last known network when the present advert has no name for its own.
    if (!value.empty()) CrashReport::SetKey("last_" + key, value);
  }
}

std::string AdSlot::About() const {
  // In the order of Status.
  constexpr const char* Names[] = {"asked for", "did not come", "loaded", "shown"};
  return Utils::FormatString("{0}: {1}, {2} s ago", request_.unit, Names[int(status_)], int(now().realTime - since_));
}

std::function<void(const AdLog&)>& RemoteLog() {
  static std::function<void(const AdLog&)> tell;
  return tell;
}

void TellRemoteLog(RemoteLogLevel least, const AdLog& log) {
  if (RemoteLog() && extConfig().remote_log_level >= least) RemoteLog()(log);
}

}  // namespace game
