#include "game/features/adverts/ad_slot.h"

#include "engine/app/frame.h"
#include "game/data/player_prefs.h"
#include "game/engine.h"
#include "game/framework/crash_report.h"
#include "game/framework/format.h"

namespace game {

namespace {

constexpr double LongestRequest = 600, LongestShow = 300, ExpiresAfter = 600;
constexpr double RewardMayBeLate = 0.5;  // than the close

void call(const std::function<void()>& one) {
  if (one) one();
}

}  // namespace

void AdSlot::Request() {
  retries_ = 0;
  Ask();
}

// What an earlier advert still has to say doesn't count.
void AdSlot::Ask() {
  const bool isAnother = tries_ == 0 || status_ == Status::Loaded || status_ == Status::Showing;
  status_ = Status::Requesting;
  since_ = now().realTime;
  if (isAnother) tries_ = 0, firstTry_ = since_;
  ++tries_;
  if (PlayerPrefsMgr::IfShowGdpr.Get()) request_.extras["npa"] = "1";
  ad_ = network_(request_, [slot = weak_from_this(), number = ++number_](AdEvent event) {
    post([=] {
      const auto here = slot.lock();
      if (here && here->number_ == number) here->On(event);
    });
  });
  Log(RemoteLogLevel::ALL, "request");
}

void AdSlot::Show(AdShow show) {
  Log(RemoteLogLevel::IMPRESSION_ONLY, "show");
  LogCrashKeys("SHOW");
  status_ = Status::Showing;
  since_ = now().realTime;
  show_ = std::move(show);
  isWatched_ = false;
  ad_->Show();
}

void AdSlot::On(AdEvent event) {
  if (status_ != Status::Showing) {
    if (event != AdEvent::Loaded && event != AdEvent::Failed) return;
    const bool came = event == AdEvent::Loaded;
    Log(came ? RemoteLogLevel::IMPRESSION_AND_FILL : RemoteLogLevel::ALL, came ? "load" : "loadFail");
    status_ = came ? Status::Loaded : Status::Failed;
    if (came) since_ = now().realTime;
    return;
  }
  constexpr const char* Steps[][2] = {
      {"load", "LOAD"}, {"playFail", "PLAYFAIL"}, {"open", "OPEN"}, {"reward", "REWARD"}, {"close", "CLOSE"}};
  Log(RemoteLogLevel::IMPRESSION_ONLY, Steps[int(event)][0]);
  LogCrashKeys(Steps[int(event)][1]);
  switch (event) {
    case AdEvent::Loaded:
      return;
    case AdEvent::Failed:
      return End();
    case AdEvent::Opened:
      return call(std::exchange(show_.onShow, {}));
    case AdEvent::Rewarded:
      isWatched_ = true;
      return closesAt_ > 0 ? End() : void();
    case AdEvent::Closed:
      if (isWatched_) return End();
      if (closesAt_ == 0) closesAt_ = now().realTime + RewardMayBeLate;
  }
}

void AdSlot::End() {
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
      if (passed >= LongestRequest) Request();
      return;
    case Status::Loaded:
      if (passed >= ExpiresAfter && !ad_->IsLoaded()) Request();
      return;
    case Status::Showing:
      if (passed >= LongestShow) End();
      return;
    case Status::Failed:
      break;
  }
  if (atOnce) return Request();
  if (config.request_limit != -1 && retries_ >= config.request_limit) return;
  const double longer = config.progressive_interval ? std::exp2(retries_ % 32) : 0;
  double wait = std::max(config.request_interval_min, 0) + longer;
  if (config.progressive_interval) wait = std::min(wait, double(std::max(config.request_interval_max, 0)));
  if (passed < wait) return;
  ++retries_;
  Ask();
}

void AdSlot::Log(RemoteLogLevel least, const char* step) const {
  if (!RemoteLog() || ext_config().remote_log_level < least) return;
  const bool isHere = status_ == Status::Loaded || status_ == Status::Showing;
  RemoteLog()({request_.unit, step, tries_, now().realTime - (isHere ? since_ : firstTry_), Name(), ad_->Network()});
}

// An advert is somebody else's program: when the game falls, it may have been that.
void AdSlot::LogCrashKeys(std::string_view action) const {
  if (request_.isInterstitial) return;
  CrashReport::SetKey("ads_action", action);
  CrashReport::SetKey("ads_id", Name());
  CrashReport::SetKey("ads_network", ad_->Network());
}

std::string AdSlot::About() const {
  constexpr const char* Names[] = {"asked for", "did not come", "loaded", "shown"};
  return Utils::FormatString("{0}: {1}, {2} s ago", request_.unit, Names[int(status_)], int(now().realTime - since_));
}

std::function<void(const AdLog&)>& RemoteLog() {
  static std::function<void(const AdLog&)> tell;
  return tell;
}

}  // namespace game
