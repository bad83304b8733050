// A slot keeps one advert ready. When one is shown or expires it asks for the next, and when none comes it asks again,
// less and less often.
#pragma once

#include "game/services/ads/ad_network.h"
#include "game/storage/record.h"

namespace game {

struct AdsItemConfigData {  // how a slot asks; times in seconds
  int request_interval_min = 5;
  bool progressive_interval = true;  // each wait is longer than the one before
  int request_interval_max = 60;
  bool is_high = false;    // worth asking for again at once when a battle begins or ends
  int request_limit = -1;  // how often it asks again; −1: for ever
  bool enabled = true;

  static constexpr auto members = std::tuple(FIELDS(AdsItemConfigData, request_interval_min, progressive_interval,
                                                    request_interval_max, is_high, request_limit, enabled));
};

// What becomes of an advert. When it has gone exactly one of the last two runs, once, whatever the network tells, in
// which order and how often.
struct AdShow {
  std::function<void()> onShow, onWatched, onMissed;
};

class AdSlot : public std::enable_shared_from_this<AdSlot> {
 public:
  explicit AdSlot(AdNetwork network) : network_(std::move(network)) {}

  void Request();
  bool IsLoaded() const { return status_ == Status::Loaded && ad_->IsLoaded(); }
  void Show(AdShow show);  // one that is loaded
  void Step();             // each frame
  void Check(const AdsItemConfigData& config, bool atOnce);

 private:
  enum class Status { Requesting, Failed, Loaded, Showing };
  void Ask();
  void On(AdEvent event);
  void End();

  AdNetwork network_;
  std::shared_ptr<RewardedAd> ad_;
  AdShow show_;
  Status status_ = Status::Requesting;
  int number_ = 0, retries_ = 0;     // the advert's; since the last one that came
  double since_ = 0, closesAt_ = 0;  // the status; 0: it hasn't been closed
  bool isWatched_ = false;
};

}  // namespace game
