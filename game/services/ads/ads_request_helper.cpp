/*
 * Keeps one AdSlot per letter and chooses among the loaded ones when an advert is to be shown.
 * Init creates the slots and sends their first requests; after that, frame steps them all and
 * hands them their current configuration every 60 frames. IsLoaded and Show read the adapter text
 * through the same function, so they agree on what is available.
 */
#include "game/services/ads/ads_request_helper.h"

#include <charconv>
#include <ranges>

#include "engine/base/random.h"
#include "game/data/player_prefs.h"
#include "game/storage/json_text.h"

namespace game {

namespace {

struct AdsConfigData {
  std::map<std::string, AdsItemConfigData> slots;
  static constexpr auto members = std::tuple(FIELDS(AdsConfigData, slots));
};
struct RemoteConfig {  // the part of it that is about adverts
  AdsConfigData AdsConfig;
  static constexpr auto members = std::tuple(FIELDS(RemoteConfig, AdsConfig));
};

// Used for a slot that the remote configuration doesn't mention: H, J and K wait 30 to 120 seconds
// and count as high, the others keep the defaults.
AdsItemConfigData usual(char code) {
  if (AdsRequestHelper::High.find(code) == std::string_view::npos) return {};
  return {.request_interval_min = 30, .request_interval_max = 120, .is_high = true};
}

}  // namespace

void AdsRequestHelper::Init(const AdNetwork& network) {
  // Later calls do nothing, even with another network.
  if (!slots_.empty()) return;
  for (const char code : All) {
    if (code == ',') continue;
    slots_[code] = std::make_shared<AdSlot>(network);
    slots_[code]->Request();
  }
}

std::vector<AdsRequestHelper::Choice> AdsRequestHelper::Loaded(std::string_view adapter) const {
  std::vector<Choice> loaded;
  bool byShares = false;
  for (const auto part : std::views::split(adapter, ',')) {
    const std::string_view text(part.begin(), part.end());
    const auto slot = text.empty() ? slots_.end() : slots_.find(text[0]);
    int share = 0;
    if (text.size() > 1) std::from_chars(text.data() + 1, text.data() + text.size(), share);
    // Drops unknown letters and shares that aren't positive numbers: "H0" is skipped, while a
    // plain "H" stays with share 0.
    if (slot == slots_.end() || (text.size() > 1 && share <= 0)) continue;
    byShares |= share > 0;
    if (slot->second->IsLoaded()) loaded.push_back({slot->second.get(), share});
  }
  // A single share excludes all entries without one, even if its own slot isn't loaded: "H60,J"
  // never shows J.
  if (byShares) std::erase_if(loaded, [](const Choice& one) { return one.share == 0; });
  return loaded;
}

bool AdsRequestHelper::Show(AdShow show, std::string_view adapter) {
  const auto loaded = Loaded(adapter);
  if (loaded.empty()) return false;
  int total = 0;
  for (const Choice& one : loaded) total += one.share;
  int drawn = total > 0 ? chance().pick(0, total) : 0;
  // With "H60,J40" and both loaded, a draw of 75 becomes 15 after H and -25 after J, so J is
  // chosen. Without shares the value never falls below 0, and the first loaded slot is taken.
  const auto chosen = std::ranges::find_if(loaded, [&](const Choice& one) { return (drawn -= one.share) < 0; });
  (chosen == loaded.end() ? loaded.front() : *chosen).slot->Show(std::move(show));
  return true;
}

void AdsRequestHelper::frame(float) {
  for (const auto& slot : slots_ | std::views::values) slot->Step();
  if (++frames_ < 60) return;
  frames_ = 0;
  Check();
}

void AdsRequestHelper::Check() {
  // Read anew each time, so that a changed configuration takes effect at the next check.
  const auto remote = FromJson<RemoteConfig>(PlayerPrefsMgr::QuorvelCloudConfigJson.Get()).AdsConfig.slots;
  // The wish is used up by this check. It starts as true, so the first check carries it as well.
  const bool soon = std::exchange(askSoon_, false);
  for (const auto& [code, slot] : slots_) {
    const auto told = remote.find(std::string(1, code));
    // A remote entry replaces the built-in values as a whole; the two aren't merged.
    const AdsItemConfigData config = told == remote.end() ? usual(code) : told->second;
    if (config.enabled) slot->Check(config, config.is_high && soon);
  }
}

}  // namespace game
