/*
 * Supplies the advert settings. The remote configuration takes precedence; without an AdsConfig in
 * it, extConfig reads the copy that UpdateAdsConfig keeps in the local settings.
 */
#include "game/features/adverts/ad_config.h"

#include "engine/base/settings.h"
#include "game/data/player_prefs.h"
#include "game/engine.h"
#include "game/storage/json_text.h"

namespace game {

namespace {

constexpr const char* Kept = "ads_config";

struct RemoteConfig {  // the part of the remote configuration that concerns adverts
  std::optional<AdsConfigData> AdsConfig;
  static constexpr auto members = std::tuple(FIELDS(RemoteConfig, AdsConfig));
};

}  // namespace

AdsItemConfigData AdsConfigData::slotConfig(char code) const {
  constexpr std::string_view High = "HJK";
  // An entry for the slot wins over the built-in values: 'H' without one gets intervals of 30 to
  // 120 and is_high, 'A' the plain defaults.
  if (const auto told = slots.find(std::string(1, code)); told != slots.end()) return told->second;
  if (High.find(code) == High.npos) return {};
  return {.request_interval_min = 30, .request_interval_max = 120, .is_high = true};
}

AdsConfigData extConfig() {
  const auto remote = FromJson<RemoteConfig>(PlayerPrefsMgr::QuorvelCloudConfigJson.Get()).AdsConfig;
  return remote ? *remote : FromJson<AdsConfigData>(settings().get<std::string>(Kept));
}

void UpdateAdsConfig(const AdsConfigData* config) {
  // Null removes the kept copy.
  config ? settings().set(Kept, ToJson(*config)) : settings().erase(Kept);
}

}  // namespace game
