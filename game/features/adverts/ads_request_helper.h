// Loads adverts ahead, in several slots, so that one is ready when the player wants to see it.
//
// Adverts are shown through an adapter, which chooses among slots: "H,J,K" shows the first that is loaded, "H60,J40"
// picks one at random, with these weights.
#pragma once

#include "game/data/kept_offers.h"
#include "game/features/adverts/ad_slot.h"
#include "game/framework/scene_singleton.h"

namespace game {

enum class AdKind { Rewarded, Interstitial };

struct AdsConfiguration {                        // by AdKind; this game has no interstitials
  std::array<std::string, 2> slots = {"HJKMN"};  // one letter for each slot
  std::array<std::array<std::string, 5>, 2> adapters = {{{"H,J,K,M,N", "H,J,K"}}};
};

constexpr bool UseTestConfiguration = false;  // a build with only one slot

// Adapters exist from the program's start. Until the slots are created they have nothing to show.
class AdsAdapter {
 public:
  explicit AdsAdapter(AdKind kind) : kind_(kind) {}

  bool IsLoaded() const { return !Loaded().empty(); }
  bool Show(AdShow show) const;  // false: none is loaded, and no callback will run
  bool Has(char code) const { return slots_.find(code) != std::string::npos; }
  void UpdateConfig(std::string slots) { slots_ = std::move(slots); }
  Calls<AdStep, const std::string&> callbacks;  // the steps of its slots

 private:
  struct Choice {
    AdSlot* slot;
    int share;  // weight; 0: the slots are tried in order
  };
  std::vector<Choice> Loaded() const;

  AdKind kind_;
  std::string slots_;
};

class AdsRequestHelper : public CMonoInstance<AdsRequestHelper> {
 public:
  void Init(const AdNetwork& network = loadGardenAd,
            const AdsConfiguration& configuration = UseTestConfiguration
                                                        ? AdsConfiguration{.slots = {"N"}, .adapters = {{{"N", "N"}}}}
                                                        : AdsConfiguration());

  static AdsAdapter* getRewardedAdapter(int id = 0) { return adapter(AdKind::Rewarded, id); }  // 1: the best slots only
  static AdsAdapter* getInterstitialAdapter(int id = 0) { return adapter(AdKind::Interstitial, id); }  // null from 5 on
  static bool checkSlotAvailability(AdKind kind, char code);  // whether this slot has an advert; unused
  static std::string showDebugger();                          // state of each slot, for developers

  // Listeners get each step of an adapter's slots, with the network's name, or the reason for a failure. While an
  // advert is shown, only listeners of the adapter that shows it get its steps.
  using Listener = Delegate<AdStep, const std::string&>;
  static void rewardedAddCallback(const Listener& listener, int id = 0);
  static void rewardedRemoveCallback(const Listener& listener, int id = 0);

  static inline AdsShowType ad_source{};                       // what the last advert was requested for
  static const std::string& getAdSource() { return source_; }  // who requested the last one, if known

  static void AskSoon() {  // call it when a battle begins or ends
    if (auto* adverts = Existing()) adverts->askSoon_ = true;
  }

 protected:
  void frame(float dt) override;

 private:
  friend AdsAdapter;
  static std::vector<AdsAdapter>& adapters(AdKind kind);
  static AdsAdapter* adapter(AdKind kind, int id);
  static inline std::string source_;

  std::array<std::map<char, std::shared_ptr<AdSlot>>, 2> slots_;  // by AdKind
  int frames_ = 0;
  bool askSoon_ = true;
};

}  // namespace game
