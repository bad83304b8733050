/*
 * Plays the part of an advert network by showing posters. loadGardenAd() starts a timer that ends
 * in Loaded or Failed; Show() opens a poster, and the way it ends decides which closing events are
 * sent. Each report goes through later() to the callback that came with the request. Until a
 * screen has filled showPoster(), showing ends in Failed.
 */
#include "game/features/adverts/ad_network.h"

#include "engine/app/frame.h"
#include "engine/app/routine.h"
#include "engine/base/settings.h"
#include "game/framework/app_build_config.h"

namespace game {

namespace {

constexpr float Quickly = 1, Slowly = 20;  // seconds that loading takes
constexpr double GoodFor = 3600;

// Waits in game time, so that a run repeats however fast it goes without a window, and however busy the machine is.
Routine later(float seconds, std::function<void()> job) {
  co_await realSeconds(seconds);
  job();
}

std::string mood() { return AppBuildConfig::IsDebugBuild() ? settings().get<std::string>("Debug_Adverts") : ""; }

class GardenAd : public NetworkAd {
 public:
  GardenAd(bool isRewarded, std::function<void(AdEvent)> tell) : isRewarded_(isRewarded), tell_(std::move(tell)) {}

  static void Load(const std::shared_ptr<GardenAd>& ad) {
    const bool comes = mood() != "empty";
    // The job holds the advert, so it lives until it has reported, even if its slot has dropped it
    // meanwhile.
    start(later(mood() == "slow" ? Slowly : Quickly, [ad, comes] {
      if (comes) ad->goodUntil_ = now().realTime + GoodFor;
      ad->tell_(comes ? AdEvent::Loaded : AdEvent::Failed);
    }));
  }

  bool IsLoaded() const override { return now().realTime < goodUntil_; }
  std::string Network() const override { return "garden"; }
  std::string Error() const override { return mood(); }  // nothing else makes an advert fail

  void Show() override {
    // Used up from here on, even if the poster doesn't open.
    goodUntil_ = 0;
    static int shown = 0;
    const bool isFaulty = mood() == "faulty", fails = isFaulty && ++shown % 2 == 0;
    const auto end = [tell = tell_, isRewarded = isRewarded_, isFaulty](bool toItsEnd) {
      std::vector<AdEvent> events{AdEvent::Closed};
      // Normally Rewarded, Closed. A faulty advert has Closed, Rewarded here, and the next line
      // makes that Closed, Rewarded, Closed, Rewarded.
      if (toItsEnd && isRewarded) events.insert(isFaulty ? events.end() : events.begin(), AdEvent::Rewarded);
      if (isFaulty) events.insert(events.end(), {events.front(), events.back()});
      start(later(0, [=] { std::ranges::for_each(events, tell); }));
    };
    const bool opens = !fails && showPoster() && showPoster()(end);
    start(later(0, [tell = tell_, opens] { tell(opens ? AdEvent::Opened : AdEvent::Failed); }));
  }

 private:
  bool isRewarded_;
  std::function<void(AdEvent)> tell_;
  double goodUntil_ = 0;  // in seconds since the start
};

}  // namespace

std::shared_ptr<NetworkAd> loadGardenAd(const AdRequest& request, std::function<void(AdEvent)> tell) {
  const auto ad = std::make_shared<GardenAd>(!request.isInterstitial, std::move(tell));
  GardenAd::Load(ad);
  return ad;
}

// Created at the first call, because screens fill it before main(), when other statics may not
// exist yet.
ShowPoster& showPoster() {
  static ShowPoster screen;
  return screen;
}

}  // namespace game
