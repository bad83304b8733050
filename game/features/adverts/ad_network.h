// Adverts as an advert network offers them. Each is requested ahead, takes a while, may fail to load, expires, and is
// shown once. The network may report its events on a thread of its own.
//
// The game contains no network's library. The garden replaces one and shows posters of its chapters, so every player
// can earn the rewards. In a developer build, the setting Debug_Adverts makes it "slow", "empty" or "faulty". A faulty
// one fails to show every second advert, and reports events twice and in the wrong order.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

namespace game {

enum class AdEvent {
  Loaded,
  Failed,  // it didn't load, or can't be shown
  Opened,
  Rewarded,
  Closed,
  Clicked
};

struct AdRequest {
  std::string unit;                           // the slot that it is for
  bool isInterstitial = false;                // shown between two screens, without a reward
  std::map<std::string, std::string> extras;  // "npa": the player has given consent
};

class NetworkAd {
 public:
  virtual ~NetworkAd() = default;
  virtual bool IsLoaded() const = 0;
  virtual void Show() = 0;
  virtual std::string Network() const { return {}; }  // who supplied it
  virtual std::string Error() const { return {}; }    // why it failed
};

// Starts loading an advert.
using AdNetwork = std::function<std::shared_ptr<NetworkAd>(const AdRequest&, std::function<void(AdEvent)> tell)>;
std::shared_ptr<NetworkAd> loadGardenAd(const AdRequest& request, std::function<void(AdEvent)> tell);

// Shows a poster over the whole screen, and reports once whether it was watched to the end. False: it can't be shown.
using ShowPoster = std::function<bool(std::function<void(bool toItsEnd)> done)>;
ShowPoster& showPoster();  // filled by a screen, before main()

}  // namespace game
