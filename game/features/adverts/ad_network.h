// Adverts as a network for them offers them. Each is asked for ahead, takes a while, may not come at all, expires, and
// is shown once. What becomes of it may be told on a thread of the network's own.
//
// No network has a program in this game. The garden stands in for one and shows posters of its chapters, which is why
// everybody gets what an advert brings. In a developer build the setting Debug_Adverts makes it "slow" or "empty", or
// "faulty": then it can't show what it had, or tells everything in the wrong order and twice.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

namespace game {

enum class AdEvent {
  Loaded,
  Failed,  // it didn't come, or can't be shown
  Opened,
  Rewarded,
  Closed,
  Clicked
};

struct AdRequest {
  std::string unit;                           // whose place it will take
  bool isInterstitial = false;                // it comes between two things and brings no reward
  std::map<std::string, std::string> extras;  // "npa": the player has given his consent
};

class NetworkAd {
 public:
  virtual ~NetworkAd() = default;
  virtual bool IsLoaded() const = 0;
  virtual void Show() = 0;
  virtual std::string Network() const { return {}; }  // who made it
  virtual std::string Error() const { return {}; }    // why it failed
};

// Begins to load one.
using AdNetwork = std::function<std::shared_ptr<NetworkAd>(const AdRequest&, std::function<void(AdEvent)> tell)>;
std::shared_ptr<NetworkAd> loadGardenAd(const AdRequest& request, std::function<void(AdEvent)> tell);

// Shows a poster over all there is, and says once whether it was seen to its end. False: it can't be shown.
using ShowPoster = std::function<bool(std::function<void(bool toItsEnd)> done)>;
ShowPoster& showPoster();  // filled by a screen, before main()

}  // namespace game
