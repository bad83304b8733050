// Adverts that are there when the player wants to see one: slots that load them ahead.
//
// Who shows adverts does so through an adapter, a choice of slots: "H,J,K" shows the first of them that is loaded,
// "H60,J40" one by chance, in these shares.
#pragma once

#include "game/data/kept_offers.h"
#include "game/features/adverts/ad_slot.h"
#include "game/framework/scene_singleton.h"

namespace game {

enum class AdKind { Rewarded, Interstitial };

struct AdsConfiguration {                        // what a game shows, by AdKind; this one has no interstitials
  std::array<std::string, 2> slots = {"HJKMN"};  // a letter each
  std::array<std::array<std::string, 5>, 2> adapters = {{{"H,J,K,M,N", "H,J,K"}}};
};

constexpr bool UseTestConfiguration = false;  // a build with one slot

// It is there from the start of the program on, as a placeholder: until the slots are, it has nothing to show.
class AdsAdapter {
 public:
  explicit AdsAdapter(AdKind kind) : kind_(kind) {}

  bool IsLoaded() const { return !Loaded().empty(); }
  bool Show(AdShow show) const;  // false: none is loaded, and nothing will be called
  bool Has(char code) const { return slots_.find(code) != std::string::npos; }
  void UpdateConfig(std::string slots) { slots_ = std::move(slots); }
  Calls<AdStep, const std::string&> callbacks;  // what its slots do

 private:
  struct Choice {
    AdSlot* slot;
    int share;  // 0: all have the same right, in their order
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
  static AdsAdapter* getInterstitialAdapter(int id = 0) { return adapter(AdKind::Interstitial, id); }  // none from 5 on
  static bool checkSlotAvailability(AdKind kind, char code);  // for who wants this one only; nobody does yet
  static std::string showDebugger();                          // how each slot stands, for developers

  // For who watches adverts: each step of an adapter's slots, with the network's name; a failure with its reason.
  using Listener = Delegate<AdStep, const std::string&>;
  static void rewarded_addcallback(const Listener& listener, int id = 0);
  static void rewarded_removecallback(const Listener& listener, int id = 0);

  static inline AdsShowType ad_source{};                       // for what one was last asked for
  static const std::string& getAdSource() { return source_; }  // who asked last, if he said so

  static void AskSoon() {  // a battle begins or ends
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
