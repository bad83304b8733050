// Adverts that are there when the player wants to see one: five slots that load them ahead.
//
// An adapter is a choice of slots. "H,J,K" shows the first of them that is loaded, "H60,J40" one by chance, in these
// shares. How often slots ask may be changed by the remote configuration ("AdsConfig").
#pragma once

#include "game/framework/scene_singleton.h"
#include "game/services/ads/ad_slot.h"

namespace game {

class AdsRequestHelper : public CMonoInstance<AdsRequestHelper> {
 public:
  void Init(const AdNetwork& network = loadGardenAd);

  bool IsLoaded(std::string_view adapter = All) const { return !Loaded(adapter).empty(); }
  bool Show(AdShow show, std::string_view adapter = All);  // false: none is loaded, and nothing will be called
  static void AskSoon() {                                  // a battle begins or ends
    if (auto* adverts = Existing()) adverts->askSoon_ = true;
  }

  static constexpr std::string_view All = "H,J,K,M,N", High = "H,J,K";

 protected:
  void frame(float dt) override;

 private:
  struct Choice {
    AdSlot* slot;
    int share;  // 0: all have the same right, in their order
  };
  std::vector<Choice> Loaded(std::string_view adapter) const;
  void Check();

  std::map<char, std::shared_ptr<AdSlot>> slots_;
  int frames_ = 0;
  bool askSoon_ = true;
};

}  // namespace game
