// A slot keeps one advert ready. When one is shown or expires it asks for the next, and when none comes it asks again,
// less and less often.
#pragma once

#include "engine/base/delegate.h"
#include "game/engine.h"
#include "game/features/adverts/ad_config.h"
#include "game/features/adverts/ad_network.h"

namespace game {

// What becomes of an advert. When it has gone exactly one of the last two runs, once, whatever the network tells, in
// which order and how often. One without a reward counts as missed.
struct AdShow {
  std::function<void()> onShow, onWatched, onMissed;
  std::string source;  // who asks, for developers
};

enum class AdStep { Request, Load, Fail, Open, Close, Click, Reward };

class AdSlot : public std::enable_shared_from_this<AdSlot> {
 public:
  AdSlot(AdNetwork network, std::string unit, bool isInterstitial = false)
      : network_(std::move(network)), request_{.unit = std::move(unit), .isInterstitial = isInterstitial} {}

  void Request();
  bool IsLoaded() const { return status_ == Status::Loaded && ad_->IsLoaded(); }
  void Show(AdShow show);  // one that is loaded
  void Step();             // each frame
  void Check(const AdsItemConfigData& config, bool atOnce);
  std::string About() const;  // for developers: "H: loaded, 12 s ago"
  std::string Network() const { return ad_ ? ad_->Network() : ""; }

  Calls<AdStep, const std::string&> onStep;  // each, with the network's name; a failure with its reason

 private:
  enum class Status { Requesting, Failed, Loaded, Showing };
  void Ask();
  void On(AdEvent event);
  void End();
  void Fail(const std::string& why) const { onStep(AdStep::Fail, why); }
  void Log(RemoteLogLevel least, const char* step, const std::string& error = {}) const;
  void LogCrashKeys(std::string_view action) const;
  std::string Name() const { return request_.unit + std::to_string(number_); }  // of the advert

  AdNetwork network_;
  AdRequest request_;
  std::shared_ptr<NetworkAd> ad_;
  AdShow show_;
  Status status_ = Status::Requesting;
  int number_ = 0, retries_ = 0, tries_ = 0;  // the advert's; since one last came; for this one
  double since_ = 0, firstTry_ = 0;           // the status; the first of the tries
  double closesAt_ = 0;                       // 0: it hasn't been closed
  bool isWatched_ = false;
};

// For who looks into why there are no adverts: what a slot does, at which try, and after how many seconds. It comes as
// far as the configuration asks for it.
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
