#include "game/features/adverts/ad_network.h"

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/base/settings.h"
#include "game/framework/app_build_config.h"

namespace game {

namespace {

using namespace std::chrono_literals;
using Clock = std::chrono::steady_clock;

class LaterThread {
 public:
  void after(Clock::duration wait, std::function<void()> job) {
    {
      const std::scoped_lock lock(mutex_);
      jobs_.emplace(Clock::now() + wait, std::move(job));
    }
    changed_.notify_one();
  }

 private:
  void run(const std::stop_token& stop) {
    std::unique_lock lock(mutex_);
    while (!stop.stop_requested()) {
      const auto due = jobs_.empty() ? Clock::now() + 1h : jobs_.begin()->first;
      if (Clock::now() < due) {
        changed_.wait_until(lock, stop, due, [&] { return !jobs_.empty() && jobs_.begin()->first < due; });
        continue;
      }
      const auto job = jobs_.extract(jobs_.begin());
      lock.unlock();
      job.mapped()();
      lock.lock();
    }
  }

  std::mutex mutex_;  // of the jobs
  std::condition_variable_any changed_;
  std::multimap<Clock::time_point, std::function<void()>> jobs_;
  std::jthread thread_{[this](const std::stop_token& stop) { run(stop); }};  // last, so that it ends first
};

void later(Clock::duration wait, std::function<void()> job) {
  static LaterThread thread;
  thread.after(wait, std::move(job));
}

std::string mood() { return AppBuildConfig::IsDebugBuild() ? settings().get<std::string>("Debug_Adverts") : ""; }

class GardenAd : public NetworkAd {
 public:
  GardenAd(bool isRewarded, std::function<void(AdEvent)> tell) : isRewarded_(isRewarded), tell_(std::move(tell)) {}

  static void Load(const std::shared_ptr<GardenAd>& ad) {
    const bool comes = mood() != "empty";
    later(mood() == "slow" ? 20s : 1s, [ad, comes] {
      if (comes) ad->goodUntil_ = Clock::now() + 1h;
      ad->tell_(comes ? AdEvent::Loaded : AdEvent::Failed);
    });
  }

  bool IsLoaded() const override { return Clock::now() < goodUntil_.load(); }
  std::string Network() const override { return "garden"; }
  std::string Error() const override { return mood(); }  // nothing else makes it fail

  void Show() override {
    goodUntil_ = Clock::time_point();
    static int shown = 0;
    const bool isFaulty = mood() == "faulty", fails = isFaulty && ++shown % 2 == 0;
    const auto end = [tell = tell_, isRewarded = isRewarded_, isFaulty](bool toItsEnd) {
      std::vector<AdEvent> events{AdEvent::Closed};
      if (toItsEnd && isRewarded) events.insert(isFaulty ? events.end() : events.begin(), AdEvent::Rewarded);
      if (isFaulty) events.insert(events.end(), {events.front(), events.back()});
      later(0s, [=] { std::ranges::for_each(events, tell); });
    };
    const bool opens = !fails && showPoster() && showPoster()(end);
    later(0s, [tell = tell_, opens] { tell(opens ? AdEvent::Opened : AdEvent::Failed); });
  }

 private:
  bool isRewarded_;
  std::function<void(AdEvent)> tell_;
  std::atomic<Clock::time_point> goodUntil_{Clock::time_point()};
};

}  // namespace

std::shared_ptr<NetworkAd> loadGardenAd(const AdRequest& request, std::function<void(AdEvent)> tell) {
  const auto ad = std::make_shared<GardenAd>(!request.isInterstitial, std::move(tell));
  GardenAd::Load(ad);
  return ad;
}

ShowPoster& showPoster() {
  static ShowPoster screen;
  return screen;
}

}  // namespace game
