// A slot keeps one advert ready. It requests the next one when an advert was shown or has expired. If none loads it
// tries again, less and less often.
#pragma once

#include "engine/base/delegate.h"
#include "game/engine.h"
#include "game/features/adverts/ad_config.h"
#include "game/features/adverts/ad_network.h"

namespace game {

// What happens to an advert. When it has closed, either onWatched or onMissed runs, exactly once, whatever events the
// network sends, in whatever order. An advert without a reward counts as missed.
struct AdShow {
  std::function<void()> onShow, onWatched, onMissed;
  std::string source;  // what it is shown for, for developers
};

enum class AdStep { Request, Load, Fail, Open, Close, Click, Reward };

class AdSlot : public std::enable_shared_from_this<AdSlot> {
 public:
  AdSlot(AdNetwork network, std::string unit, bool isInterstitial = false)
      : network_(std::move(network)), request_{.unit = std::move(unit), .isInterstitial = isInterstitial} {}

  void Request();
  bool IsLoaded() const { return status_ == Status::Loaded && ad_->IsLoaded(); }
  void Show(AdShow show);  // only if IsLoaded
  void Step();             // call it each frame
  void Check(const AdsItemConfigData& config, bool atOnce);
  std::string About() const;  // for developers: "H: loaded, 12 s ago"
  std::string Network() const { return ad_ ? ad_->Network() : ""; }

  Calls<AdStep, const std::string&> onStep;  // every step, with the network's name, or the reason for a failure
  const void* shownBy = nullptr;             // the adapter that shows the advert, until it has closed

 private:
  enum class Status { Requesting, Failed, Loaded, Showing };
  void Ask();
  void On(AdEvent event);
  void End();
  void Fail(const std::string& why) const { onStep(AdStep::Fail, why); }
  void Log(RemoteLogLevel least, const char* step, const std::string& error = {}) const;
  void LogCrashKeys(std::string_view action) const;
  std::string Name() const { return request_.unit + std::to_string(number_); }  // name of the advert

  AdNetwork network_;
  AdRequest request_;
  std::shared_ptr<NetworkAd> ad_;
  AdShow show_;
  Status status_ = Status::Requesting;
  int number_ = 0, retries_ = 0, tries_ = 0;  // the advert's number; retries since one loaded; tries for this one
  double since_ = 0, firstTry_ = 0;           // when the status began; when the first try was made
  double closesAt_ = 0;                       // 0: not closed yet
  bool isWatched_ = false;
};

// For finding out why there are no adverts: what a slot does, at which try, and after how many seconds. The
// configuration decides how much is reported.
struct AdLog {
  std::string unit;
  std::string_view step;
  int count = 0;
  double duration = 0;
  std::string advert, network, error;
};
std::function<void(const AdLog&)>& RemoteLog();
void TellRemoteLog(RemoteLogLevel least, const AdLog& log);

}  // namespace game
