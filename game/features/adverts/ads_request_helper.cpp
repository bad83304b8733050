/*
 * Creates the slots, passes their steps on to the adapters' listeners, and picks the slot that an
 * adapter shows. Init() gives the adapters their lists of slots and starts the first requests;
 * frame() then drives the slots. AdsAdapter::Loaded() reads an adapter's list anew at each call,
 * and both IsLoaded() and Show() rely on it. Adapters live apart from the helper, so listeners can
 * be added before Init().
 */
#include "game/features/adverts/ads_request_helper.h"

#include <charconv>
#include <ranges>
#include <set>

#include "engine/base/random.h"
#include "game/framework/glog.h"

namespace game {

// The vectors keep their size, so the pointers that adapter() hands out stay valid. Their order is
// that of AdKind.
std::vector<AdsAdapter>& AdsRequestHelper::adapters(AdKind kind) {
  constexpr int Most = 5;
  static std::array<std::vector<AdsAdapter>, 2> all{std::vector(Most, AdsAdapter(AdKind::Rewarded)),
                                                    std::vector(Most, AdsAdapter(AdKind::Interstitial))};
  return all[size_t(kind)];
}

AdsAdapter* AdsRequestHelper::adapter(AdKind kind, int id) {
  auto& all = adapters(kind);
  return id < 0 || id >= int(all.size()) ? nullptr : &all[size_t(id)];
}

void AdsRequestHelper::rewardedAddCallback(const Listener& listener, int id) {
  GLog::Log("Ads == rewarded_addcallback {0}", id);
  if (AdsAdapter* watched = getRewardedAdapter(id)) watched->callbacks += listener;
}

void AdsRequestHelper::rewardedRemoveCallback(const Listener& listener, int id) {
  GLog::Log("Ads == rewarded_removecallback {0}", id);
  if (AdsAdapter* watched = getRewardedAdapter(id)) watched->callbacks -= listener;
}

void AdsRequestHelper::Init(const AdNetwork& network, const AdsConfiguration& configuration) {
  // A second call would replace slots whose adverts are loading or on show.
  if (!slots_[0].empty()) return;
  for (const AdKind kind : {AdKind::Rewarded, AdKind::Interstitial}) {
    const auto& slots = configuration.adapters[size_t(kind)];
    for (size_t id = 0; id < slots.size(); ++id) adapter(kind, int(id))->UpdateConfig(slots[id]);
    for (const char code : configuration.slots[size_t(kind)]) {
      auto& slot = slots_[size_t(kind)][code];
      slot = std::make_shared<AdSlot>(network, std::string(1, code), kind == AdKind::Interstitial);
      // Set before the first Request(), so that listeners get this step too. The slot is captured
      // as a plain pointer: the delegate belongs to the slot, and a shared pointer would keep it
      // alive for ever.
      slot->onStep = Delegate<AdStep, const std::string&>::with({}, [=, self = slot.get()](AdStep step, auto& text) {
        const void* const shownBy = self->shownBy;
        for (const AdsAdapter& one : adapters(kind)) {
          // While no advert is shown, each adapter that lists the slot gets the step. If adapter 1
          // shows slot H, adapter 0 gets nothing, though it lists H too.
          if (one.Has(code) && (!shownBy || shownBy == &one)) one.callbacks(step, text);
        }
      });
      slot->Request();
    }
  }
  TellRemoteLog(RemoteLogLevel::IMPRESSION_AND_FILL, {.step = "init"});
  // A set, so a network that serves several slots is reported once.
  std::set<std::string> networks;
  for (const auto& slot : slots_[0] | std::views::values) networks.insert(slot->Network());
  for (const std::string& one : networks) {
    TellRemoteLog(RemoteLogLevel::IMPRESSION_AND_FILL, {.step = "initNet", .network = one});
  }
}

// Reads "H60" as slot H with weight 60, and "H" as slot H with weight 0. Unknown letters, empty
// parts and weights that aren't above 0, as in "H0", are skipped.
std::vector<AdsAdapter::Choice> AdsAdapter::Loaded() const {
  const auto* adverts = AdsRequestHelper::Existing();
  if (!adverts) return {};
  const auto& slots = adverts->slots_[size_t(kind_)];
  std::vector<Choice> loaded;
  bool byShares = false;
  for (const auto part : std::views::split(slots_, ',')) {
    const std::string_view text(part.begin(), part.end());
    const auto slot = text.empty() ? slots.end() : slots.find(text[0]);
    int share = 0;
    if (text.size() > 1) std::from_chars(text.data() + 1, text.data() + text.size(), share);
    if (slot == slots.end() || (text.size() > 1 && share <= 0)) continue;
    // Noted before asking whether the slot is loaded: in "H60,J", J is left out even while H has
    // no advert.
    byShares |= share > 0;
    if (slot->second->IsLoaded()) loaded.push_back({slot->second.get(), share});
  }
  if (byShares) std::erase_if(loaded, [](const Choice& one) { return one.share == 0; });
  return loaded;
}

bool AdsAdapter::Show(AdShow show) const {
  // Copied here because show is moved away below. It is set even if nothing can be shown.
  AdsRequestHelper::source_ = show.source;
  const auto loaded = Loaded();
  if (loaded.empty()) {
    TellRemoteLog(RemoteLogLevel::ALL, {.unit = slots_, .step = "showFail"});
    return false;
  }
  int total = 0;
  for (const Choice& one : loaded) total += one.share;
  int drawn = total > 0 ? chance().pick(0, total) : 0;
  // With "H60,J40" both loaded, 59 gives 59 - 60 < 0, so H; 60 leaves 0 after H and falls below 0
  // at J. Without weights nothing falls below 0, and the first loaded slot is taken. Only loaded
  // slots count: if H isn't loaded, J is certain.
  const auto chosen = std::ranges::find_if(loaded, [&](const Choice& one) { return (drawn -= one.share) < 0; });
  AdSlot& slot = *(chosen == loaded.end() ? loaded.front() : *chosen).slot;
  // Set before Show(), so that the steps of this show go to this adapter alone.
  slot.shownBy = this;
  slot.Show(std::move(show));
  return true;
}

bool AdsRequestHelper::checkSlotAvailability(AdKind kind, char code) {
  const auto* adverts = Existing();
  if (!adverts) return false;
  const auto slot = adverts->slots_[size_t(kind)].find(code);
  return slot != adverts->slots_[size_t(kind)].end() && slot->second->IsLoaded();
}

std::string AdsRequestHelper::showDebugger() {
  std::string text = Utils::FormatString("Last asked for: {0} {1}\n", int(ad_source), getAdSource());
  for (const auto& kind : Instance().slots_) {
    for (const auto& slot : kind | std::views::values) text += slot->About() + "\n";
  }
  return text;
}

// Slots step each frame, because a late reward is awaited for only half a second. The rest is
// checked every 60 frames, with the configuration read anew, so that remote changes take effect.
void AdsRequestHelper::frame(float) {
  for (const auto& kind : slots_) {
    for (const auto& slot : kind | std::views::values) slot->Step();
  }
  if (++frames_ < 60) return;
  frames_ = 0;
  const AdsConfigData config = extConfig();
  // Used up by one round for all slots. It starts as true, so the first round counts as well.
  const bool soon = std::exchange(askSoon_, false);
  for (const auto& kind : slots_) {
    for (const auto& [code, slot] : kind) {
      const AdsItemConfigData asks = config.slotConfig(code);
      // A slot that is switched off is neither retried nor checked for timeouts, but it still
      // steps, so a show can end.
      if (asks.enabled) slot->Check(asks, asks.is_high && soon);
    }
  }
}

}  // namespace game
